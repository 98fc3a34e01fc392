using Kelvo.Engine;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Bends the caption along a curve, by default an arch.</summary>
public sealed class WarpTextFilter : RichTextFilter<WarpTextFilter.Data>
{
    /// <summary>The share of the caption's width over which the slope is measured.</summary>
    private const float Step = 0.0001f;

    public sealed class Data
    {
        public const float Tangent = 4;

        /// <summary>The height from the left end (0) to the right end (1).</summary>
        public Curve VertexCurve = new(new Key(0, 0, Tangent, Tangent), new Key(0.5f, 1), new Key(1, 0, -Tangent, -Tangent));

        /// <summary>The height of the bend is this number times the number of characters.</summary>
        public float CurveScalePerSymbol = 10;
    }

    public override string FilterTitle => "Warp text filter";

    public override void Apply(RichTextBase caption, Data data)
    {
        caption.Rebuild();
        var box = caption.TextBounds;
        if (box.Size.x <= 0) return;
        var height = caption.Characters.Length * data.CurveScalePerSymbol;
        foreach (ref readonly var character in caption.Characters)
        {
            if (!character.IsVisible) continue;
            var corners = caption.Vertices.Slice(character.FirstVertex, 4);
            // Corners 0 and 2 lie opposite each other, so the middle between them is the middle of the character.
            var pivot = new Vector3((corners[0].x + corners[2].x) / 2, character.Baseline, 0);
            var along = (pivot.x - box.Min.x) / box.Size.x;
            var lift = data.VertexCurve.Evaluate(along) * height;
            var rise = data.VertexCurve.Evaluate(along + Step) * height - lift;
            var turn = Quaternion.Euler(new(0, 0, MathF.Atan2(rise, Step * box.Size.x) * Mathf.Rad2Deg));
            foreach (ref var corner in corners) corner = turn * (corner - pivot) + pivot + new Vector3(0, lift, 0);
        }
        caption.PushVertices();
    }
}
