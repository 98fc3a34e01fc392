/*
 * Starts the game with ProjectContext.Prepare as a callback and returns the exit code.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

var app = new AppInfo("org.jollydish.game", "JollyDish", "1.0") { Title = "Jolly Dish", Icon = "Pictures/ICON" };
return GameRun.Start(args, app, ProjectContext.Prepare);
