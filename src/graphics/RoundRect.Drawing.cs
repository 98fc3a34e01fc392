using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

// This file makes the mesh: a quad on which the shader paints the whole figure.
public sealed partial class RoundRect
{
    private const string InstanceName = "RoundRect (Instance)";

    /// <summary>All materials and meshes that this class makes have exactly these flags, and are recognised by them.</summary>
    public const ObjectFlags hideFlags = ObjectFlags.HideAndDontSave;
    private static readonly int[] triangles = [0, 1, 2, 2, 3, 0];

    /// <summary>Whether a material or mesh was made by this class.</summary>
    public static bool Dependent([NotNullWhen(true)] EngineObject? obj) => obj && obj.Flags == hideFlags;

    /// <summary>Makes the quad, or changes it when there is a mesh already.</summary>
    public static void PopulateMesh([NotNull] ref Mesh? mesh, Vector2 pivot, Vector2 size, Vector2 expand_size, Rect total_rect,
        Color32 color)
    {
        if (!mesh) mesh = new Mesh(InstanceName);
        mesh.Flags = hideFlags;
        PopulateMesh(mesh, pivot, size, expand_size, total_rect, color);
    }

    /// <param name="mesh">The mesh that becomes the quad.</param>
    /// <param name="pivot">The point of the quad that lies at the object's position.</param>
    /// <param name="size">The size of the rectangle.</param>
    /// <param name="expand_size">The size with room for displaced points, or zero when it is not known yet.</param>
    /// <param name="total_rect">The area that the figure covers together with its shadow.</param>
    /// <param name="color">The colour of the figure. The shadow keeps its own colour.</param>
    public static void PopulateMesh(Mesh mesh, Vector2 pivot, Vector2 size, Vector2 expand_size, Rect total_rect, Color32 color)
    {
        mesh.Clear();
        if (size.x == 0 || size.y == 0) return;

        var quad = expand_size.Magnitude > float.Epsilon ? expand_size : size;
        var low = Vector2.Scale(Vector2.Zero - pivot, quad);
        var high = Vector2.Scale(Vector2.One - pivot, quad);
        var u = quad.x / size.x / 2;
        var v = quad.y / size.y / 2;
        // No triangle uses the last two vertices. They make the bounds of the mesh large enough for the shadow.
        mesh.SetVertices((ReadOnlySpan<Vector3>)[low, new(low.x, high.y), high, new(high.x, low.y), total_rect.Min, total_rect.Max]);
        // The shader multiplies the texture coordinates by the size to get the offset from the centre.
        mesh.SetUv(0, (ReadOnlySpan<Vector2>)[new(-u, -v), new(-u, v), new(u, v), new(u, -v), default, default]);
        mesh.SetColors((ReadOnlySpan<Color32>)[color, color, color, color, color, color]);
        mesh.SetTriangles(triangles);
    }

    /// <summary>
    /// Stores the size of the figure, and the area that the figure covers together with its shadow. The given size already has room for
    /// displaced points. Returns true when one of the stored values has changed. With <paramref name="external_shadow"/> another object
    /// draws the shadow, so this material gets none.
    /// </summary>
    public static bool UpdateRect(Vector2 center, Vector2 size, Material mat, Color color, ref Vector2 expand_size, ref Rect total_rect,
        bool external_shadow)
    {
        var shadow = external_shadow ? default : mat.GetColor(idShadowColor);
        shadow.a *= color.a;
        // The shadow does not fade further with each frame, because UpdateMaterial sets the full colour again before each call.
        mat.SetColor(idShadowColor, shadow);

        var area = AreaOf(center, size, mat);
        if (expand_size == size && total_rect == area) return false;
        expand_size = size;
        total_rect = area;
        return true;
    }

    /// <summary>Returns the area that a figure covers together with the shadow in its material.</summary>
    internal static Rect AreaOf(Vector2 center, Vector2 size, Material mat)
    {
        var area = Around(center, size);
        if (mat.GetColor(idShadowColor).a <= 0) return area;
        var shape = mat.GetVector(idShadowXYSB);
        var offset = new Vector2(shape.x, shape.y);
        var growth = 1 + shape.z;
        return area.Encapsulate(Around(center + offset, size * growth));
    }

    /// <summary>Returns the box around all children of a rectangle, except for its shadow, in the rectangle's own space.</summary>
    internal static Bounds? MeasureChildren(Transform tfm, Transform? shadow)
    {
        var box = default(Bounds);
        var count = 0;
        for (var i = 0; i < tfm.ChildCount; i++)
        {
            var child = tfm.GetChild(i);
            if (child != shadow) ObjectUtils.UpdateBounds(child, tfm.WorldToLocal, ref box, ref count);
        }
        return count > 0 ? box : null;
    }

    private static Rect Around(Vector2 center, Vector2 size) => new(center - size / 2, size);

    /// <summary>Gives the shadow's object the position, rotation and scale of the rectangle. The shadow keeps its own depth.</summary>
    public static void UpdateShadowMatrix(Transform tfm, Transform stfm)
    {
        // While a parent is scaled to 0, such as a panel that is about to appear, all of its children have the same world depth. The
        // local depth does not get lost.
        var depth = stfm.LocalPosition.z;
        stfm.Position = tfm.Position;
        stfm.LocalPosition = stfm.LocalPosition with { z = depth };
        stfm.Rotation = tfm.Rotation;
        stfm.LocalScale = Vector3.One;

        // While the shadow has a scale of 1, this matrix holds the scale that the shadow needs.
        var toShadow = stfm.WorldToLocal * tfm.LocalToWorld;
        stfm.LocalScale = new(toShadow.m00, toShadow.m11, toShadow.m22);
    }
}
