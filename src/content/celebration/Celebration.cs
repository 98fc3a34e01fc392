using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Plays the celebration from code. The scene needs no objects for it.</summary>
public static class Celebration
{
    public const string OptionsPath = "Celebration/Fanfares";

    private static int? nextVariant;

    static Celebration() => Statics.OnReset(() => nextVariant = null);

    public static Omnix_fanfares_Data? Options => Assets.Load<Omnix_fanfares_Data>(OptionsPath);

    /// <summary>Reads the files of the celebration on other threads, so that the celebration begins without a stutter.</summary>
    public static void Preload() => Assets.Preload(OptionsPath);

    /// <summary>
    /// Shows the next variant in the active scene and calls <paramref name="done"/> at the end. When the player leaves the scene, or when
    /// the returned object is destroyed, the celebration stops and <paramref name="done"/> is not called.
    /// </summary>
    public static SceneObject Play(Action? done = null, int? variant = null)
    {
        var stage = new SceneObject("Celebration");
        var controller = stage.AddComponent<Omnix_fanfares_controller>();
        controller.fanfaresOptions = Options;
        controller.NextVariant = variant ?? nextVariant ?? Rng.Range(0, Options?.fanfareList.Count ?? 0);
        controller.Finished += () =>
        {
            EngineObject.Destroy(stage);
            done?.Invoke();
        };
        controller.PlayFanfare();
        // PlayFanfare has moved NextVariant on to the following variant.
        nextVariant = controller.NextVariant;
        return stage;
    }
}
