namespace Kelvo.ToolKit.Shell;

/// <summary>Has no members: only its name is needed.</summary>
public sealed class AssetsAddress;
