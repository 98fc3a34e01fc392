namespace Kelvo.Engine;

public enum LoadMode { Single, Additive }

/// <summary>A scene load in progress; a routine can wait for it.</summary>
public sealed class SceneLoad : IKeepsWaiting
{
    /// <summary>
    /// When true, the game goes on while <see cref="Background"/> builds the objects. When false, the end of the frame waits for the
    /// objects.
    /// </summary>
    private readonly bool patient;

    internal SceneLoad(string path, LoadMode mode, Task<SceneObject[]>? background, bool patient)
    {
        Path = path;
        Mode = mode;
        Background = background;
        this.patient = patient;
    }

    public string Path { get; }
    public LoadMode Mode { get; }

    /// <summary>The progress is 0.1 while the objects are being built, 0.9 when they are complete, and 1 when the scene is open.</summary>
    public float Progress
    {
        get
        {
            if (Done) return 1;
            return Background is { IsCompleted: true } ? 0.9f : 0.1f;
        }
    }

    public bool Done { get; internal set; }

    /// <summary>While this is false, the scene does not open, even when its objects are complete.</summary>
    public bool AllowActivation { get; set; } = true;
    public Scene? Scene { get; internal set; }
    public bool KeepWaiting => !Done;

    /// <summary>
    /// Builds the objects on another thread. When null, the objects are built at the end of the frame. A patient load always has this task.
    /// </summary>
    internal Task<SceneObject[]>? Background { get; }

    /// <summary>True when the scene opens at the end of this frame.</summary>
    internal bool OpensNow
    {
        get
        {
            if (!AllowActivation) return false;
            return !patient || Background is { IsCompleted: true };
        }
    }
}
