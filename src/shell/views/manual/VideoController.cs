using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Plays videos. Play can be called before the video is ready. If audioSource is set, it plays the sound of the video.</summary>
public sealed class VideoController : Script
{
    private static readonly ILog log = LogFactory.CreateFor<VideoController>();

    [Authored] private AudioSource? audioSource;
    private VideoPlayer? player;
    private bool eventHandlersRegistered, playAfterPreparation;

    public Notice OnReady { get; set; } = new();
    public new Notice OnStart { get; set; } = new();
    public Notice OnSeek { get; set; } = new();
    public Notice OnFinish { get; set; } = new();

    public VideoPlayer VideoPlayer
    {
        get
        {
            if (player) return player;
            player = SceneObject.GetOrAddComponent<VideoPlayer>();
            player.PlayOnEnable = false;
            RegisterHandlers();
            return player;
        }
    }

    /// <summary>True when the video has played to its end. Starting or seeking makes it false again.</summary>
    [NotCopied] public bool IsFinished { get; set; }

    /// <summary>The address of a video on the web. It is empty when the game's own <see cref="Clip"/> plays.</summary>
    public string Url
    {
        get => VideoPlayer.Address;
        set
        {
            VideoPlayer.Address = value;
            Prepare();
        }
    }

    /// <summary>A video of the game. Setting a clip empties the <see cref="Url"/>.</summary>
    public VideoClip? Clip
    {
        get => Url == "" ? VideoPlayer.Clip : null;
        set
        {
            VideoPlayer.Clip = value;
            Prepare();
        }
    }

    public AudioSource? AudioSource { get => audioSource; set => audioSource = value; }
    public Texture? Texture => VideoPlayer.Texture;

    public bool IsPlaying => VideoPlayer.Playing;
    public bool IsPaused => VideoPlayer.Paused;
    public bool IsPrepared => VideoPlayer.Prepared;
    public bool IsLooping { get => VideoPlayer.Loop; set => VideoPlayer.Loop = value; }
    public float PlaybackSpeed { get => VideoPlayer.Speed; set => VideoPlayer.Speed = value; }
    public double Time { get => VideoPlayer.Seconds; set => VideoPlayer.Seconds = value; }
    public double Length => VideoPlayer.Length;
    public double NormalizedTime { get => Length > 0 ? Time / Length : 0; set => Time = Length * value; }

    public float Volume
    {
        get => Mathf.Clamp01(CurrentAudioSource ? CurrentAudioSource.Volume : VideoPlayer.Volume);
        set
        {
            if (CurrentAudioSource) CurrentAudioSource.Volume = Mathf.Clamp01(value);
            else VideoPlayer.Volume = Mathf.Clamp01(value);
        }
    }

    public bool Mute
    {
        get => CurrentAudioSource ? CurrentAudioSource.Mute : VideoPlayer.Mute;
        set
        {
            if (CurrentAudioSource) CurrentAudioSource.Mute = value;
            else VideoPlayer.Mute = value;
        }
    }

    /// <summary>The source that plays the sound of the video. It is null while the VideoPlayer plays the sound itself.</summary>
    private AudioSource? CurrentAudioSource => VideoPlayer.Source;

    public void Prepare()
    {
        SetupAudio();
        VideoPlayer.Prepare();
    }

    public void Play(VideoClip clip)
    {
        Clip = clip;
        Play();
    }

    public void Play()
    {
        if (IsPrepared)
        {
            VideoPlayer.Play();
            return;
        }
        playAfterPreparation = true;
        Prepare();
    }

    public void Pause()
    {
        if (IsPrepared) VideoPlayer.Pause();
        else playAfterPreparation = false;
    }

    public void Stop()
    {
        playAfterPreparation = false;
        VideoPlayer.Stop();
    }

    /// <summary>
    /// Shows the video in the whole view of a camera. With farPlane the video lies behind everything, otherwise in front.
    /// </summary>
    public void SetTarget(Camera camera, bool farPlane, float alpha) => VideoPlayer.ShowOn(camera, farPlane, alpha);

    /// <summary>Removes the video from its camera. The video can still be seen through <see cref="Texture"/>.</summary>
    public void ClearTarget() => VideoPlayer.ShowOn(null);

    protected override void OnEnable()
    {
        if (player) RegisterHandlers();
    }

    protected override void OnDisable()
    {
        if (!player || !eventHandlersRegistered) return;
        eventHandlersRegistered = false;
        player.Failed -= Report;
        player.Ready -= FinishPreparing;
        player.Begun -= TellStart;
        player.Sought -= TellSeek;
        player.Ended -= TellEnd;
    }

    private void RegisterHandlers()
    {
        if (eventHandlersRegistered) return;
        eventHandlersRegistered = true;
        player!.Failed += Report;
        player.Ready += FinishPreparing;
        player.Begun += TellStart;
        player.Sought += TellSeek;
        player.Ended += TellEnd;
    }

    private void SetupAudio()
    {
        if (audioSource == CurrentAudioSource) return;
        // Volume and Mute belong to the source, so the new source takes over the values of the old one.
        var volume = Volume;
        var mute = Mute;
        VideoPlayer.Source = audioSource;
        Volume = volume;
        Mute = mute;
    }

    private void Report(VideoPlayer _, string message) => log.Error("[Video Controller] " + message);

    /// <summary>If nobody has called Play yet, the video stands still on its first picture.</summary>
    private void FinishPreparing(VideoPlayer prepared)
    {
        IsFinished = false;
        OnReady.Raise();
        if (playAfterPreparation) prepared.Play();
        playAfterPreparation = false;
    }

    private void TellStart(VideoPlayer _)
    {
        IsFinished = false;
        OnStart.Raise();
    }

    private void TellSeek(VideoPlayer _)
    {
        IsFinished = false;
        OnSeek.Raise();
    }

    private void TellEnd(VideoPlayer _)
    {
        IsFinished = true;
        OnFinish.Raise();
    }
}
