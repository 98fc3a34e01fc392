namespace Kelvo.ToolKit.Shell;

public static class IntExtensions
{
    /// <summary>For switches that are stored as numbers: 1 is on, and every other number is off.</summary>
    public static bool AsBool(this int value) => value == 1;
}
