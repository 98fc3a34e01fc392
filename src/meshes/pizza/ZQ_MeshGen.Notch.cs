using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

public sealed partial class ZQ_MeshGen
{
    /// <summary>The leftmost, topmost, rightmost and lowest point of the most recent notch.</summary>
    public Vector2[] URLDV2 = new Vector2[4];

    /// <summary>The vertex numbers of the four points in <see cref="URLDV2"/>.</summary>
    public int[] URDLInt = new int[4];

    /// <summary>The same vertex numbers as a list.</summary>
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

    /// <summary>Builds the whole picture with a convex hole.</summary>
    public Mesh MeshWithNotch(Vector2 size, Vector2[] Notch)
    {
        if (Notch.Length < 3) return BasicMesh(size);
        sortPoints(ref Notch);
        Vector2[] points = [.. BasicUV(), .. Notch];
        // The corners of the picture have the numbers 0 to 3, clockwise from the lower left. The points of the notch follow.
        var hole = Enumerable.Range(4, Notch.Length).ToArray();
        var leftmost = hole.MinBy(i => points[i].x);
        var topmost = hole.MaxBy(i => points[i].y);
        var rightmost = hole.MaxBy(i => points[i].x);
        var lowest = hole.MinBy(i => points[i].y);
        URDLInt = [leftmost, topmost, rightmost, lowest];
        URLDV2 = Array.ConvertAll(URDLInt, i => points[i]);
        Corners = [.. URDLInt];

        List<int> indices = [];
        // Each side of the picture, beginning with the left side, makes a triangle with the outermost point of the notch on that side.
        for (var side = 0; side < 4; side++) indices.AddRange([side, (side + 1) % 4, URDLInt[side]]);

        foreach (var i in hole)
        {
            var next = i == hole[^1] ? hole[0] : i + 1;
            indices.AddRange([CornerIndex(i), next, i]);
        }
        return Build(Array.ConvertAll(points, point => VertFromUV(size, point)), points, [.. indices]);
    }

    /// <summary>
    /// Returns the corner of the picture that faces the edge from this vertex of the notch to the next vertex. Corners are counted
    /// clockwise from the lower left.
    /// </summary>
    public int CornerIndex(int index)
    {
        var leftmost = URDLInt[0];
        var topmost = URDLInt[1];
        var rightmost = URDLInt[2];
        var lowest = URDLInt[3];
        if (IsOnWay(leftmost, topmost)) return 1;
        if (IsOnWay(topmost, rightmost)) return 2;
        if (IsOnWay(rightmost, lowest)) return 3;
        return 0;

        // The vertices of the notch form a ring, and each vertex stands for the edge that begins there. For example, if their numbers are 4
        // to 9, the vertices 8, 9 and 4 lie on the way from 8 to 5, but 5 does not.
        bool IsOnWay(int from, int to) => from <= to ? index >= from && index < to : index >= from || index < to;
    }
}
