using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The celebration for code, with nothing to set up.</summary>
public static class Celebration
{
    public const string OptionsPath = "Celebration/Fanfares";

    private static int? nextVariant;

    static Celebration() => Statics.OnReset(() => nextVariant = null);

    public static Omnix_fanfares_Data? Options => Assets.Load<Omnix_fanfares_Data>(OptionsPath);

    /// <summary>Reads it on other threads, so that it begins without a stutter.</summary>
    public static void Preload() => Assets.Preload(OptionsPath);

    /// <summary>
    /// Shows the next variant in the active scene and calls <paramref name="done"/> when it is over. Leaving the scene, or destroying the
    /// returned object, ends it without the call.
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
        nextVariant = controller.NextVariant;
        return stage;
    }
}
