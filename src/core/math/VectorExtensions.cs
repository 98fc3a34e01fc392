/*
 * Computes new vectors or single numbers from the components of its arguments and keeps no state.
 * Converting to more dimensions fills the added components with the given values or 0, and
 * converting to fewer drops the last ones. Going up and back therefore returns the same vector,
 * while going down and back loses z or w. Mul, Div and abs treat each component by itself, whereas
 * min and max reduce a vector to one number.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Converts vectors between two, three and four dimensions, and calculates with their components.</summary>
public static partial class VectorExtensions
{
    public static Vector3 To3D(this Vector2 v, float z = 0) => new(v.x, v.y, z);
    /// <summary>
    /// Drops w without dividing by it, so a homogeneous point has to be divided by its w
    /// beforehand.
    /// </summary>
    public static Vector3 To3D(this Vector4 v) => new(v.x, v.y, v.z);
    public static Vector4 To4D(this Vector2 v, float z = 0, float w = 0) => new(v.x, v.y, z, w);
    /// <summary>
    /// With the default w of 0, a 4x4 matrix applies no translation to the result, which suits
    /// directions. Pass 1 for a point.
    /// </summary>
    public static Vector4 To4D(this Vector3 v, float w = 0) => new(v.x, v.y, v.z, w);
    public static Vector2 To2D(this Vector3 v) => new(v.x, v.y);
    public static Vector2 To2D(this Vector4 v) => new(v.x, v.y);

    public static Vector2 Mul(this Vector2 v, float u) => new(v.x * u, v.y * u);
    public static Vector3 Mul(this Vector3 v, float u) => new(v.x * u, v.y * u, v.z * u);
    public static Vector4 Mul(this Vector4 v, float u) => new(v.x * u, v.y * u, v.z * u, v.w * u);
    /// <summary>
    /// Multiplies component by component and is no dot product: (2, 3) and (4, 5) give (8, 15).
    /// </summary>
    public static Vector2 Mul(this Vector2 v, Vector2 u) => new(v.x * u.x, v.y * u.y);
    public static Vector3 Mul(this Vector3 v, Vector3 u) => new(v.x * u.x, v.y * u.y, v.z * u.z);
    public static Vector4 Mul(this Vector4 v, Vector4 u) => new(v.x * u.x, v.y * u.y, v.z * u.z, v.w * u.w);

    /// <summary>
    /// A zero divisor does not throw. Float division gives infinity, or NaN for 0 / 0, in that
    /// component.
    /// </summary>
    public static Vector2 Div(this Vector2 v, float u) => new(v.x / u, v.y / u);
    public static Vector3 Div(this Vector3 v, float u) => new(v.x / u, v.y / u, v.z / u);
    public static Vector4 Div(this Vector4 v, float u) => new(v.x / u, v.y / u, v.z / u, v.w / u);
    public static Vector2 Div(this Vector2 v, Vector2 u) => new(v.x / u.x, v.y / u.y);
    public static Vector3 Div(this Vector3 v, Vector3 u) => new(v.x / u.x, v.y / u.y, v.z / u.z);
    public static Vector4 Div(this Vector4 v, Vector4 u) => new(v.x / u.x, v.y / u.y, v.z / u.z, v.w / u.w);

    public static Vector2 abs(this Vector2 v) => new(MathF.Abs(v.x), MathF.Abs(v.y));
    public static Vector3 abs(this Vector3 v) => new(MathF.Abs(v.x), MathF.Abs(v.y), MathF.Abs(v.z));
    public static Vector4 abs(this Vector4 v) => new(MathF.Abs(v.x), MathF.Abs(v.y), MathF.Abs(v.z), MathF.Abs(v.w));

    /// <summary>
    /// Compares signed values: (-5, 3) gives -5. For the smallest size regardless of sign, call abs
    /// first.
    /// </summary>
    public static float min(this Vector2 v) => MathF.Min(v.x, v.y);
    public static float min(this Vector3 v) => MathF.Min(MathF.Min(v.x, v.y), v.z);
    public static float min(this Vector4 v) => MathF.Min(MathF.Min(v.x, v.y), MathF.Min(v.z, v.w));
    /// <summary>
    /// Signed as well: (-5, 3) gives 3, while abs followed by max gives 5.
    /// </summary>
    public static float max(this Vector2 v) => MathF.Max(v.x, v.y);
    public static float max(this Vector3 v) => MathF.Max(MathF.Max(v.x, v.y), v.z);
    public static float max(this Vector4 v) => MathF.Max(MathF.Max(v.x, v.y), MathF.Max(v.z, v.w));
}
