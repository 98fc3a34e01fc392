using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Cuts a number of bites out of the top of a sandwich. If the number is 0, the sandwich is whole again.</summary>
public sealed class ShowBites : InstantAction
{
    private const int Columns = 160;
    private const float ToothRadius = 56;

    /// <summary>The middle of each bite, measured from the foot of the sandwich.</summary>
    private static readonly Vector2[] Bites = [new(0, 230), new(-165, 130), new(150, 110)];

    /// <summary>The middle of each tooth, measured from the middle of the bite.</summary>
    private static readonly Vector2[] Teeth = [new(-88, 52), new(-36, 0), new(36, 0), new(88, 52)];

    public OwnerVar target = new();
    public Var<int> count = 0;

    protected override void Work()
    {
        if (target.Value is not { } sandwich) return;
        foreach (var picture in sandwich.ShownParts<Picture>())
        {
            if (picture.Content?.Mesh is not { } whole) continue;
            var place = sandwich.Transform.InverseTransformPoint(picture.Transform.Position);
            var mesh = count.Value == 0 ? whole : OwnedAssets.Keep(picture.SceneObject, "bitten", Cut(whole.Bounds, place));
            picture.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        }
    }

    private Mesh Cut(Bounds box, Vector3 place)
    {
        var vertices = new List<Vector3>();
        var uv = new List<Vector2>();
        var triangles = new List<int>();
        for (var column = 0; column <= Columns; column++)
        {
            var u = (float)column / Columns;
            var n = vertices.Count;
            var x = Mathf.Lerp(box.Min.x, box.Max.x, u);
            var top = Math.Clamp(HeightLeft(place.x + x) - place.y, box.Min.y, box.Max.y);
            vertices.AddRange(new Vector3(x, box.Min.y), new Vector3(x, top));
            uv.AddRange(new Vector2(u, 0), new Vector2(u, (top - box.Min.y) / box.Size.y));
            if (column > 0) triangles.AddRange(n - 2, n - 1, n + 1, n - 2, n + 1, n);
        }
        return new("bitten") { Vertices = [.. vertices], Uv = [.. uv], Triangles = [.. triangles] };
    }

    /// <summary>The height of the sandwich at <paramref name="x"/> after the bites.</summary>
    private float HeightLeft(float x)
    {
        var edges =
            from bite in Bites.Take(count.Value)
            from tooth in Teeth
            let aside = x - bite.x - tooth.x
            where MathF.Abs(aside) < ToothRadius
            select bite.y + tooth.y - MathF.Sqrt(ToothRadius * ToothRadius - aside * aside);
        return edges.DefaultIfEmpty(float.MaxValue).Min();
    }
}
