/*
 * Checks the vector, rotation, matrix, colour and random helpers by calling them directly on
 * values that each test builds for itself. Rotations and matrices are compared with a second way
 * to the same result, such as a chained product or an inverse, so a change of convention on one
 * side makes the two disagree. Float results are compared with a tolerance, either a stated one or
 * the one built into the vector's == operator.
 */
namespace Kelvo.Engine.Tests;

public sealed class MathsTests
{
    [Fact]
    public void Vectors_compare_tolerantly_with_operators_and_exactly_with_Equals()
    {
        Vector3 a = new(1, 2, 3), b = new(1.000001f, 2, 3);
        Assert.True(a == b);
        Assert.False(a.Equals(b));
        // The tolerance of == lies between the two cases: a difference of 0.000001 on one axis
        // passes, 0.0001 does not.
        Assert.False(a == new Vector3(1.0001f, 2, 3));
    }

    [Theory]
    [InlineData(30, 0, 0)]
    [InlineData(0, 40, 0)]
    [InlineData(0, 0, 350)]
    [InlineData(20, 300, 110)]
    [InlineData(350, 10, 200)]
    [InlineData(120, 0, 0)]
    public void Euler_angles_read_back(float x, float y, float z)
    {
        var back = Quaternion.Euler(x, y, z).EulerAngles;
        // DeltaAngle measures around the circle, so 359.999 read back for 0 is a difference of
        // 0.001 and passes.
        Assert.Equal(0, Mathf.DeltaAngle(x, back.x), 0.01f);
        Assert.Equal(0, Mathf.DeltaAngle(y, back.y), 0.01f);
        Assert.Equal(0, Mathf.DeltaAngle(z, back.z), 0.01f);
        // DeltaAngle would also accept -10 for 350, so the range needs a check of its own.
        Assert.InRange(back.z, 0, 360);
    }

    [Fact]
    public void Euler_turns_about_z_then_x_then_y()
    {
        // Turning about z first takes Right to Up, and x then takes Up to Forward. With x first,
        // Right would stay put and end as Up.
        var turned = Quaternion.Euler(90, 0, 90) * Vector3.Right;
        Assert.True(turned == Vector3.Forward, turned.ToString());
        // A product applies its rightmost factor first, so z stands next to the vector.
        var chained = Quaternion.AngleAxis(90, Vector3.Right) * Quaternion.AngleAxis(90, Vector3.Forward) * Vector3.Right;
        Assert.True(turned == chained);
    }

    [Fact]
    public void Matrices_agree_with_their_parts_and_invert()
    {
        var m = Matrix4.TRS(new(1, 2, 3), Quaternion.Euler(10, 20, 30), new(2, 3, 4));
        var p = new Vector3(5, 6, 7);
        // The order is scale, then rotate, then move; any other order gives another point because
        // the scale is uneven.
        var expected = new Vector3(1, 2, 3) + Quaternion.Euler(10, 20, 30) * Vector3.Scale(p, new(2, 3, 4));
        Assert.True((m.MultiplyPoint3x4(p) - expected).Magnitude < 1e-4f);
        Assert.True((m.Inverse.MultiplyPoint3x4(m.MultiplyPoint3x4(p)) - p).Magnitude < 1e-4f);
    }

    [Fact]
    public void Look_rotation_turns_forward_and_up()
    {
        foreach (var forward in new Vector3[] { new(1, 0, 0), new(0, 0, -1), new(-1, 0.5f, 0.2f), new(0, 1, 0) })
        {
            // The up hint is neither of length one nor at right angles to the directions, so the
            // result need only lean towards it.
            var turn = Quaternion.LookRotation(forward, new(0, 0.2f, 1));
            Assert.True((turn * Vector3.Forward - forward.Normalized).Magnitude < 1e-3f, forward.ToString());
            Assert.True(Vector3.Dot(turn * Vector3.Up, new(0, 0.2f, 1)) > 0);
        }
    }

    [Fact]
    public void Interpolation_on_the_sphere_stays_finite()
    {
        // Opposite directions have no single arc between them and the sine of their angle is zero;
        // a division by it would give NaN and fail here.
        Assert.Equal(1, Vector3.Slerp(Vector3.Right, Vector3.Left, 0.5f).Magnitude, 1e-4f);
        // Zero has no direction, so the result is the straight halfway point.
        Assert.True(Vector3.Slerp(Vector3.Zero, Vector3.Right, 0.5f) == new Vector3(0.5f, 0, 0));
        // Direction and length are blended separately: halfway between lengths 1 and 3 is 2.
        Assert.True((Vector3.Slerp(Vector3.Right, Vector3.Up * 3, 0.5f) - new Vector3(1, 1, 0).Normalized * 2).Magnitude < 1e-4f);
    }

    [Fact]
    public void Damped_follow_matches_its_formula()
    {
        var velocity = 0f;
        var omega = 2 / 0.3f;
        // Closed form of a critically damped spring starting at rest; with omega * 0.1 = 0.667 it
        // gives about 1.44.
        var expected = 10 + -10 * (1 + omega * 0.1f) * MathF.Exp(-omega * 0.1f);
        Assert.Equal(expected, Mathf.SmoothDamp(0, 10, ref velocity, 0.3f, 0.1f), 1e-4f);
        Assert.True(velocity > 0);
    }

    [Fact]
    public void Colours_cut_off_and_parse()
    {
        // 0.5 * 255 = 127.5 is cut to 127, not rounded; 2 and -1 are clamped to 255 and 0.
        Assert.Equal(new Color32(127, 255, 0, 255), (Color32)new Color(0.5f, 2, -1));
        Assert.True(Color.TryParse("#ff8a24", out var carrot) && (Color32)carrot == new Color32(255, 138, 36));
        Assert.False(Color.TryParse("#12", out _));
        var (h, s, v) = carrot.ToHsv();
        Assert.True(Color.FromHsv(h, s, v) == carrot);
    }

    [Fact]
    public void Random_integers_exclude_the_upper_bound()
    {
        // An empty range returns its lower bound instead of throwing.
        Assert.Equal(3, Rng.Range(3, 3));
        for (var i = 0; i < 200; i++) Assert.InRange(Rng.Range(0, 3), 0, 2);
    }
}
