namespace Kelvo.Engine;

/// <summary>Window events become one snapshot that stands for the whole frame.</summary>
internal static class InputState
{
    public static void NextFrame() { }
}
