using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Where some objects stand, and how large they are, on screens of one shape.</summary>
public sealed class AdjustmentTodDesiredAspect
{
    public Aspects Aspect;
    public List<SceneObjectConfiguration> SceneObjectConfigurations = [];

    public void Configuration() => SceneObjectConfigurations.ForEach(entry => entry.Configuration(Aspect));
}

/// <summary>Whether one object shows, where, and how large.</summary>
public sealed class SceneObjectConfiguration
{
    public SceneObject? SceneObject;
    public bool Active = true, LocalPosition = true;
    public Vector3? Position;
    public Vector3 Scale = Vector3.One;

    /// <summary>
    /// Makes the object larger when the screen is wider than the given shape, and smaller when it is narrower. The scale in depth is then
    /// always 1.
    /// </summary>
    public bool UseAutoResize = true;

    public void Configuration(Aspects aspect)
    {
        if (!SceneObject) return;
        SceneObject.SetActive(Active);
        if (!Active) return;
        if (LocalPosition) SceneObject.Transform.LocalPosition = Position ?? SceneObject.Transform.LocalPosition;
        else SceneObject.Transform.Position = Position ?? SceneObject.Transform.Position;
        var growth = Camera.Main is { } camera ? camera.Aspect / RatioOf(aspect) : 1;
        SceneObject.Transform.LocalScale = UseAutoResize ? new(Scale.x * growth, Scale.y * growth, 1) : Scale;
    }

    private static float RatioOf(Aspects aspect) =>
        aspect switch { Aspects.aspect18x9 => 2, Aspects.aspect16x9 => 16f / 9, Aspects.aspect3x2 => 1.5f, _ => 4f / 3 };
}
