namespace Kelvo.ToolKit.Shell;

/// <summary>The settings for parents. Opening the settings closes the previous view.</summary>
public sealed class SettingsView : View
{
    public override bool IsDontDestroyPreviousView => false;
}
