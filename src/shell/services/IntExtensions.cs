namespace Kelvo.ToolKit.Shell;

public static class IntExtensions
{
    /// <summary>A stored switch is on when it is 1; every other number means off.</summary>
    public static bool AsBool(this int value) => value == 1;
}
