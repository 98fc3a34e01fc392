using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A pixel's place, a size or an offset.</summary>
public struct Vector2i(int x, int y) : IEquatable<Vector2i>
{
    public int x = x, y = y;

    public readonly float magnitude => MathF.Sqrt(sqrMagnitude);
    public readonly int sqrMagnitude => x * x + y * y;
    public readonly Vector2i abs => new(x < 0 ? -x : x, y < 0 ? -y : y);
    public readonly int min => Math.Min(x, y);
    public readonly int max => Math.Max(x, y);

    public readonly Vector2i Mul(Vector2i u) => new(x * u.x, y * u.y);
    public readonly Vector2 Div(Vector2 u) => new(x / u.x, y / u.y);

    public static Vector2i operator +(Vector2i a, Vector2i b) => new(a.x + b.x, a.y + b.y);
    public static Vector2i operator -(Vector2i a, Vector2i b) => new(a.x - b.x, a.y - b.y);
    public static bool operator ==(Vector2i a, Vector2i b) => a.Equals(b);
    public static bool operator !=(Vector2i a, Vector2i b) => !a.Equals(b);

    /// <summary>Rounds to the nearest integers. A half is rounded to the even integer.</summary>
    public static implicit operator Vector2i(Vector2 v) => new((int)MathF.Round(v.x), (int)MathF.Round(v.y));
    public static implicit operator Vector2(Vector2i v) => new(v.x, v.y);

    public readonly bool Equals(Vector2i other) => x == other.x && y == other.y;
    public override readonly bool Equals(object? other) => other is Vector2i v && Equals(v);
    public override readonly int GetHashCode() => x * 33 ^ y;
    public override readonly string ToString() => FormattableString.Invariant($"Vector2i({x}, {y})");

    /// <summary>Compares vectors exactly as <see cref="Vector2i"/> itself does. Only old code names this class.</summary>
    public sealed class EqualityComparer : IEqualityComparer<Vector2i>
    {
        public bool Equals(Vector2i a, Vector2i b) => a == b;
        public int GetHashCode(Vector2i a) => a.GetHashCode();
    }
}
