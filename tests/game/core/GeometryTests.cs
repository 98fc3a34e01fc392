/*
 * Checks the geometry helpers against numbers that can be worked out by hand: segments, distances,
 * rectangles, boxes, transforms, colour packing and spline weights. Most tests use plain values;
 * the one for points sets up two scene objects and goes from the space of one to that of the
 * other. Results that pass through a rotation are compared by Near or with the == operator.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class GeometryTests : GameTest
{
    [Theory]
    [InlineData(1, -1, 1, 1, true)]   // crossing
    [InlineData(2, 0, 2, 5, true)]    // touching at an end
    [InlineData(3, -1, 3, 1, false)]  // past the end
    [InlineData(0, 1, 2, 1, false)]   // parallel
    [InlineData(1, 0, 3, 0, true)]    // on one line, overlapping
    [InlineData(3, 0, 1, 0, true)]    // the same, the other way round
    [InlineData(2, 0, 3, 0, true)]    // on one line, touching
    [InlineData(-1, 0, 5, 0, true)]   // on one line, around it
    [InlineData(3, 0, 4, 0, false)]   // on one line, apart
    public void Segments_meet_the_one_from_0_to_2(float cx, float cy, float dx, float dy, bool expected)
    {
        Assert.Equal(expected, MathUtils.LinesIntersect(new(0, 0), new(2, 0), new(cx, cy), new(dx, dy)));
        // Swapping the two segments and reversing the fixed one must not change the answer.
        Assert.Equal(expected, MathUtils.LinesIntersect(new(cx, cy), new(dx, dy), new(2, 0), new(0, 0)));
    }

    [Fact]
    public void Distances_and_crossings()
    {
        // The lines are y = x and y = 2 - x, which meet at (1, 1).
        Assert.Equal(new Vector2(1, 1), MathUtils.LineLineIntersection(new(0, 0), new(2, 2), new(0, 2), new(4, -2)));
        Vector3 start = new(0, 0, 0), end = new(4, 0, 0);
        Assert.Equal(3, MathUtils.DistToSegment(start, end, new(2, 3, 0)));
        // The point lies past the end (4, 0), so the distance is taken to that end: 3 across and 4
        // up give 5. A segment without length, as below, counts as a point.
        Assert.Equal(5, MathUtils.DistToSegment(start, end, new(7, 4, 0)));
        Assert.Equal(5, MathUtils.DistToSegment(start, start, new(3, 4, 0)));
    }

    /// <summary>
    /// Each channel holds what the one before can't. For 0.25, 0.25 * 255 = 63.75 leaves 0.75, and
    /// x is 0.25 - 0.75 / 255 = 0.24705882. Input above 1 is clamped, so 3 packs and unpacks as 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(0.5f, 0.49803922f, 0.49803922f, 0.49803922f, 0.5f)]
    [InlineData(0.25f, 0.24705882f, 0.74901962f, 0.24705882f, 0.75f)]
    [InlineData(3, 1, 0, 0, 0)]
    public void A_number_fits_into_a_colour(float number, float x, float y, float z, float w)
    {
        var packed = MathUtils.EncodeFloatRGBA(number);
        Assert.Equal(new Vector4(x, y, z, w), packed);
        Assert.Equal(Mathf.Clamp01(number), MathUtils.DecodeFloatRGBA(packed), 6);
    }

    [Fact]
    public void Rectangles_and_boxes()
    {
        var rect = new Rect(0, 0, 4, 2);
        // Each side moves out by the given amount, so the size grows by twice that: 4 + 2 and 2 +
        // 4.
        Assert.Equal(new Rect(-1, -2, 6, 6), rect.Expand(new Vector2(1, 2)));
        Assert.Equal(new Rect(-1, 0, 5, 3), rect.Encapsulate(new Rect(-1, 1, 1, 2)));
        // A positive argument picks the far side of its axis, zero or a negative one the near
        // side.
        Assert.Equal((new Vector2(0, 2), new Vector2(4, 0)), (rect.vertex(-3, 1), rect.vertex(2, 0)));
        var box = rect.ToBounds();
        Assert.Equal((new Vector3(2, 1, 0), new Vector3(2, 1, 0), rect), (box.center, box.extents, box.ToRect()));
        Assert.Equal((0f, 3f), (new Vector4(3, 1, 2, 0).min(), new Vector4(3, 1, 2, 0).max()));
    }

    [Fact]
    public void Points_go_from_one_object_to_another_and_back()
    {
        var a = new SceneObject("a").Transform;
        var b = new SceneObject("b").Transform;
        a.LocalPosition = new(1, 2, 3);
        a.LocalScale = new(2, 3, 4);
        a.LocalEulerAngles = new(0, 0, 90);
        b.LocalPosition = new(10, 0, 0);
        Vector3 point = new(1, 0, 0);

        // Scaling makes (1, 0, 0) into (2, 0, 0), the quarter turn makes that (0, 2, 0), and the
        // position brings it to (1, 4, 3). A null target means world space; b lies at x = 10,
        // hence -9 below.
        Near(new(1, 4, 3), a.TransformPoint(point, null));
        Near(new(-9, 4, 3), a.TransformPoint(point, b));
        Near(point, a.InverseTransformPoint(new(-9, 4, 3), b));
        // A direction is scaled and turned, but both positions are ignored.
        Near(new(0, 2, 0), a.TransformDirection(point, b));

        var placement = a.LocalToWorld;
        Near(new(1, 2, 3), placement.ExtractPosition());
        Near(new(2, 3, 4), placement.ExtractScale());
        Assert.True(placement.ExtractRotation() == a.Rotation);
    }

    [Fact]
    public void Rectangles_are_cut_from_any_side()
    {
        Rect all = new(0, 0, 10, 4), left = new(0, 0, 3, 4), right = new(3, 0, 7, 4);
        SplitRect.W(all, out var r0, out var r1, 3);
        Assert.Equal((left, right), (r0, r1));
        // With wEnd the given width belongs to the second part, so 7 of 10 cuts at the same place
        // as 3 did.
        SplitRect.W(all, out r0, out r1, 7, wEnd: true);
        Assert.Equal((left, right), (r0, r1));
        SplitRect.WH(all, out var r00, out var r10, out var r01, out var r11, 3, 1);
        Assert.Equal((new Rect(0, 0, 3, 1), new Rect(3, 0, 7, 1), new Rect(0, 1, 3, 3), new Rect(3, 1, 7, 3)), (r00, r10, r01, r11));

        var rest = all;
        // The call shrinks rest to what is left. It has to stand before rest in the tuple, because
        // the elements are evaluated in order.
        Assert.Equal((left, right), (SplitRect.W0(ref rest, 3), rest));
        rest = all;
        Assert.Equal((right, left), (SplitRect.W1(ref rest, 7), rest));
        rest = all;
        Assert.Equal((new Rect(0, 3, 10, 1), new Rect(0, 0, 10, 3)), (SplitRect.H1(ref rest, 1), rest));
        rest = all;
        // With hEnd the 1 is the height that stays in rest, and the other 3 are returned.
        Assert.Equal((new Rect(0, 1, 10, 3), new Rect(0, 0, 10, 1)), (SplitRect.H1(ref rest, 1, hEnd: true), rest));
        Assert.Equal(all, SplitRect.Shrink(SplitRect.Grow(all, 1, 2, 3, 4), 1, 2, 3, 4));
    }

    [Theory]
    [InlineData(SplineType.Linear)]
    [InlineData(SplineType.Cubic)]
    [InlineData(SplineType.Catmull)]
    [InlineData(SplineType.Hermite)]
    public void Every_curve_runs_from_its_second_point_to_its_third(SplineType type)
    {
        var spline = new SplineInterpolator(type) { tension = 0.3f, bias = 0.2f };
        Assert.Equal(new Vector4(0, 1, 0, 0), spline.Item(0));
        Assert.Equal(new Vector4(0, 0, 1, 0), spline.Item(1));
        // Weights that add up to 1 make the curve move along when all its points are shifted.
        Assert.Equal(1, Vector4.Dot(spline.Item(0.3f), new(1, 1, 1, 1)), 5);
    }

    [Fact]
    public void Tension_stays_for_later_calls()
    {
        var hermite = new SplineInterpolator(SplineType.Hermite);
        // This must come first: a new Hermite curve has the weights of Catmull only until a
        // tension is set.
        Assert.True(new SplineInterpolator(SplineType.Catmull).Item(0.3f) == hermite.Item(0.3f));
        // The argument 1 is stored in the object, so the next call without it gives the same flat
        // weights. Without tension the outer two would be -0.0625 here.
        Assert.Equal(new Vector4(0, 0.5f, 0.5f, 0), hermite.Item(0.5f, 1));
        Assert.Equal(new Vector4(0, 0.5f, 0.5f, 0), hermite.Item(0.5f));
    }

    /// <summary>
    /// Passes its own comparison, the == operator of Vector3, in place of the default equality of
    /// Assert.Equal.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual) => Assert.Equal(expected, actual, (a, b) => a == b);
}
