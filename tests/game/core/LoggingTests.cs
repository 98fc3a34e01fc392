/*
 * Follows messages from an ILog through the filter of LoggerKernel to the registered targets, and
 * checks the text that the console target makes of them. Target writes what it receives into the
 * list lines, or throws to play a broken target. Targets and filter are set on LoggerKernel
 * itself, so each test registers its own before it logs. The last test goes through the queue that
 * hands lines of other threads to the main thread.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class LoggingTests : GameTest
{
    /// <summary>
    /// One logger serves all tests while the targets change, so it has to look them up when a
    /// message is written, not when it is created.
    /// </summary>
    private static readonly ILog log = LogFactory.CreateFor<LoggingTests>();

    private sealed class Target(string name, List<string> lines, bool fails = false) : ILoggerTarget
    {
        /// <summary>
        /// Throws before anything is added, so a broken target leaves no trace in the list.
        /// </summary>
        public void Log(LogLevel logLevel, Type source, string message, Exception? exception)
        {
            if (fails)
                throw new InvalidOperationException("broken");
            lines.Add($"{name} {logLevel.AsShortening()} {message}");
        }
    }

    private readonly List<string> lines = [];

    [Fact]
    public void Messages_are_written_alike_in_every_culture()
    {
        // German writes 3.5 as "3,5", so text made with the current culture would fail here.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        LoggerKernel.RegisterTarget(new Target("t", lines));
        log.Info(3.5);
        log.Error("{0} of {1}", 1.5f, "a");
        // Without arguments the text is not treated as a format, and its braces stay.
        log.Info("{0} stays");
        // There is no argument 5, so formatting fails. The message must survive that, with its
        // arguments listed after the raw text.
        log.Warning("{0} and {5}", "a", 0.5);
        Assert.Equal(["t INF 3.5", "t ERR 1.5 of a", "t INF {0} stays", "t WRN {0} and {5} a, 0.5"], lines);
    }

    [Fact]
    public void Each_target_is_served_once_in_order_whatever_the_others_do()
    {
        var first = new Target("a", lines);
        LoggerKernel.RegisterTarget(first);
        LoggerKernel.RegisterTarget(new Target("broken", lines, fails: true));
        // Registering the same target again must not make it receive lines twice.
        LoggerKernel.RegisterTarget(first);
        LoggerKernel.RegisterTarget(new Target("b", lines));
        log.Info("x");
        Assert.Equal(["a INF x", "b INF x"], lines);
        Assert.Contains("broken", Assert.Single(Host.Console, line => line.Kind == LineKind.Error).Text);

        // Registering a whole set replaces the earlier targets: only c receives "y", and three
        // lines remain in all.
        LoggerKernel.RegisterTargets([new Target("c", lines)]);
        log.Info("y");
        Assert.Equal("c INF y", lines[^1]);
        Assert.Equal(3, lines.Count);
    }

    [Fact]
    public void The_release_set_up_drops_debug_lines_and_happens_once()
    {
        // The null entry is skipped. The second call has no effect, so "late" never receives a
        // line.
        LoggingTargetsBootstrap.Configure([null, new Target("t", lines)]);
        LoggingTargetsBootstrap.Configure([new Target("late", lines)]);
        log.Debug("no");
        log.Info("yes");
        Assert.Equal(["t INF yes"], lines);
    }

    [Fact]
    public void A_failing_filter_lets_everything_pass()
    {
        LoggerKernel.RegisterTarget(new Target("t", lines));
        LoggerKernel.SetLoggerFilter((_, _, _) => throw new InvalidOperationException());
        log.Debug("x");
        Assert.Equal(["t DBG x"], lines);

        var both = new CompositeAndFilter();
        // Without any condition the filter accepts everything; after that, all added conditions
        // must agree.
        Assert.True(both.Accepts(LogLevel.Debug, typeof(int), null));
        both.And(new ReleaseFilter());
        both.And((_, source, _) => source == typeof(int));
        Assert.True(both.Accepts(LogLevel.Info, typeof(int), null));
        Assert.False(both.Accepts(LogLevel.Info, typeof(string), null));
    }

    [Fact]
    public void The_console_line_names_the_module_unless_the_message_does()
    {
        var target = new ConsoleFormatLogTarget();
        var nl = Environment.NewLine;
        // The messages are padded, nested and blank on purpose, to show what becomes of each in
        // the text.
        var error = new AggregateException("all", new Exception(" one ", new Exception("inner")), new Exception(" "));

        Assert.Equal("[Core]: hello" + nl, target.FormatMessage(typeof(Messenger), "hello", null));
        Assert.Equal("[own] hello", target.FormatMessage(typeof(Messenger), "[own] hello", null));
        // A message that brings its own tag is returned as it is, and even the exception is not
        // added.
        Assert.Equal("[own] hello", target.FormatMessage(typeof(Messenger), "[own] hello", error));
        Assert.EndsWith("inner\r\n\t", target.FormatMessage(typeof(Messenger), "hello", error));
        // Four exceptions give only three separators, because the blank message adds none.
        Assert.Equal(3, error.ToLogString().Split("\r\n\t").Length - 1);
        target.SetTypeFormatter(type => type == typeof(int) ? "number" : "");
        Assert.StartsWith("[number]", target.FormatMessage(typeof(int), "", null));
        // The formatter returns an empty name for this type, so the usual module name is used.
        Assert.StartsWith("[Core]", target.FormatMessage(typeof(Messenger), "", null));
    }

    [Fact]
    public void Lines_of_other_threads_reach_the_console_in_the_next_frame()
    {
        MainThreadQueue.Initialize();
        ThreadSafeConsoleFormatLogTargetBootstrap.Configure();
        // A second call must not add a second target, or the line would appear twice.
        ThreadSafeConsoleFormatLogTargetBootstrap.Configure();
        MainThreadTests.OnThread(() => log.Warning("from afar"));
        // OnThread waits for its thread to end, so the line has been handed over by now, but it
        // isn't written until the next frame runs.
        Assert.Empty(Host.Console);
        Host.Step();
        Assert.Equal((LineKind.Warning, "[JollyDish.Tests.Core]: from afar"),
            (Assert.Single(Host.Console).Kind, Host.Console[0].Text.Trim()));
    }
}
