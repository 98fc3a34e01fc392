using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>Puts the main screens into the order that is chosen remotely.</summary>
public sealed class MainScreenRemoteReorder : Script
{
    public MainScreensData data = null!;

    /// <summary>Throws, and changes nothing, when the list names something else than numbers of screens.</summary>
    public void ReorderScreensScriptable()
    {
        var places = RemotesData.StartScreenRemotes.Screens.Value.Split(',');
        data.RuntimeScreens = [.. places.Select(place => data.Screens[int.Parse(place, CultureInfo.InvariantCulture)])];
    }
}
