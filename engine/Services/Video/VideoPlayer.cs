namespace Kelvo.Engine;

/// <summary>
/// Plays moving pictures into <see cref="Texture"/>, which any renderer can show. <see cref="ShowOn"/> also shows them across the view of a
/// camera.
/// </summary>
public sealed class VideoPlayer : Component
{
    private const int LargestFile = 32 << 20;

    private VideoClip? clip;
    private Task<(VideoClip clip, Color32[] first)>? preparing;
    private AudioSource? ownSource;
    private VideoPlane? plane;
    private double time;

    /// <summary>Decodes the frame with the number <see cref="readFrame"/> on another thread.</summary>
    private Task<Color32[]>? reading;
    private int readFrame;

    /// <summary>The number of the frame that the texture shows, or −1 before the first frame.</summary>
    private int shown;
    private bool playWhenReady;
    private string address = "";

    public event Action<VideoPlayer>? Ready, Begun, Sought, Ended;
    public event Action<VideoPlayer, string>? Failed;

    /// <summary>Setting a clip stops the clip that is playing.</summary>
    [Authored]
    public VideoClip? Clip
    {
        get => clip;
        set
        {
            Stop();
            clip = value;
            Prepared = false;
            preparing = null;
            address = "";
        }
    }

    /// <summary>The web address of a file to play. Setting an address removes the clip.</summary>
    [Authored]
    public string Address
    {
        get => address;
        set
        {
            // When a player is copied, the copy gets the clip first and then the address. An empty address must not remove the clip.
            if (value == "" && address == "") return;
            Clip = null;
            address = value;
        }
    }

    public bool PlayOnEnable { get; set; } = true;
    public bool Loop { get; set; }
    public float Speed { get; set; } = 1;
    public float Volume { get; set; } = 1;
    public bool Mute { get; set; }

    /// <summary>
    /// Plays the sound with the volume that is set on this source. When null, the player makes a source, which uses <see cref="Volume"/>
    /// and <see cref="Mute"/>.
    /// </summary>
    public AudioSource? Source { get; set; }

    /// <summary>The texture is null until the player is prepared.</summary>
    [NotCopied] public Texture? Texture { get; private set; }
    [NotCopied] public bool Prepared { get; private set; }
    [NotCopied] public bool Playing { get; private set; }

    /// <summary>
    /// True after <see cref="Pause"/>, and also after the end of the clip. A stopped player is at the time 0 and does not count as paused.
    /// </summary>
    public bool Paused => Prepared && !Playing && time > 0;
    public double Length => clip?.Length ?? 0;
    public bool HasSound => clip?.Sound != null;

    /// <summary>The time in the clip. Setting the time jumps to that place.</summary>
    [NotCopied]
    public double Seconds
    {
        get => time;
        set
        {
            time = Math.Clamp(value, 0, Length);
            if (Playing) PlaySound();
            Sought.Raise(this);
        }
    }

    /// <summary>Reads the beginning of the clip in the background, and then raises <see cref="Ready"/> or <see cref="Failed"/>.</summary>
    public void Prepare()
    {
        if (Prepared || preparing != null) return;
        // The clip and the address may change while the other thread reads, so it gets the present ones.
        var present = clip;
        var from = address;
        preparing = Task.Run(async () =>
        {
            var source = present ?? await Fetch(from);
            return (source, source.Read(frame: 0, into: null));
        });
    }

    /// <summary>Plays the clip. When the clip is not prepared yet, it is prepared first and begins later.</summary>
    public void Play()
    {
        if (!Prepared)
        {
            playWhenReady = true;
            Prepare();
            return;
        }
        if (Playing) return;
        if (time >= Length) time = 0;
        Playing = true;
        PlaySound();
        Begun.Raise(this);
    }

    public void Pause()
    {
        playWhenReady = false;
        Playing = false;
        UsedSource?.Pause();
    }

    public void Stop()
    {
        Pause();
        UsedSource?.Stop();
        time = 0;
    }

