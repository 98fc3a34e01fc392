using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

public sealed class StartScreenTests : IDisposable
{
    private readonly HeadlessHost host = new(1600, 900);
    public void Dispose() => host.Dispose();

    [Fact]
    public void Keys()
    {
        Context.InstallProject();
        host.Load("Platform_MainScreen");
        host.Step(30);
        host.Tap(Kelvo.Engine.Keys.Right);
        var s = Search.First<HorizontalObjectsSwiper>()!;
        var t = "";
        for (var i = 0; i < 30; i++) { host.Step(); t += $"{s.CurrentPosition:0} {s.InMotion} {s.LevelWidth}; "; }
        Assert.Fail(t + string.Join("\n", host.Errors));
    }
}
