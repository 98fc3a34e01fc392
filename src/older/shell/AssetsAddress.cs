namespace Kelvo.ToolKit.Shell;

/// <summary>Has no members. The class is kept for code from outside that names it.</summary>
public sealed class AssetsAddress;
