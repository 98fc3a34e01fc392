using Kelvo.Engine;
using Kelvo.Platform.Ui;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A short video that shows parents how to play. The music is muted while the view is open.</summary>
[Needs(typeof(Canvas))]
public sealed class ManualView : View
{
    /// <summary>A screen whose width is less than this many times its height counts as nearly square.</summary>
    private const float SquareScreen = 1.45f;

    private const float DepthOverSettings = -20, UsualDepth = 750;

    public VideoManual? VideoManual;

    /// <summary>The video for screens that are nearly square.</summary>
    public string IPadVideoName = "";

    /// <summary>The video for wide screens.</summary>
    public string IPhoneVideoName = "";

    [Inject] private SoundState? soundState;
    [Inject] private IViewState? viewState;
    private bool silent;

    public bool Ipad => (float)Screen.Width / Screen.Height < SquareScreen;
    public string VideoName => Ipad ? IPadVideoName : IPhoneVideoName;
    public bool SettingsMenuExist => viewState!.Views.Any(v => v is SettingsView);
    public bool ParentQuizMenuExist => viewState!.Views.Any(v => v is ParentQuizView);

    public override void OnOpen()
    {
        Silence(true);
        base.OnOpen();
    }

    public override void OnClose()
    {
        Silence(false);
        base.OnClose();
    }

    protected override void OnWake()
    {
        FillScreen();
        Screen.Refitted += FillScreen;
    }

    protected override void OnStart()
    {
        if (viewState!.Views.FirstOrDefault(v => v is ParentQuizView) is not { } quiz)
        {
            Play();
            return;
        }
        // While the questions to parents are open, the video waits. The questions lie in front of it, so they must be the first to close.
        viewState.BringToTop(quiz);
        quiz.OnViewClosed.Add(Play);
    }

    protected override void OnDestroy()
    {
        Screen.Refitted -= FillScreen;
        // A view that is destroyed with its scene gets no call of OnClose.
        if (silent) Silence(false);
    }

    private void Silence(bool on)
    {
        silent = on;
        var volume = on ? 0 : soundState!.MusicVolume;
        soundState!.MusicMixerValue = SoundState.ValueToMixerVolume(volume);
    }

    private void Play()
    {
        // This view may have been destroyed before the questions closed.
        if (this) VideoManual!.Open(VideoName);
    }

    private void FillScreen()
    {
        if (Camera.Main is not { } camera || GetComponent<Canvas>() is not { } surface) return;
        surface.Transform.SetLocalZ(SettingsMenuExist ? DepthOverSettings : UsualDepth);
        surface.Rectangle.SizeDelta = new(2 * camera.HalfWidth, 2 * camera.Size);
        surface.Camera = camera;
    }
}

/// <summary>Reports that the video is shown, and how long parents watched.</summary>
public sealed class ManualVideoSubscriber : Script
{
    public VideoManual? VideoManual;
    public ManualView? ManualView;
    [Inject] private IManualSegment? segment;
    [Inject] private IViewState? viewState;

    protected override void OnWake()
    {
        ManualView!.OnViewOpened.Add(() =>
        {
            // The view is opened either from the settings, or by MeetingMenuInstantiater.
            var fromSettings = viewState!.Views.Any(view => view is SettingsView);
            segment!.SendManualMenuShow(fromSettings ? "info" : "meeting");
        });
        VideoManual!.OnFinish.Add(segment!.SendManualMenuClose);
        VideoManual.OnCloseByButton.Add(segment.SendManualMenuClose);
    }
}
