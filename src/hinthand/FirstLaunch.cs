using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Whether the active scene is played for the first time.</summary>
public static class Omnix_HandFirstLunchScene
{
    private static string Scene => Scenes.Active?.Name ?? "";

    // Letter games already store their rating under the name of the scene, so there the first launch needs a key of its own.
    private static string Key => Omnix_RatingScene.arrSceneNames.Contains(Scene) ? $"{Scene}_FirstLaunch" : Scene;

    public static bool IsFirstLunchScene()
    {
        if (PlayerPrefs.HasKey(Key)) return PlayerPrefs.GetInt(Key) != 1;
        // Older versions stored the launch of a letter game under the name of the scene, where a rating could replace it. GetInt returns 0
        // for a rating, because ratings are floats. So such a game counts as new once more.
        return PlayerPrefs.GetInt(Scene) != 1;
    }

    /// <summary>Stores whether the active scene has been played.</summary>
    public static void SetFirstLunch(bool launched) => PlayerPrefs.SetInt(Key, launched ? 1 : 0);
}

/// <summary>
/// With <see cref="get"/>, reads into <see cref="isFirstLunchScene"/> whether the scene is played for the first time. Without
/// <see cref="get"/> the flag means the opposite: true stores that the scene has been played.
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
