namespace Kelvo.Engine;

public enum LoadMode { Single, Additive }

/// <summary>A scene load in progress; a routine can wait for it.</summary>
public sealed class SceneLoad : IKeepsWaiting
{
    /// <summary>Frames go on while the objects are being built if this is true; otherwise the frame's end waits for them.</summary>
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

    /// <summary>The progress goes from 0 to 1.</summary>
    public float Progress
    {
        get
        {
            if (Done) return 1;
            return Background is { IsCompleted: true } ? 0.9f : 0.1f;
        }
    }

    public bool Done { get; internal set; }

    /// <summary>A finished background load is held back while this is false.</summary>
    public bool AllowActivation { get; set; } = true;
    public Scene? Scene { get; internal set; }
    public bool KeepWaiting => !Done;
    internal Task<SceneObject[]>? Background { get; }
    internal bool Ready => AllowActivation && (!patient || Background is { IsCompleted: true });
}
