using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Makes pipes from centre lines. The pipes become children of a given object, and the lines are in that object's units.</summary>
public static class CentreLinePipes
{
    private const int RowSize = SplinePipe.RowSize, CapSections = 9;

    /// <summary>A tube through cross-sections: x and y are the centre of each, z is its radius.</summary>
    public static JD4_Pipe Tube(Transform parent, string name, IReadOnlyList<Vector3> sections, Material? material)
    {
        var pipe = Child(parent, name).AddComponent<JD4_Pipe>();
        pipe.BakeVertices = false;
        pipe.isLinear = true;
        var skin = pipe.SceneObject.AddComponent<SkinnedMeshRenderer>();
        skin.Bones = [PlaceEnd(pipe, pipe.end0, sections, 0), PlaceEnd(pipe, pipe.end1, sections, sections.Count - 1)];
        var mesh = OwnedAssets.Keep(pipe.SceneObject, "tube", TubeMesh(sections));
        mesh.BindPoses = [.. skin.Bones.Select(bone => Matrix4.TRS(bone!.LocalPosition, bone.LocalRotation, Vector3.One).Inverse)];
        skin.SharedMesh = mesh;
        skin.SharedMaterial = material;
        return pipe;
    }

    /// <summary>Links a round inlet, a balloon along the line and a round outlet, and returns the inlet.</summary>
    public static JD4_Pipe Stroke(Transform parent, IReadOnlyList<Vector2> line, float radius, Material? tubeMaterial)
    {
        // The water flows through the inlet from the tip to the middle, but the sections of a cap lead from the middle to the tip.
        var inletSections = Cap(line[0], line[0] - line[1], radius).Reverse();
        var inlet = Tube(parent, "Inlet", [.. inletSections], tubeMaterial);
        var balloon = Child(parent, "Balloon").AddComponent<JD4_Pipe>();
        var outlet = Tube(parent, "Outlet", [.. Cap(line[^1], line[^1] - line[^2], radius)], tubeMaterial);

        // When the chain is built, the balloon gets two more drops, one at the opening of each tube. These drops lie on the two end points
        // of the line. So the balloon's own first and last drop lie a little inside the line.
        var firstDrop = Vector2.Lerp(line[0], line[1], 0.25f);
        var lastDrop = Vector2.Lerp(line[^1], line[^2], 0.25f);
        Vector2[] ownDrops = [firstDrop, .. line.Skip(1).SkipLast(1), lastDrop];
        balloon.isBallon = true;
        balloon.isLinear = true;
        balloon.drops_data = [.. ownDrops.Select(p => new Vector3(p.x, p.y, radius))];
        inlet.Connect(1, balloon, 0);
        balloon.Connect(1, outlet, 0);
        return inlet;
    }

    internal static SceneObject Child(Transform parent, string name)
    {
        var child = new SceneObject(name) { Layer = parent.SceneObject.Layer };
        child.Transform.SetParent(parent, keepWorld: false);
        return child;
    }

    /// <summary>The sections of half a disc, from its middle to its tip.</summary>
    private static IEnumerable<Vector3> Cap(Vector2 centre, Vector2 outward, float radius) =>
        from i in Enumerable.Range(0, CapSections)
        let angle = i * MathF.PI / 2 / (CapSections - 1)
        let at = centre + outward.Normalized * (radius * MathF.Sin(angle))
        // At the tip, rounding can make the cosine slightly negative.
        select new Vector3(at.x, at.y, radius * MathF.Abs(MathF.Cos(angle)));

    private static Vector2 Heading(IReadOnlyList<Vector3> sections, int i) =>
        ((Vector2)(sections[Math.Min(i + 1, sections.Count - 1)] - sections[Math.Max(i - 1, 0)])).Normalized;

    private static Transform PlaceEnd(JD4_Pipe pipe, PipeEnd end, IReadOnlyList<Vector3> sections, int i)
    {
        end.tfm = Child(pipe.Transform, $"End{end.id}").Transform;
        end.dropSize = 2 * sections[i].z;
        end.tfm.LocalPosition = sections[i] with { z = 0 };
        end.tfm.LocalRotation = Quaternion.LookRotation(Vector3.Forward, Heading(sections, i));
        return end.tfm;
    }

    private static Mesh TubeMesh(IReadOnlyList<Vector3> sections)
    {
        var count = sections.Count * RowSize;
        var vertices = new Vector3[count];
        var normals = new Vector3[count];
        var uv = new Vector2[count];
        var weights = new BoneWeight[count];
        List<int> triangles = [];
        for (var i = 0; i < count; i++)
        {
            var (row, place) = Math.DivRem(i, RowSize);
            var across = place / (RowSize - 1f);
            var along = row / (sections.Count - 1f);
            var heading = Heading(sections, row);
            // The shader swells the tube along its normals. The normals are 0 on the centre line, so the centre line stays in place.
            normals[i] = new Vector3(heading.y, -heading.x) * (across * 2 - 1);
            vertices[i] = sections[row] with { z = 0 } + normals[i] * sections[row].z;
            uv[i] = new(across, along);
            weights[i] = new(0, 1 - along, 1, along);
            if (row > 0 && place > 0) triangles.AddQuad(i - RowSize - 1, i - 1, i, i - RowSize);
        }
        return new("tube") { Vertices = vertices, Normals = normals, Uv = uv, BoneWeights = weights, Triangles = [.. triangles] };
    }
}
