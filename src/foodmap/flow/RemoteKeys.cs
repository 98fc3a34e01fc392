using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.FoodMap;

public static class RemoteKeys
{
    public static AnalyticsKey JollyDishThreeEnable => new AppAnalyticsKey("app", "JollyDishThreeEnable");
}

/// <summary>Reads the remote country once, for whoever looks at it while debugging.</summary>
public sealed class RemoteCountryLogProbe : Script
{
    [NotCopied] public string Country { get; private set; } = "";

    protected override void OnStart() => Country = RemoteConfig.GetString(new AnalyticsKey("vnk", "ad", "userCountry", "all"), "");
}
