using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Whether the active scene is played for the first time.</summary>
public static class Omnix_HandFirstLunchScene
{
    private static string Scene => Scenes.Active?.Name ?? "";

    // The letter games keep their rating under the scene's bare name, and one value would overwrite the other.
    private static string Key => Omnix_RatingScene.arrSceneNames.Contains(Scene) ? $"{Scene}_FirstLaunch" : Scene;

    public static bool IsFirstLunchScene()
    {
        // What was noted under the bare name before still counts.
        var key = PlayerPrefs.HasKey(Key) ? Key : Scene;
        return PlayerPrefs.GetInt(key) != 1;
    }

    /// <summary>Notes whether the first time is over.</summary>
    public static void SetFirstLunch(bool launched) => PlayerPrefs.SetInt(Key, launched ? 1 : 0);
}

/// <summary>
/// With <see cref="get"/>, reads whether the scene is played for the first time. Without it, a true flag notes that it has been played.
/// </summary>
public sealed class Omnix_HandGetSetFirstLunchScene : InstantAction
{
    public Var<bool> isFirstLunchScene = new(), get = new();

    protected override void Work()
    {
        if (get.Value) isFirstLunchScene.Value = Omnix_HandFirstLunchScene.IsFirstLunchScene();
        else Omnix_HandFirstLunchScene.SetFirstLunch(isFirstLunchScene.Value);
    }
}
