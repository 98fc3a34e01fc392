namespace Kelvo.Engine;

public enum LoadMode { Single, Additive }

/// <summary>A load on its way; a routine can wait for it.</summary>
public sealed class SceneLoad : IKeepsWaiting
{
    internal SceneLoad(string path, LoadMode mode, Task<SceneObject[]>? background) => (Path, Mode, Background) = (path, mode, background);

    public string Path { get; }
    public LoadMode Mode { get; }

    /// <summary>0 to 1.</summary>
    public float Progress => Done ? 1 : Background is { IsCompleted: true } ? 0.9f : 0.1f;
    public bool Done { get; internal set; }

    /// <summary>False holds a finished background load back until it is set.</summary>
    public bool AllowActivation { get; set; } = true;
    public Scene? Scene { get; internal set; }
    public bool KeepWaiting => !Done;
    internal Task<SceneObject[]>? Background { get; }

    /// <summary>Takes effect at the frame's end, even if that has to wait for objects that are still being built.</summary>
    internal bool AtOnce { get; init; }
    internal bool Ready => AtOnce || AllowActivation && Background is null or { IsCompleted: true };
}
