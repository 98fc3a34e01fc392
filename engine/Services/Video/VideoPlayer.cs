namespace Kelvo.Engine;

/// <summary>
/// Plays moving pictures into <see cref="Texture"/>, from where anything can show them, and if wanted over a camera's view.
/// </summary>
public sealed class VideoPlayer : Component
{
    private const int LargestFile = 32 << 20;

    private VideoClip? clip;
    private Task<(VideoClip clip, Color32[] first)>? preparing;
    private AudioSource? ownSource;
    private VideoPlane? plane;
    private double time;

    /// <summary>The frame <see cref="readFrame"/>, which another thread decodes or has decoded.</summary>
    private Task<Color32[]>? reading;
    private int readFrame;

    /// <summary>The frame that the texture shows; −1 before the first.</summary>
    private int shown;
    private bool playWhenReady;
    private string address = "";

    public event Action<VideoPlayer>? Ready, Begun, Sought, Ended;
    public event Action<VideoPlayer, string>? Failed;

    /// <summary>Another clip stops the one that plays.</summary>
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

    /// <summary>A file on the web in place of a clip.</summary>
    [Authored]
    public string Address
    {
        get => address;
        set
        {
            // A copy gets both values, and an empty address must not take its clip away.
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

    /// <summary>The source of the sound, with its own volume; without one the player has a source of its own.</summary>
    public AudioSource? Source { get; set; }

    /// <summary>The texture is null until it is prepared.</summary>
    [NotCopied] public Texture? Texture { get; private set; }
    [NotCopied] public bool Prepared { get; private set; }
    [NotCopied] public bool Playing { get; private set; }
    public bool Paused => Prepared && !Playing && time > 0;
    public double Length => clip?.Length ?? 0;
    public bool HasSound => clip?.Sound != null;

    /// <summary>The seconds from the start; setting them seeks.</summary>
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
        var present = clip;
        var from = address;
        preparing = Task.Run(async () =>
        {
            var source = present ?? await Fetch(from);
            return (source, source.Read(0, null));
        });
    }

    /// <summary>Prepares first where that has not been done.</summary>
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
        Sound?.Pause();
    }

    public void Stop()
    {
        Pause();
        Sound?.Stop();
        time = 0;
    }

    /// <summary>Fills the camera's view, behind everything or over it; null ends that.</summary>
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
            FollowVolume();
            time += Time.FrameLength * Speed;
            if (time >= Length) ReachEnd();
        }
        Show();
    }

    private AudioSource? Sound => Source ? Source : ownSource;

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
        (clip, var first) = done.Result;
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
        // An address may fail without any fault of the game; a clip is one of its own files.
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
            Sound?.Stop();
        }
        Ended.Raise(this);
    }

    private void PlaySound()
    {
        if (clip?.Sound is not { } sound) return;
        if (!Source && !ownSource) ownSource = SceneObject.AddComponent<AudioSource>(s => s.PlayOnEnable = false);
        var source = Sound!;
        source.Stop();
        source.Clip = sound;
        source.Pitch = Speed;
        source.Seconds = (float)time;
        FollowVolume();
        source.Play();
    }

    private void FollowVolume()
    {
        if (!ownSource) return;
        ownSource.Volume = Volume;
        ownSource.Mute = Mute;
    }

    /// <summary>The game never waits for a frame: it is shown when it is decoded, and the one after it is decoded meanwhile.</summary>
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
        Texture!.SetPixels(done.Result);
        shown = readFrame;
        readFrame = shown == wanted ? (wanted + 1) % clip.FrameCount : wanted;
        var source = clip;
        var coming = readFrame;
        // The texture has a copy of the pixels, so their memory can take the next frame.
        reading = Task.Run(() => source.Read(coming, done.Result));
    }
}
