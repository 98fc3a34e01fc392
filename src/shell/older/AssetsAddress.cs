namespace Kelvo.ToolKit.Shell;

/// <summary>Empty: paths stand where they are used.</summary>
public sealed class AssetsAddress;
