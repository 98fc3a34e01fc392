/*
 * Checks the way of an event from AnalyticsService through filters to the registered back ends.
 * Events tracked before a back end is initialized are held and delivered later in order. Two small
 * clients stand for back ends that fail at the start or on a single event.
 */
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
        // The cloud is not configured yet, so both events have to wait. The blank name tracked
        // later is dropped, and the integer 5 arrives as a long.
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
        // For the text event the cast to int throws, which has to count as a refusal; 10 fails the
        // limit of 9.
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

    [Fact]
    public void A_back_end_that_fails_costs_only_what_it_was_doing()
    {
        var fussy = new Fussy();
        // Registered first, so that its failing start would keep the next client from its own if
        // it were not contained.
        AnalyticsServiceLocator.Register(new Broken());
        AnalyticsServiceLocator.Register(fussy);
        AnalyticsServiceBootstrap.Configure();
        foreach (var name in (string[])["first", "bad", "last"]) AnalyticsService.TrackEvent(name, 1);
        fussy.Begin();
        Assert.Equal(["first", "last"], fussy.Taken);
    }

    private sealed class Broken() : AnalyticsClient(logging: false)
    {
        protected override ILog Log { get; } = LogFactory.CreateFor<Broken>();
        public override void Initialize() => throw new InvalidOperationException();
    }

    private sealed class Fussy() : AnalyticsClient(logging: false)
    {
        public readonly List<string> Taken = [];

        protected override ILog Log { get; } = LogFactory.CreateFor<Fussy>();

        /// <summary>
        /// Leaves IsInitialized false, so events stay queued until the test calls Begin.
        /// </summary>
        public override void Initialize() { }
        public void Begin() => IsInitialized = true;

        protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
        {
            if (eventName == "bad") throw new ArgumentException(eventName);
            Taken.Add(eventName);
        }
    }
}
