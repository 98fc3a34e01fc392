using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

return GameRun.Start(args, new AppInfo("org.jollydish.game", "JollyDish", "1.0"), () =>
{
    TypeRegistry.Register(typeof(Program).Assembly);
    ProjectContext.Prepare();
    Launch.OnLoad(MainThreadQueue.Initialize);
    Launch.Project = ProjectContext.Install;
    Launch.OnFirstScene(AppsIdentifiersContoller.AddToInitialization);
});
