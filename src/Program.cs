using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

return GameRun.Start(args, new AppInfo("org.jollydish.game", "JollyDish", "1.0"), ProjectContext.Prepare);
