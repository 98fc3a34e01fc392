using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public enum WindowId { Unknown = 0, PrivacyBanner = 1 }

public sealed class WindowConfig
{
    public WindowId WindowId;
    public SceneObject? Template;
}

/// <summary>The authored list of all windows.</summary>
public sealed class WindowStaticData : DataAsset
{
    public List<WindowConfig> Configs = [];
}

public interface IStaticDataService
{
    void LoadData();

    /// <summary>None for a window that is not listed.</summary>
    WindowConfig? ForWindow(WindowId id);
}

/// <summary>Reads the list when it is first asked for: most starts open no window.</summary>
public sealed class StaticDataService : IStaticDataService
{
    internal const string StaticDataWindowPath = "StaticData/UI/WindowStaticData";
    private Dictionary<WindowId, WindowConfig>? windowsConfigs;

    public void LoadData() => windowsConfigs = Assets.Load<WindowStaticData>(StaticDataWindowPath)?.Configs.ToDictionary(c => c.WindowId) ?? [];

    public WindowConfig? ForWindow(WindowId id)
    {
        if (windowsConfigs == null) LoadData();
        return windowsConfigs!.GetValueOrDefault(id);
    }
}

public interface IAssets
{
    SceneObject Instantiate(string path);

    /// <summary>At a place in the world, without a turn.</summary>
    SceneObject Instantiate(string path, Vector3 position);
}

/// <summary>Makes objects from the templates of the app's resources.</summary>
public sealed class AssetProvider : IAssets
{
    public SceneObject Instantiate(string path) => SceneObject.Clone(Template(path));
    public SceneObject Instantiate(string path, Vector3 position) => SceneObject.Clone(Template(path), position, Quaternion.Identity);

    private static SceneObject Template(string path) => Assets.Load<SceneObject>(path) ?? throw new FileNotFoundException($"There is no template {path}");
}
