namespace Kelvo.ToolKit.Shell;

/// <summary>Tells readers of the code that a class of the shell depends on the toolkit. No code reads the attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ToolkitDependencyAttribute : Attribute;
