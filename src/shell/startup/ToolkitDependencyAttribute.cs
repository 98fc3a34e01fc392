namespace Kelvo.ToolKit.Shell;

/// <summary>Tells the reader that a class of the shell depends on the toolkit. Nothing evaluates it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ToolkitDependencyAttribute : Attribute;
