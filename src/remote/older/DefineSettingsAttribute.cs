namespace Kelvo.ToolKit.Remote;

/// <summary>What the build defines when a setting is chosen. The running app never reads it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public class DefineSettingsAttribute(string define, object value) : Attribute
{
    public string Define => define;
    public object Value => value;
}

public sealed class BoolSettingsAttribute(string define) : DefineSettingsAttribute(define, true);
