using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Loads the ratings of the letters when its scene starts. Saves all ratings when the scene is left or the game paused.</summary>
[AlsoNamed("LetterRatingKeeper")]
public sealed class LS_InitializeSave : Script
{
    internal static void Save()
    {
        LSController.SaveCharRating();
        Omnix_RatingScene.Instance.SaveScenesRating();
    }

    protected override void OnWake() => LSController.LoadCharRating();

    protected override void OnDestroy() => Save();

    protected override void OnPause(bool paused)
    {
        if (paused) Save();
    }
}

/// <summary>
/// Stores the highest rating for each scene that has no rating yet. The higher the rating of a scene is, the more an answer there changes
/// the rating of a letter. This script must run before any code reads a scene's rating, because reading a missing rating stores a 0.
/// </summary>
[AlsoNamed("SceneRatingDefaults")]
public sealed class LS_InitializeScenePrefs : Script
{
    public string[] sceneNames = [.. Omnix_RatingScene.arrSceneNames];

    protected override void OnStart()
    {
        foreach (var scene in sceneNames.Where(scene => !PlayerPrefs.HasKey(scene))) PlayerPrefs.SetFloat(scene, 1);
    }
}
