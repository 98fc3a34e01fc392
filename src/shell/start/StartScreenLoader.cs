using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>The play button: fades the screen to white and opens the app's own first scene.</summary>
public sealed class StartScreenLoader : ClickableSwiperButton
{
    private const float FadeSeconds = 1;

    public string SceneName = "";
    public StartScreenCategory Category;

    static StartScreenLoader() => Statics.OnReset(() => SceneLoading = false);

    /// <summary>True from the touch until the screen is white. During this time all play buttons ignore touches.</summary>
    public static bool SceneLoading { get; private set; }

    public event Action<StartScreenCategory>? OnCategoryClicked;

    public override void DoTouch()
    {
        if (SceneLoading) return;
        SceneLoading = true;
        FadeOutStartScreenAndLoadGame();
        OnCategoryClicked.Raise(Category);
    }

    public void FadeOutStartScreenAndLoadGame() => STFader.FadeOut(FadeSeconds, Color.White, () =>
    {
        SceneLoading = false;
        // The timer of the visit goes with the scene.
        StartScreenReport.Send(QX_AnalyticsActions.StartScene.SourceExit.play);
        Scenes.Load(SceneName);
    });
}