    /// <summary>Shows the pictures across the view of a camera, behind everything else or in front of it. Null ends this.</summary>
    public void ShowOn(Camera? camera, bool farPlane = true, float alpha = 1)
    {
        plane?.Dispose();
        plane = camera ? new VideoPlane(camera, farPlane, alpha) : null;
    }

    protected override void OnLateUpdate() => plane?.Show(Texture);

    protected override void OnDestroy() => plane?.Dispose();

    protected override void OnEnable()
    {
        if (PlayOnEnable && (clip != null || address != "")) Play();
    }

    protected override void OnDisable() => Stop();

    protected override void OnUpdate()
    {
        if (preparing is { IsCompleted: true } done) FinishPreparing(done);
        if (Playing)
        {
            FollowSettings();
            // Sounds ignore Time.Scale. The pictures ignore it too, so that they stay together with their sound.
            time += Time.UnscaledDelta * Speed;
            if (time >= Length) ReachEnd();
        }
        Show();
    }

    private AudioSource? UsedSource => Source ? Source : ownSource;

    private static async Task<VideoClip> Fetch(string address)
    {
        var answer = await new WebRequest(address) { TimeLimit = 60, SizeLimit = LargestFile }.SendAsync();
        if (answer.Error != null) throw new IOException($"{address}: {answer.Error}");
        return AnimatedPicture.Read(answer.Bytes, address);
    }

    private void FinishPreparing(Task<(VideoClip, Color32[])> done)
    {
        preparing = null;
        if (done.Exception is { } error)
        {
            Fail(error);
            return;
        }
        var (source, first) = done.Result;
        clip ??= source;
        Texture = new Texture(clip.Width, clip.Height, clip.Name) { IsPicture = true };
        Prepared = true;
        reading = Task.FromResult(first);
        readFrame = 0;
        shown = -1;
        Show();
        Ready.Raise(this);
        if (playWhenReady) Play();
    }

    private void Fail(AggregateException error)
    {
        Stop();
        Prepared = false;
        var why = error.InnerException!.Message;
        // A faulty clip is an error in the files of the game. A web address may also fail because of the network, which is no error.
        if (address == "") EngineConsole.Error(why);
        Failed.Raise(this, why);
    }

    private void ReachEnd()
    {
        if (Loop)
        {
            time %= Length;
            PlaySound();
        }
        else
        {
            time = Length;
            Playing = false;
            UsedSource?.Stop();
        }
        Ended.Raise(this);
    }

    private void PlaySound()
    {
        if (clip?.Sound is not { } sound) return;
        if (!Source && !ownSource) ownSource = SceneObject.AddComponent<AudioSource>(s => s.PlayOnEnable = false);
        var source = UsedSource!;
        source.Stop();
        source.Clip = sound;
        source.Seconds = (float)time;
        FollowSettings();
        source.Play();
    }

    /// <summary>The sound takes over the present speed, and the player's own source also the volume.</summary>
    private void FollowSettings()
    {
        // While the clip is silent, the game may use the source for another sound.
        if (HasSound) UsedSource?.Pitch = Speed;
        if (!ownSource) return;
        ownSource.Volume = Volume;
        ownSource.Mute = Mute;
    }

    /// <summary>
    /// Shows the frame that another thread has decoded, and then lets that thread decode the coming frame. The game never waits for a
    /// frame.
    /// </summary>
    private void Show()
    {
        if (!Prepared) return;
        var wanted = clip!.FrameAt(time);
        if (wanted == shown || reading is not { IsCompleted: true } done) return;
        if (done.Exception is { } error)
        {
            Fail(error);
            return;
        }
        // The decoded frame is shown even when it comes too late. On a slow computer every frame may come too late, and the picture would
        // otherwise stand still.
        Texture!.SetPixels(done.Result);
        shown = readFrame;
        // After a jump or a delay, the wanted frame is not decoded yet. Otherwise the frame after it is decoded in advance.
        var isMissing = shown != wanted;
        readFrame = isMissing ? wanted : (wanted + 1) % clip.FrameCount;
        var source = clip;
        var coming = readFrame;
        // The texture has copied the pixels, so the coming frame can use the same memory.
        reading = Task.Run(() => source.Read(coming, done.Result));
    }
}
