using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>A panel that shows a video and a close button. When the panel closes, the view around it closes too.</summary>
public sealed class VideoManual : Script
{
    private static readonly ILog log = LogFactory.CreateFor<VideoManual>();

    /// <summary>The player of the video. If none is set, the player on the Display's object is used.</summary>
    public VideoController? VideoController;
    public Image? Display;
    public Button? CloseButton;

    /// <summary>
    /// When set, a pause of the game closes the panel. While the close button is hidden, the panel stays, because the user cannot close it
    /// then either.
    /// </summary>
    public bool CloseOnPause;

    /// <summary>After a pause of at least this many seconds, the video starts again from the beginning.</summary>
    public float RestartWaitTime = 300;
    public AspectMode AspectMode;

    [Inject] private IViewState? viewState;
    private double pausedAt;
    private bool initialized, opened;

    /// <summary>Raised with the word "close" and the number of seconds that the video has played.</summary>
    public Notice<string, int> OnCloseByButton { get; set; } = new();

    /// <summary>Raised with the word "finish" and the length of the video in seconds.</summary>
    public Notice<string, int> OnFinish { get; set; } = new();

    public bool UserCanClose => CloseButton is { SceneObject.ActiveInHierarchy: true };

    /// <summary>Plays a video from the resources. If the video is missing, the panel closes again.</summary>
    public void Open(string pathInBundle)
    {
        Initialize();
        DisplayPanel();
        if (Assets.Load<VideoClip>(pathInBundle) is { } clip)
        {
            opened = true;
            VideoController!.Play(clip);
            return;
        }
        log.Error("[VideoManual] Failed to load VideoClip " + pathInBundle);
        Close();
    }

    public void Close()
    {
        opened = false;
        VideoController?.Stop();
        var view = GetComponentInParents<IView>(includeInactive: true);
        // Only the top view can close. Under another view, the panel stays open without its video, until the user presses the close button.
        if (view != null && view != viewState?.CurrentView) return;
        SceneObject.SetActive(false);
        if (view != null) viewState!.CloseCurrentView();
    }

    public void CloseByButton()
    {
        OnCloseByButton.Raise("close", (int)(VideoController?.Time ?? 0));
        Close();
    }

    protected override void OnWake() => Initialize();

    protected override void OnPause(bool paused)
    {
        if (!opened) return;
        if (paused) Rest();
        else Resume();
    }

    protected override void OnFocus(bool focused)
    {
        if (!opened) return;
        if (!focused) VideoController!.Pause();
        else if (!VideoController!.IsFinished) VideoController.Play();
    }

    private void Rest()
    {
        VideoController!.Pause();
        pausedAt = Time.Real;
        if (CloseOnPause && UserCanClose) Close();
    }

    private void Resume()
    {
        if (Time.Real >= pausedAt + RestartWaitTime) VideoController!.NormalizedTime = 0;
        if (!VideoController!.IsFinished) VideoController.Play();
    }

    private void Initialize()
    {
        if (initialized) return;
        initialized = true;
        // The display would be plain white until the video has its first picture.
        Display!.Enabled = false;
        if (!VideoController) VideoController = Display!.SceneObject.GetOrAddComponent<VideoController>();
        VideoController.OnReady.Add(ShowPicture);
        VideoController.OnFinish.Add(Finish);
        CloseButton?.Clicked.Add(CloseByButton);
    }

    private void DisplayPanel()
    {
        SceneObject.SetActive(true);
        if (Transform.ChildCount > 0 && Transform.GetChild(0) is Rectangle content)
        {
            // Without offsets, the content fills the panel.
            content.OffsetMin = default;
            content.OffsetMax = default;
        }
        CloseButton?.SceneObject.SetActive(true);
    }

    private void ShowPicture()
    {
        var picture = VideoController!.Texture!;
        Display!.Picture = picture;
        Display.Enabled = true;
        var fitter = Display.SceneObject.GetOrAddComponent<AspectFitter>();
        fitter.Mode = AspectMode;
        fitter.Ratio = (float)picture.Width / picture.Height;
    }

    private void Finish()
    {
        OnFinish.Raise("finish", (int)VideoController!.Length);
        Close();
    }
}
