using Kelvo.Engine;

return GameRun.Start(args, new AppInfo("org.jollydish.game", "JollyDish", "1.0"), () =>
{
    TypeRegistry.Register(typeof(Program).Assembly);
});
