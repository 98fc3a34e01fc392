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
    /// <summary>
    /// The map must be calm for this long before the question. After a view for parents, the category map needs a moment before it says the
    /// name of its new category.
    /// </summary>
    private const float CalmSeconds = 0.7f;

    /// <summary>An inactive object that asks the question when it is activated.</summary>
    public SceneObject voice = null!;

    /// <summary>The name of the spoken line that repeats the question.</summary>
    public string line = "START/CHOOSE_GAME";

    private static bool IsCalm => !SceneManager.IsLoading && !AppState.instance.isShowUIView && !Narrator.IsSpeaking;

    protected override void OnStart() => StartRoutine(Begin());

    private IEnumerator Begin()
    {
        for (var calm = 0f; calm < CalmSeconds; calm = IsCalm ? calm + Time.Delta : 0) yield return null;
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
