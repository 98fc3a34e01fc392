namespace Kelvo.ToolKit.Shell;

public static class IntExtensions
{
    /// <summary>Only 1 is true, as stored switches have it.</summary>
    public static bool AsBool(this int value) => value == 1;
}
