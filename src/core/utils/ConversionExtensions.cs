namespace Kelvo.ToolKit.Core;

/// <summary>Settings store their switches as integers.</summary>
public static class ConversionExtensions
{
    public static bool ToBool(this int value) => value != 0;

    public static int ToInt(this bool value) => value ? 1 : 0;
}
