/*
 * Binds TargetBootstrap to ConsoleFormatLogTarget and adds no members of its own.
 */
namespace Kelvo.ToolKit.Core;

public abstract class ConsoleFormatLogTargetBootstrap : TargetBootstrap<ConsoleFormatLogTarget>;
