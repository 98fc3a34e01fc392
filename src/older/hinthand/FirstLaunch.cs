using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Whether the active scene is played for the first time.</summary>
public static class Omnix_HandFirstLunchScene
{
    private static string Scene => Scenes.Active?.Name ?? "";

    // Letter games already store their rating, a float, under the name of the scene. So there the first launch needs a key of its own.
    private static string Key => Omnix_RatingScene.arrSceneNames.Contains(Scene) ? $"{Scene}_FirstLaunch" : Scene;

    public static bool IsFirstLunchScene()
    {
        // Older versions stored the first launch under the name of the scene. If a rating has replaced it there, GetInt returns 0.
        var storedByOlderVersion = PlayerPrefs.GetInt(Scene);
        return PlayerPrefs.GetInt(Key, storedByOlderVersion) != 1;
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
