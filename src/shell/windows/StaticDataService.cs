using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IStaticDataService
{
    void LoadData();

    /// <summary>The data of a window; null when it is not listed.</summary>
    WindowConfig? ForWindow(WindowId id);
}

/// <summary>Loads the list of windows when a window is first needed, because most runs of the game open no window.</summary>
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
