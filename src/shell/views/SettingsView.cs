namespace Kelvo.ToolKit.Shell;

/// <summary>Sound, language and help for parents. It takes the place of any view before it.</summary>
public sealed class SettingsView : View
{
    public override bool IsDontDestroyPreviousView => false;
}
