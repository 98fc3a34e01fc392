using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IStaticDataService
{
    void LoadData();

    /// <summary>The data of a window; null when it is not listed.</summary>
    WindowConfig? ForWindow(WindowId id);
}

/// <summary>Reads the list when it is first asked for: most starts open no window.</summary>
public sealed class StaticDataService : IStaticDataService
{
    internal const string StaticDataWindowPath = "StaticData/UI/WindowStaticData";
    private Dictionary<WindowId, WindowConfig>? windowsConfigs;

    public void LoadData() =>
        windowsConfigs = Assets.Load<WindowStaticData>(StaticDataWindowPath)?.Configs.ToDictionary(c => c.WindowId) ?? [];

    public WindowConfig? ForWindow(WindowId id)
    {
        if (windowsConfigs == null) LoadData();
        return windowsConfigs!.GetValueOrDefault(id);
    }
}
