namespace Kelvo.Engine;

/// <summary>2D simulation, contact messages and ray casts.</summary>
public static class Physics
{
    internal static void Step(float seconds) { }
}
