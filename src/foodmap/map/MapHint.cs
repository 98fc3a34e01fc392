using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Asks the child to choose a game. When she waits, the voice asks again and the hand taps a game that is in view.</summary>
public sealed class MapHint : Script
{
    private const float SettleSeconds = 0.5f;

    /// <summary>An inactive object that asks as soon as it is active.</summary>
    public SceneObject voice = null!;

    /// <summary>What the voice says again.</summary>
    public string line = "START/CHOOSE_GAME";

    protected override void OnStart() => StartRoutine(Begin());

    /// <summary>A page for parents may come first, and the question is not for them.</summary>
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
