using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A game's icon: a tap says the game's name and opens it.</summary>
public class LoadLevelButton : Button
{
    /// <summary>An icon that has moved this far under the finger was dragged, not tapped.</summary>
    protected virtual float DragDistance => 100;

    /// <summary>The scene and the line that says its name; empty stands for the icon's own name.</summary>
    public string levelName = "", soundName = "";
    public bool isUnderAds;

    private ILanguage? language;
    private Vector3 mouseDownPosition;

    public void Construct(ILanguage appLanguage) => language = appLanguage;

    /// <summary>The game is about to open.</summary>
    protected virtual void OnChosen()
    {
        // Trackers read an icon's size from the last letter of its name. On this map every icon has the size S.
        var name = FormattableString.Invariant($"{GamesOrder.Instance.vs.IndexOf(levelName)}S");
        ReportTap(ZX_NotifyAnalyticsWithMinigameTapArgs.Describe(Transform) with { SenderName = name });
    }

    protected static void ReportTap(ZXAnalyticsMiniGameTapArgs tap) =>
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.MinigameTapped, tap);

    protected override void DoStart()
    {
        BounceModificator = -0.05f;
        if (levelName == "") levelName = Name;
        if (soundName == "") soundName = Name;
        Transform.Find("Won")?.SceneObject.SetActive(PlayRecord.HasWon(levelName));
    }

    protected override void OnMouseDownUI()
    {
        base.OnMouseDownUI();
        mouseDownPosition = Transform.Position;
    }

    protected override void OnTouch()
    {
        if (SceneManager.IsBusy || isUnderAds && ShowAdsGate.LacksInternet) return;
        if (Vector3.Distance(mouseDownPosition, Transform.Position) >= DragDistance) return;
        var spoken = JW_SoundLoader.GetAudioclip($"{language?.Current}/_GAMES/{GamesOrder.SpokenNameOf(soundName)}");
        OnChosen();
        Narrator.Hush();
        Audio.PlaySound(spoken);
        SceneManager.Instance?.LoadScene(levelName, spoken?.Length ?? 0);
    }

    /// <summary>The press feedback scales all three axes, which would shift the icon's layers in depth.</summary>
    protected override void OnLateUpdate()
    {
        if (Transform.LocalScale is { z: not 1 } scale) Transform.LocalScale = new(scale.x, scale.y, 1);
    }
}

public static class GetIconSoundClipName
{
    public static string ByIconName(string sceneName) => GamesOrder.UsualVoiceOf(sceneName);
}
