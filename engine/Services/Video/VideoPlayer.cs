namespace Kelvo.Engine;

/// <summary>Plays moving pictures into <see cref="Texture"/>, from where anything can show them, and if wanted over a camera's view.</summary>
public sealed class VideoPlayer : Component
{
    private VideoClip? clip;
    private Task<VideoClip>? preparing;
    private AudioSource? ownSource;
    private Task<Color32[]>? next;
    private VideoPlane? plane;
    private double time;
    private int shown = -1, nextFrame = -1;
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
            (clip, Prepared, address) = (value, false, "");
        }
    }

    /// <summary>A file on the web in place of a clip.</summary>
    [Authored]
    public string Address
    {
        get => address;
        set
        {
            Clip = null;
            address = value;
        }
    }

    public bool PlayOnEnable { get; set; } = true;
    public bool Loop { get; set; }
    public float Speed { get; set; } = 1;
    public float Volume { get; set; } = 1;
    public bool Mute { get; set; }

    /// <summary>Where the sound comes from, with its own volume; without one the player has a source of its own.</summary>
    public AudioSource? Source { get; set; }

    /// <summary>None until it is prepared.</summary>
    [NotCopied] public Texture? Texture { get; private set; }
    [NotCopied] public bool Prepared { get; private set; }
    [NotCopied] public bool Playing { get; private set; }
    public bool Paused => Prepared && !Playing && time > 0;
    public double Length => clip?.Length ?? 0;
    public bool HasSound => clip?.Sound != null;

    /// <summary>Seconds from the start; setting it seeks.</summary>
    [NotCopied]
    public double Seconds
    {
        get => time;
        set
        {
            time = Math.Clamp(value, 0, Length);
            Show();
            if (Playing) PlaySound();
            Sought.Raise(this);
        }
    }

    /// <summary>Tells <see cref="Ready"/> or <see cref="Failed"/> in a later frame.</summary>
    public void Prepare()
    {
        if (Prepared || preparing != null) return;
        preparing = clip is { } present ? Task.FromResult(present) : Fetch(address);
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
        (playWhenReady, Playing) = (false, false);
        Sound?.Pause();
    }

    public void Stop()
    {
        Pause();
        Sound?.Stop();
        time = 0;
    }

    /// <summary>Fills the camera's view, behind everything or over it; no camera ends that.</summary>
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
        if (!Playing) return;
        FollowVolume();
        time += Time.FrameLength * Speed;
        if (time >= Length) ReachEnd();
        Show();
    }

    private AudioSource? Sound => Source ? Source : ownSource;

    private static async Task<VideoClip> Fetch(string address)
    {
        var answer = await new WebRequest(address) { TimeLimit = 60 }.SendAsync();
        return answer.Error == null ? AnimatedPicture.Read(answer.Bytes, null) : throw new IOException($"{address}: {answer.Error}");
    }

    private void FinishPreparing(Task<VideoClip> done)
    {
        preparing = null;
        if (done.Exception is { } error)
        {
            playWhenReady = false;
            Failed.Raise(this, error.InnerException!.Message);
            return;
        }
        clip = done.Result;
        Texture = new Texture(clip.Width, clip.Height, clip.Name) { IsPicture = true };
        (Prepared, shown, nextFrame, next) = (true, -1, -1, null);
        Show();
        Ready.Raise(this);
        if (playWhenReady) Play();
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
        (source.Clip, source.Pitch, source.Seconds) = (sound, Speed, (float)time);
        FollowVolume();
        source.Play();
    }

    private void FollowVolume()
    {
        if (ownSource) (ownSource.Volume, ownSource.Mute) = (Volume, Mute);
    }

    /// <summary>The frame after this one is decoded on another thread meanwhile.</summary>
    private void Show()
    {
        if (clip == null || Texture == null || clip.FrameAt(time) is var frame && frame == shown) return;
        var pixels = frame == nextFrame ? next!.Result : Read(clip, frame, null);
        Texture.SetPixels(pixels);
        (shown, nextFrame) = (frame, (frame + 1) % clip.FrameCount);
        var (source, coming) = (clip, nextFrame);
        next = Task.Run(() => Read(source, coming, pixels));
    }

    private static Color32[] Read(VideoClip clip, int frame, Color32[]? into)
    {
        if (into?.Length != clip.Width * clip.Height) into = new Color32[clip.Width * clip.Height];
        clip.Read(frame, into);
        return into;
    }
}
