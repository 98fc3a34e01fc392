using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.FoodMap;

public static class RemoteKeys
{
    public static AnalyticsKey JollyDishThreeEnable => new AppAnalyticsKey("app", "JollyDishThreeEnable");
}

/// <summary>Reads the country from the remote settings, so that it can be seen in the debugger.</summary>
public sealed class RemoteCountryLogProbe : Script
{
    [NotCopied] public string Country { get; private set; } = "";

    protected override void OnStart() => Country = RemoteConfig.GetString(new AnalyticsKey("vnk", "ad", "userCountry", "all"), "");
}
