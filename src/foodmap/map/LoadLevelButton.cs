using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The icon of a game. After a tap a voice says the game's name, and the game opens.</summary>
public class LoadLevelButton : Button
{
    /// <summary>If the icon has moved this far since the press, the child has dragged the map and not tapped the icon.</summary>
    protected virtual float DragDistance => 100;

    /// <summary>The name of the game's scene and the name of the sound to play. An empty name is replaced by the icon's name.</summary>
    public string levelName = "", soundName = "";

    /// <summary>
    /// True for a game that is paid for by ads. Without internet, a tap on this icon does nothing, because an <see cref="AdIcon"/> answers
    /// the tap.
    /// </summary>
    public bool isUnderAds;

    private ILanguage? language;

    /// <summary>The position of the icon when it was pressed. The icon moves with the map.</summary>
    private Vector3 mouseDownPosition;

    /// <summary>True once the icon has moved away since the press, even when the child brings the map back.</summary>
    private bool wasDragged;

    public void Construct(ILanguage appLanguage) => language = appLanguage;

    /// <summary>Called after a tap, just before the game opens.</summary>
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
        // With a negative value, the icon grows when it is pressed.
        BounceModificator = -0.05f;
        if (levelName == "") levelName = Name;
        if (soundName == "") soundName = Name;
        Transform.Find("Won")?.SceneObject.SetActive(PlayRecord.HasWon(levelName));
    }

    protected override void OnMouseDownUI()
    {
        base.OnMouseDownUI();
        mouseDownPosition = Transform.Position;
        wasDragged = false;
    }

    protected override void OnTouch()
    {
        if (SceneManager.IsBusy || (isUnderAds && ShowAdsGate.LacksInternet)) return;
        if (wasDragged) return;
        var spoken = JW_SoundLoader.GetAudioclip($"{language?.Current}/_GAMES/{GamesOrder.SpokenNameOf(soundName)}");
        OnChosen();
        Narrator.Hush();
        Audio.PlaySound(spoken, group_name: Audio.GroupName_Voice);
        SceneManager.Instance?.LoadScene(levelName, spoken?.Length ?? 0);
    }

    /// <summary>A press scales all three axes. Scaling z would change the depth of the icon's layers, so z is set back to 1.</summary>
    protected override void OnLateUpdate()
    {
        wasDragged |= Vector3.Distance(mouseDownPosition, Transform.Position) >= DragDistance;
        if (Transform.LocalScale is { z: not 1 } scale) Transform.LocalScale = new(scale.x, scale.y, 1);
    }
}
