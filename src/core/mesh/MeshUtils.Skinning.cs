using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>How many bones may move one vertex.</summary>
public enum BoneLimit { OneBone = 1, TwoBones = 2, FourBones = 4 }

// Where the bones put the vertices of a skinned mesh.
public static partial class MeshUtils
{
    /// <summary>The limit for renderers that have none of their own.</summary>
    public const BoneLimit GlobalBoneLimit = BoneLimit.FourBones;

    public static int GetMaxBoneCount(BoneLimit bone_weights) => Enum.IsDefined(bone_weights) ? (int)bone_weights : 0;

    public static int GetMaxBoneCount(SkinQuality skin_quality) =>
        skin_quality is SkinQuality.OneBone or SkinQuality.TwoBones or SkinQuality.FourBones
            ? (int)skin_quality
            : GetMaxBoneCount(GlobalBoneLimit);

    public static int GetMaxBoneCount(SkinnedMeshRenderer? skin) => GetMaxBoneCount(skin ? skin.Quality : SkinQuality.Automatic);

    /// <summary>
    /// Gives the position of each vertex after the bones have moved it. The matrix turns world positions into the space of the result. The
    /// bones are read once, when the first vertex is asked for. A negative <paramref name="max_bones"/> means the renderer's own limit. A
    /// vertex that no bone moves counts as if its position in the mesh were a world position, for old scenes.
    /// </summary>
    public static IEnumerable<Vector3> IterSkinnedVertices(SkinnedMeshRenderer skin, Matrix4 matrix, int max_bones = -1)
    {
        if (skin.SharedMesh is not { Alive: true } mesh) yield break;
        var vertices = mesh.Vertices;
        var weights = mesh.BoneWeights;
        if (weights.Length == 0 || mesh.BindPoses.Length == 0 || skin.Bones.Length == 0)
        {
            // Without bones, the renderer draws the mesh where its object is.
            var toTarget = matrix * skin.Transform.LocalToWorld;
            foreach (var vertex in vertices) yield return toTarget.MultiplyPoint3x4(vertex);
            yield break;
        }
        var moves = BoneMatrices(skin, mesh, matrix);
        var limit = max_bones < 0 ? GetMaxBoneCount(skin) : max_bones;
        var slots = Math.Min(limit, Slots);
        for (var i = 0; i < vertices.Length; i++)
        {
            var weight = i < weights.Length ? weights[i] : default;
            yield return Skinned(vertices[i], weight, moves, slots) ?? matrix.MultiplyPoint3x4(vertices[i]);
        }
    }

    /// <summary>Returns null when there is no renderer or no mesh.</summary>
    public static Vector3[]? SkinnedVertices(SkinnedMeshRenderer? skin, Matrix4 matrix, int max_bones = -1) =>
        skin && skin.SharedMesh ? [.. IterSkinnedVertices(skin, matrix, max_bones)] : null;

    /// <summary>Returns world positions when <paramref name="toWorld"/> is set, else positions in the renderer's local space.</summary>
    public static Vector3[]? SkinnedVertices(SkinnedMeshRenderer? skin, bool toWorld, int max_bones = -1)
    {
        if (!skin) return null;
        var matrix = toWorld ? Matrix4.Identity : skin.Transform.WorldToLocal;
        return SkinnedVertices(skin, matrix, max_bones);
    }

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(SkinnedMeshRenderer skin, Matrix4 matrix)
    {
        // LocalBounds lies in the space of the root bone, but the box of the mesh lies in the space of the renderer.
        var home = skin.LocalBounds != null && skin.RootBone ? skin.RootBone : skin.Transform;
        var box = skin.LocalBounds ?? skin.SharedMesh?.Bounds ?? default;
        return IterTransformedBBoxCorners(box, matrix * home.LocalToWorld);
    }

    public static void UpdateBounds(SkinnedMeshRenderer skin, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts,
        int max_bones = -1) =>
        Grow(ref bounds, ref count, use_verts ? IterSkinnedVertices(skin, matrix, max_bones) : IterTransformedBBoxCorners(skin, matrix));

    private static Matrix4[] BoneMatrices(SkinnedMeshRenderer skin, Mesh mesh, Matrix4 matrix)
    {
        var bones = skin.Bones;
        var poses = mesh.BindPoses;
        var moves = new Matrix4[Math.Min(bones.Length, poses.Length)];
        for (var i = 0; i < moves.Length; i++)
        {
            var bone = bones[i] is { Alive: true } living ? living : skin.Transform;
            moves[i] = matrix * bone.LocalToWorld * poses[i];
        }
        return moves;
    }

    private static Vector3? Skinned(Vector3 vertex, BoneWeight weights, Matrix4[] moves, int slots)
    {
        var sum = Vector3.Zero;
        var total = 0f;
        for (var slot = 0; slot < slots; slot++)
        {
            Get(weights, slot, out var bone, out var weight);
            if (weight <= 0 || bone < 0 || bone >= moves.Length) continue;
            sum += moves[bone].MultiplyPoint3x4(vertex) * weight;
            total += weight;
        }
        return total > 0 ? sum / total : null;
    }
}
