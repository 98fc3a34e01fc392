using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The rating of each letter scene, from 0 to 1. The rating grows when the child completes the scene. Letters have ratings too: in a scene
/// with a high rating, each answer of the child changes the letter's rating more than in a scene with a low rating.
/// </summary>
public sealed class Omnix_RatingScene
{
    public const float maxRating = 1, maxIncrement = 0.1f;

    public static readonly IReadOnlyList<string> arrSceneNames =
    [
        "TONGUE_FOOD", "WINTER_CANNON", "WASH_STATION", "SUPERHERO", "JELLY_ROPE", "ISLAND_CAR", "MUSHROOMS", "FACTORY_OF_COOKIES",
        "FIND_AND_SHOW", "SWEET_SHOP", "COUPLES", "GAS_STATION",
    ];

    private static Omnix_RatingScene? instance;
    private readonly OrderedDictionary<string, float> dicSceneData = [];

    static Omnix_RatingScene() => Statics.OnReset(() => instance = null);

    private Omnix_RatingScene()
    {
        foreach (var scene in arrSceneNames)
        {
            // Every scene gets a stored rating, for old code.
            if (!PlayerPrefs.HasKey(scene)) PlayerPrefs.SetFloat(scene, 0);
            dicSceneData[scene] = PlayerPrefs.GetFloat(scene);
        }
    }

    public static Omnix_RatingScene Instance => instance ??= new();

    private static string ActiveScene => Scenes.Active?.Name ?? "";

    /// <summary>A scene that is not in the list has the highest rating.</summary>
    public float GetSceneRating() => dicSceneData.GetValueOrDefault(ActiveScene, maxRating);

    /// <summary>Adds to the rating in memory only; <see cref="SaveScenesRating"/> stores it.</summary>
    public void UpSceneRating(float increment)
    {
        if (dicSceneData.TryGetValue(ActiveScene, out var before))
            dicSceneData[ActiveScene] = Math.Min(before + Math.Min(increment, maxIncrement), maxRating);
    }

    public void SaveScenesRating()
    {
        foreach (var (scene, rating) in dicSceneData) PlayerPrefs.SetFloat(scene, rating);
    }

    public void ResetAllSceneRating()
    {
        foreach (var scene in arrSceneNames) dicSceneData[scene] = 0;
    }

    public string DebugAllSceneRating() => string.Concat(dicSceneData.Select(s => FormattableString.Invariant($"{s.Key} : {s.Value}\n")));
}
