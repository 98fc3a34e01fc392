/*
 * Passes static calls on to the Mul and Div called on the first vector, which settle zero divisors
 * too.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Products and quotients, component by component.</summary>
public static class ZQ_Extentions
{
    /// <summary>
    /// This doesn't call itself, because the method has no "this" parameter.
    /// </summary>
    public static Vector2 Mul(Vector2 p1, Vector2 p2) => p1.Mul(p2);
    public static Vector3 Mul(Vector3 p1, Vector3 p2) => p1.Mul(p2);
    public static Vector2 Div(Vector2 p1, Vector2 p2) => p1.Div(p2);
    public static Vector3 Div(Vector3 p1, Vector3 p2) => p1.Div(p2);
}
