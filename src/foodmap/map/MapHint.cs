using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Asks the child to choose a game. If the child does nothing for a while, the voice asks again, and the hand taps a game that is in view.
/// </summary>
public sealed class MapHint : Script
{
    private const float SettleSeconds = 0.5f;

    /// <summary>An inactive object that asks the question when it is activated.</summary>
    public SceneObject voice = null!;

    /// <summary>The name of the spoken line that repeats the question.</summary>
    public string line = "START/CHOOSE_GAME";

    protected override void OnStart() => StartRoutine(Begin());

    /// <summary>Waits until no view is open, because a view for parents may open first and the question is for the child.</summary>
    private IEnumerator Begin()
    {
        do yield return Wait.Seconds(SettleSeconds);
        while (SceneManager.IsLoading || AppState.instance.isShowUIView);
        voice.SetActive(true);
        Wish.Set(line);
        Hints.Next(TapGameInView);
    }

    private static Hint? TapGameInView()
    {
        if (SceneManager.IsLoading) return null;
        return GamesInView.Middle() is { } game ? Hint.Tap(game) : null;
    }
}
