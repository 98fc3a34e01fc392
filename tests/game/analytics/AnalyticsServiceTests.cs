using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Analytics;

public sealed class AnalyticsServiceTests : GameTest
{
    private static string[] Sent => [.. EventLog.Events.Select(e => e.ToString())];

    [Fact]
    public void Events_wait_for_the_service_and_then_arrive_in_order()
    {
        CloudAnalyticsBootstrap.Configure(logging: false);
        AnalyticsServiceBootstrap.Configure();
        AnalyticsService.TrackEvent("first", 5);
        AnalyticsService.TrackEvent("second", new Dictionary<string, object?> { ["a"] = 2.5f, ["b"] = true });
        Assert.Empty(Sent);
        CloudBootstrap.Configure();
        Host.Step(2);
        AnalyticsService.TrackEvent("  ", 1);
        Assert.Equal(["cloud: first { value: 5 }", "cloud: second { a: 2.5, b: True }"], Sent);
        Assert.IsType<long>(EventLog.Events[0].Parameters["value"]);
    }

    [Fact]
    public void Filters_choose_and_a_failing_one_refuses()
    {
        var filter = new CompositeAndAnalyticsFilter().And(new EventFilter().Add((name, _) => name != "secret"))
            .And(new EventFilter().Add((_, parameters) => (int)parameters["value"]! < 9));
        AnalyticsServiceLocator.Register(new EngineAnalyticsClient(false), filter);
        AnalyticsServiceBootstrap.Configure();
        AnalyticsService.TrackEvent("secret", 1);
        AnalyticsService.TrackEvent("large", 10);
        AnalyticsService.TrackEvent("text", "x");
        AnalyticsService.TrackEvent("good", 2);
        Assert.Equal(["engine: good { value: 2 }"], Sent);
    }
}
