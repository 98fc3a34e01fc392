using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Shows the poll that decides the order of the categories, at most once in each run, and not when the child returns from a game. The poll
/// is no longer shown once it has been answered or declined for good.
/// </summary>
public sealed class OffersPoll : Script, IActionBeforeSceneLoaded
{
    public SceneObject poll = null!;

    private PollOpener? opener;

    /// <summary>The screen stays covered until the poll shows its first page. Otherwise the map would flash up before the poll.</summary>
    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (opener is { HasPage: false }) yield return null;
    }

    protected override void OnStart()
    {
        var comesFromGame = SceneManager.GetSceneType(SceneManager.PreviousSceneName) == SceneType.Game;
        if (Globals.Get<int>(QJ_ParentZoneOpenPoll.PollChecked) != 0 || comesFromGame) return;
        Globals.Set(QJ_ParentZoneOpenPoll.PollChecked, 1);
        if (PlayerPrefs.GetInt(ZX_PollPrefsKeys.Completed) != 0 || PlayerPrefs.GetInt(ZX_PollPrefsKeys.DontShowAgain) != 0) return;
        opener = Clone(poll).GetComponent<PollOpener>();
        opener?.fromGameStart = true;
    }
}
