using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

public sealed partial class ZQ_MeshGen
{
    /// <summary>The leftmost, topmost, rightmost and lowest point of the last notch.</summary>
    public Vector2[] URLDV2 = new Vector2[4];

    /// <summary>The vertex numbers of those four points, in the same order.</summary>
    public int[] URDLInt = new int[4];
    public List<int> Corners = [];

    public static Vector2 SortCenter { get; set; }

    /// <summary>The angle in degrees around <see cref="SortCenter"/>, clockwise from the left.</summary>
    public static float anglePoint(Vector2 p)
    {
        var angle = Vector2.Angle(p - SortCenter, Vector2.Left);
        return p.y < SortCenter.y ? 360 - angle : angle;
    }

    public static void sortPoints(ref Vector2[] P)
    {
        SortCenter = P.Aggregate(Vector2.Zero, (sum, point) => sum + point) / P.Length;
        P = [.. P.OrderBy(anglePoint)];
    }

    /// <summary>The whole picture with a convex hole.</summary>
    public Mesh MeshWithNotch(Vector2 size, Vector2[] Notch)
    {
        if (Notch.Length < 3) return BasicMesh(size);
        sortPoints(ref Notch);
        Vector2[] points = [.. BasicUV(), .. Notch];
        var hole = Enumerable.Range(4, Notch.Length).ToArray();
        var leftmost = hole.MinBy(i => points[i].x);
        var topmost = hole.MaxBy(i => points[i].y);
        var rightmost = hole.MaxBy(i => points[i].x);
        var lowest = hole.MinBy(i => points[i].y);
        URDLInt = [leftmost, topmost, rightmost, lowest];
        URLDV2 = Array.ConvertAll(URDLInt, i => points[i]);
        Corners = [.. URDLInt];

        List<int> indices = [];
        // Each side of the picture, from the left one on, makes a triangle with the point of the notch that is nearest to it.
        for (var side = 0; side < 4; side++) indices.AddRange([side, (side + 1) % 4, URDLInt[side]]);
        foreach (var i in hole)
        {
            var isLast = i == hole[^1];
            var next = isLast ? hole[0] : i + 1;
            // When the leftmost point lies a little below the centre, it comes last, and the edge after it faces the upper left corner.
            var corner = isLast && i == leftmost ? 1 : CornerIndex(i);
            indices.AddRange([corner, next, i]);
        }
        return Build(Array.ConvertAll(points, point => VertFromUV(size, point)), points, [.. indices]);
    }

    /// <summary>
    /// The picture's corner, clockwise from the lower left, that faces the notch's edge from this vertex to the next.
    /// </summary>
    public int CornerIndex(int index)
    {
        for (var corner = 1; corner < URDLInt.Length; corner++)
            if (index < URDLInt[corner]) return corner;
        return 0;
    }
}
