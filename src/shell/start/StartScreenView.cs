using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Builds the start screen with its play button when the scene opens, and lets the promo character begin.</summary>
public sealed class StartScreenView : Script
{
    /// <summary>The scene to which the play button leads.</summary>
    public const string PlumkinsStartSceneName = "JollyDishStartScreen";

    private static readonly Vector3 InFrontOfScreen = new(0, 0, -100);

    public SceneObject? plumkinsStartSceneTemplate, playButton;
    public Transform? screensParent;
    public AspectRatioPresetsAggregator? categoriesPresetsAggregator;

    private IStartScreenSegment? startScreenSegment;

    [NotCopied] public SceneObject? startScreen { get; private set; }
    [NotCopied] public PromoCharacterAnimator? promoCharactersAnimator { get; private set; }

    public void Construct(IStartScreenSegment segment) => startScreenSegment = segment;

    protected override void OnWake()
    {
        if (!plumkinsStartSceneTemplate || !screensParent) return;
        startScreen = Clone(plumkinsStartSceneTemplate, screensParent);
        // The parent already moves the screen by the parent's position. Adding the position again is odd, but scenes are laid out for it.
        startScreen.Transform.LocalPosition = screensParent.Position;
        if (playButton) AddPlayButton(playButton, startScreen.Transform);
        startScreenSegment?.SendStartScreenLoaded();
    }

    protected override void OnStart()
    {
        if (categoriesPresetsAggregator) categoriesPresetsAggregator.Setup();
        promoCharactersAnimator = startScreen?.GetComponentInChildren<PromoCharacterAnimator>(includeInactive: true);
        promoCharactersAnimator?.Play();
    }

    private static void AddPlayButton(SceneObject template, Transform screen)
    {
        var button = Clone(template, screen);
        button.Transform.LocalPosition = InFrontOfScreen;
        if (button.GetComponentInChildren<StartScreenLoader>(includeInactive: true) is { } loader)
        {
            loader.SceneName = PlumkinsStartSceneName;
            loader.Category = StartScreenCategory.Plumkins;
        }
    }
}

/// <summary>Reports taps on the play buttons below an object.</summary>
public sealed class StartScreenButtonsEventsSubscriber : Script
{
    public Transform? ScreensParent;
    private IStartScreenSegment? segment;

    public void Construct(IStartScreenSegment startScreenSegment) => segment = startScreenSegment;

    // StartScreenView creates the buttons when it wakes, so they can first be found at the start.
    protected override void OnStart()
    {
        if (!ScreensParent) return;
        foreach (var loader in ScreensParent.GetComponentsInChildren<StartScreenLoader>(includeInactive: true))
            loader.OnCategoryClicked += category => segment?.SendCategoryClicked(category);
    }
}
