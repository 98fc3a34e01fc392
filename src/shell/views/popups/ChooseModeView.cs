namespace Kelvo.ToolKit.Shell;

/// <summary>Offers the reading modes.</summary>
public sealed class ChooseModeView : View;
