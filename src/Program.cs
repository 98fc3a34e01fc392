using Kelvo.Engine;
using Kelvo.ToolKit.Core;

return GameRun.Start(args, new AppInfo("org.jollydish.game", "JollyDish", "1.0"), () =>
{
    TypeRegistry.Register(typeof(Program).Assembly);
    Launch.OnLoad(MainThreadQueue.Initialize);
});
