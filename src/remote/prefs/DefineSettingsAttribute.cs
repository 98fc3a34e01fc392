namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Names the symbol that the build defines when the marked setting has this value. The running app does not read the attribute.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public class DefineSettingsAttribute(string define, object value) : Attribute
{
    public string Define => define;
    public object Value => value;
}

public sealed class BoolSettingsAttribute(string define) : DefineSettingsAttribute(define, true);
