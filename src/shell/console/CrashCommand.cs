/*
 * Builds the menu path from the passed method's name, which Execute calls.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public abstract class CrashCommand(Action force) : ConsoleCommand
{
    public override string Path => $"Tools/CrashReport/Force {force.Method.Name}";
    public override void Execute() => force();
}
