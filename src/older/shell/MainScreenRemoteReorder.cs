using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>Puts the main screens into the order that the remote settings give.</summary>
public sealed class MainScreenRemoteReorder : Script
{
    public MainScreensData data = null!;

    /// <summary>When the remote list holds anything but numbers of screens, this throws and the order stays as it was.</summary>
    public void ReorderScreensScriptable()
    {
        var places = RemotesData.StartScreenRemotes.Screens.Value.Split(',');
        data.RuntimeScreens = [.. places.Select(place => data.Screens[int.Parse(place, CultureInfo.InvariantCulture)])];
    }
}
