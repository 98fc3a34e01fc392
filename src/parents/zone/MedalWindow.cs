using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Parents;

/// <summary>On a map, shows the first medal that was not announced yet. Waits until the map is visible and no view is open.</summary>
[AlsoNamed("MedalAnnouncer")]
public sealed class QJ_ParentZoneMedal : Script
{
    private const string FaderName = "SCREEN_FADE", WindowName = "PARENT_ZONE_WINDOW_CONTROL";

    /// <summary>In the stored text "MATH:got LETTERS:get ", the medal for LETTERS was not announced yet.</summary>
    private const string Pending = ":get ";

    public Clip MedalAppearance = null!, MedalWaiting = null!;

    static QJ_ParentZoneMedal() => Statics.OnReset(() => CategoryForReceiveAchievementName = "");

    public static string CategoryForReceiveAchievementName { get; private set; } = "";

    private static bool IsViewOpen => AppState.instance.isShowUIView || AppState.instance.uiContainer?.Transform.ChildCount > 0;

    /// <summary>Takes the category of the first new medal, and marks that medal as announced.</summary>
    public static void ChangeStateOfAchievement(string achievementsInCategoriesString)
    {
        var entries = achievementsInCategoriesString.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var first = Array.FindIndex(entries, entry => entry.EndsWith($":{StateOfAchievement.get}"));
        if (first < 0) return;
        CategoryForReceiveAchievementName = entries[first].Split(':')[0];
        entries[first] = $"{CategoryForReceiveAchievementName}:{StateOfAchievement.got}";
        Medals.Stored = string.Concat(entries.Select(entry => entry + " "));
    }

    protected override void OnStart()
    {
        if (Medals.Stored.Contains(Pending)) StartRoutine(Announce());
    }

    private IEnumerator Announce()
    {
        var fader = Search.Find(FaderName)?.GetComponent<Image>();
        while (IsVisible(fader) || IsViewOpen) yield return null;
        // The map may offer the poll as soon as the map is visible. The medal then waits until the poll is closed.
        yield return Wait.Seconds(0.2f);
        while (IsViewOpen) yield return null;
        // When the screen fades again, the child has chosen a game. The medal is then shown at the next visit to the map.
        if (IsVisible(fader)) yield break;
        if (Search.Find(WindowName)?.Transform is not { } window) yield break;
        ChangeStateOfAchievement(Medals.Stored);
        Centre(window);
        var backdrop = window.GetChild(1);
        backdrop.SceneObject.SetActive(true);
        backdrop.GetComponent<Image>()?.Material?.Color = Color.Black.WithAlpha(0.5f);
        var medal = window.GetChild(0).GetComponent<Animation>()!;
        medal.SceneObject.SetActive(true);
        medal.Play(MedalAppearance.Name);
        while (medal.IsPlayingState(MedalAppearance.Name)) yield return null;
        // If the child has already sent the medal away, another animation is playing.
        if (!medal.IsPlaying) medal.Play(MedalWaiting.Name);
    }

    /// <summary>Our own fader changes the colour of its image. Those of older maps change the colour of its material.</summary>
    private static bool IsVisible(Image? fader) =>
        fader is { IsActiveAndEnabled: true, Color.a: > 0, SharedMaterial.Color.a: > 0 };

    /// <summary>Maps may keep the window anywhere beside the screen.</summary>
    private static void Centre(Transform window)
    {
        if (Camera.Main is not { } camera) return;
        var medal = window.GetChild(0);
        window.Position = window.Position with { x = camera.Transform.Position.x };
        medal.Position = medal.Position with { y = camera.Transform.Position.y };
    }
}

/// <summary>While its object is active, a view counts as open, so the map stands still and hides its buttons.</summary>
public sealed class CoversMap : Script
{
    internal const VornAppUIViewMode Mode = VornAppUIViewMode.SceneObjectView;

    protected override void OnEnable()
    {
        AppState.instance.uiViewMode |= Mode;
        Messenger.Dispatch(AMEvents.beforeCreateUIView, Mode);
    }

    protected override void OnDisable()
    {
        AppState.IfRunning?.uiViewMode &= ~Mode;
        Messenger.Dispatch(AMEvents.closeUIView, Mode);
    }
}

/// <summary>Puts the icon of the announced category onto the medal.</summary>
[AlsoNamed("MedalCategoryIcon")]
public sealed class QJ_ParentZoneSetCategoryIconOnMedal : Script
{
    /// <summary>The hidden parent of the icons, which are named like "MATH_GOLD".</summary>
    public Transform CategoryIcons = null!;

    protected override void OnWake()
    {
        if (CategoryIcons.Find(QJ_ParentZoneMedal.CategoryForReceiveAchievementName + "_GOLD") is not { } icon) return;
        icon.SetParent(CategoryIcons.Parent, keepWorld: false);
        icon.LocalPosition = new(0, 0, -1);
        icon.LocalScale = new(2, 2, 1);
    }
}

/// <summary>Shows the status that the child reaches with the new medal.</summary>
[AlsoNamed("NewMedalStatus")]
public sealed class QJ_ParentZoneMedalSetStatus : Script
{
    public LocalizedText StatusText = null!;

    protected override void OnStart() => StatusText.Term = QJ_ParentZonePrefsKeys.TermStatus + StringUtils.PrintInt(Status());

    /// <summary>The status is the number of announced medals, and the new medal is one of them.</summary>
    private static int Status()
    {
        var announced = Medals.Stored.Split($":{StateOfAchievement.got} ").Length - 1;
        if (announced > 0) return announced;
        // A scene can also show this window before any medal was announced. The window then shows the next status after the stored one.
        return PlayerPrefs.GetInt(QJ_ParentZonePrefsKeys.StatusNumber) + 1;
    }
}

/// <summary>Sends the medal away. The keys that confirm and go back do the same.</summary>
[AlsoNamed("CollectMedalButton")]
public sealed class QJ_ParentZoneCollectButton : ButtonWidget
{
    /// <summary>
    /// About a tenth, so the shaking objects grow much more than they shrink. The exact number comes from older versions.
    /// </summary>
    private const float Elasticity = 0.09876543f;

    public Animation MedalAnimation = null!;
    public Clip MedalLeaves = null!, MedalLeavesFinish = null!;

    /// <summary>Ico and Button shake when the medal has left.</summary>
    public Transform? Ico, Button;
    public SceneObject Fade = null!;

    private bool collected;

    protected override bool DoBreakTouch() => collected || base.DoBreakTouch();

    protected override void OnUpdate()
    {
        if (Input.ButtonPressed("Submit") || Input.ButtonPressed("Cancel")) Touch();
    }

    protected override void DoTouch()
    {
        base.DoTouch();
        collected = true;
        StartRoutine(Collect());
    }

    private IEnumerator Collect()
    {
        MedalAnimation.Play(MedalLeaves.Name);
        while (MedalAnimation.IsPlaying) yield return null;
        Fade.SetActive(false);
        Fade.GetComponent<Image>()?.Material?.Color = default;
        MedalAnimation.Play(MedalLeavesFinish.Name);
        while (MedalAnimation.IsPlaying) yield return null;
        Ico?.PunchScale(Vector3.One * 0.2f, 0.5f, vibrations: 3, Elasticity);
        Button?.PunchScale(Vector3.One * 0.25f, 0.5f, vibrations: 5, Elasticity);
        Transform.Parent?.SceneObject.SetActive(false);
    }
}
