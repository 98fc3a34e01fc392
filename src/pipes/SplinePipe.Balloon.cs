using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

// A balloon shows its water as many overlapping round drops, one quad each.
public abstract partial class SplinePipe
{
    private readonly List<Vector4> simplifiedPoints = [];

    // At each end that is linked to a tube, the balloon gets a further drop at the opening of the tube.
    private bool hasTubeAtEnd0, hasTubeAtEnd1;

    /// <summary>If this end is linked to a tube, appends a drop with the centre and the radius of the tube's opening.</summary>
    public bool AddDropData(List<Vector3> list, PipeEnd end)
    {
        var isLinkedToTube = end.pipe is { isBallon: false };
        if (!isLinkedToTube || end.GetEnd() is not { tfm.Alive: true } opening) return false;
        list.Add(Transform.InverseTransformPoint(opening.tfm.Position) with { z = CalcOtherDropSize(opening) / 2 });
        return true;
    }

    /// <summary>The width of another pipe's end in this pipe's units.</summary>
    public float CalcOtherDropSize(PipeEnd dst_end)
    {
        if (!dst_end.tfm) return 0;
        var across = dst_end.tfm.TransformVector(new(dst_end.dropSize, 0, 0));
        return Transform.InverseTransformVector(across).Magnitude;
    }

    public void CreateWaterDrops(double spatial_resolution)
    {
        if (!isBallon || !WaterMaterial) return;
        var drops = new SceneObject("water_drops") { Layer = SceneObject.Layer };
        drops.Transform.SetParent(Transform, keepWorld: false);
        drops.Transform.LocalPosition = new(0, 0, WaterZOffset);
        builtMesh = DropMesh(PlaceDrops((float)spatial_resolution));
        activeMaterial = new(WaterMaterial);
        drops.AddComponent<MeshFilter>().SharedMesh = builtMesh;
        drops.AddComponent<MeshRenderer>().SharedMaterial = activeMaterial;
    }

    /// <summary>How many drops this balloon will get from the openings of neighbouring tubes.</summary>
    private int DropsFromNeighbours
    {
        get
        {
            List<Vector3> openings = [];
            AddDropData(openings, end0);
            AddDropData(openings, end1);
            return openings.Count;
        }
    }

    private void JoinNeighbours()
    {
        List<Vector3> records = [];
        hasTubeAtEnd0 = AddDropData(records, end0);
        records.AddRange(drops_data);
        hasTubeAtEnd1 = AddDropData(records, end1);
        drops_data = [.. records];
    }

    /// <summary>Each drop has its centre in x and y, its radius in z, and its world distance along the balloon in w.</summary>
    private List<Vector4> PlaceDrops(float resolution)
    {
        List<Vector4> drops = [];
        final_distance = 0;
        for (var i = 1; i < simplifiedPoints.Count; i++)
        {
            var a = simplifiedPoints[i - 1];
            var b = simplifiedPoints[i];
            // The drops overlap: the next drop follows after a fifth of the smaller radius, but never closer than the resolution. The
            // radius in z can be negative where the spline overshoots.
            var step = MathF.Max(0.2f * MathF.Min(MathF.Abs(a.z), MathF.Abs(b.z)), resolution);
            var count = Math.Max(1, Mathf.CeilToInt(Vector2.Distance(a, b) / step));
            // The end of a stretch is the start of the next stretch, so only the last stretch adds its end.
            var isLast = i == simplifiedPoints.Count - 1;
            var added = isLast ? count + 1 : count;
            for (var j = 0; j < added; j++)
            {
                var drop = Vector4.Lerp(a, b, (float)j / count);
                // ToWorld takes only the centre of a drop, and leaves out its radius.
                if (drops.Count > 0) final_distance += Vector3.Distance(ToWorld(drops[^1]), ToWorld(drop));
                drops.Add(drop with { w = final_distance });
            }
        }
        return drops;
    }

    /// <summary>In the vertices, z is not a depth. The shader reads z as the share of the way through the balloon.</summary>
    private Mesh DropMesh(List<Vector4> drops)
    {
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        var vertices = new List<Vector3>();
        var uv = new List<Vector2>();
        var colors = new List<Color>();
        var triangles = new List<int>();
        foreach (var drop in drops)
        {
            var i = vertices.Count;
            var along = final_distance > float.Epsilon ? drop.w / final_distance : 0;
            // The shader uses the random colour to move each drop in a different way.
            var chance = new Color(Rng.Value, Rng.Value, Rng.Value, Rng.Value);
            foreach (var corner in corners)
            {
                vertices.Add(new(drop.x + (corner.x * 2 - 1) * drop.z, drop.y + (corner.y * 2 - 1) * drop.z, along));
                uv.Add(corner);
                colors.Add(chance);
            }
            triangles.AddQuad(i, i + 1, i + 2, i + 3);
        }
        return new("water_drops") { Vertices = [.. vertices], Uv = [.. uv], Colors = [.. colors], Triangles = [.. triangles] };
    }
}
