namespace Kelvo.Engine;

/// <summary>Which elements of the interface lie under a pointer.</summary>
public static class Pointing
{
    /// <summary>−1 is the mouse, else a finger's id; false without any canvas.</summary>
    public static bool IsOverElement(int pointer) => false;
}
