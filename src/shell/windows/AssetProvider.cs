using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IAssets
{
    SceneObject Instantiate(string path);

    /// <summary>Puts the new object at a position in the world. The object is not rotated.</summary>
    SceneObject Instantiate(string path, Vector3 position);

    void CleanUp();
    void Initialize();
}

/// <summary>Makes objects from the templates of the app's resources.</summary>
public sealed class AssetProvider : IAssets
{
    public SceneObject Instantiate(string path) => SceneObject.Clone(Template(path));
    public SceneObject Instantiate(string path, Vector3 position) => SceneObject.Clone(Template(path), position, Quaternion.Identity);

    // The engine loads and unloads the templates itself, so these two have nothing to do.
    public void Initialize() { }
    public void CleanUp() { }

    private static SceneObject Template(string path) =>
        Assets.Load<SceneObject>(path) ?? throw new FileNotFoundException($"There is no template {path}");
}
