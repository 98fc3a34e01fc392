namespace Kelvo.Engine;

/// <summary>Authored settings: one shared object per path. Code may change it until the process ends; it is never written back.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>The authored one, or one with the defaults of the code where the file is missing.</summary>
    public static T LoadOrNew<T>(string path) where T : DataAsset, new() => Assets.Load<T>(path) ?? new T { Name = path.Split('/')[^1] };
}
