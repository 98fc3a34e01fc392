namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>
/// Turns triangles into strips, and strips back into triangles. A strip walks from triangle to triangle across shared edges, so each
/// triangle (a, b, c) adds only one vertex reference, and a code for the edges across which the walk goes on. When the walk can go on
/// across both c–a and b–c, it first takes c–a, and b–c waits in a queue.
/// </summary>
public static class TriSpanner
{
    private const int AcrossBC = 1, AcrossCA = 2;

    /// <summary>
    /// Returns an entry for each edge of each triangle. Entry 3t + k belongs to the edge of triangle t that lies opposite vertex k. It
    /// holds the number of the entry that the neighbouring triangle has for the same edge, or −1 when there is no neighbour.
    /// </summary>
    public static int[] BuildAdjacency(int[] tris)
    {
        var neighbours = new int[tris.Length];
        Dictionary<(int, int), int> edges = [];
        for (var edge = 0; edge < tris.Length; edge++)
        {
            var from = tris[Turn(edge, 1)];
            var to = tris[Turn(edge, 2)];
            neighbours[edge] = edges.GetValueOrDefault((to, from), -1);
            if (!edges.TryAdd((from, to), edge)) throw new ArgumentException("Mesh is non-manifold!");
            if (neighbours[edge] >= 0) neighbours[neighbours[edge]] = edge;
        }
        return neighbours;
    }

    /// <summary>
    /// Returns the edge at which the next strip starts, or −1 when all triangles are done. The search skips triangles that are done, and
    /// stops at the first edge without a neighbour. If there is no such edge, any triangle will do, and the search returns the first edge
    /// of the last triangle that it has seen.
    /// </summary>
    public static int FindStartEdge(int[] adjs, bool[] done)
    {
        var startOfLastTriangle = -1;
        for (var edge = 0; edge < adjs.Length; edge++)
        {
            if (done[edge / 3]) continue;
            if (adjs[edge] < 0) return edge;
            startOfLastTriangle = edge - edge % 3;
        }
        return startOfLastTriangle;
    }

    /// <summary>Calls back with the vertex references and the codes of each strip.</summary>
    public static void Deconstruct(int[] tris, Action<List<int>, List<int>> callback)
    {
        var neighbours = BuildAdjacency(tris);
        var done = new bool[tris.Length / 3];
        for (var edge = FindStartEdge(neighbours, done); edge >= 0; edge = FindStartEdge(neighbours, done))
        {
            var (references, codes) = Walk(tris, neighbours, done, edge);
            callback(references, codes);
        }
    }

    /// <summary>Turns strips back into triangles, and returns three vertex references for each triangle.</summary>
    /// <param name="vq">The vertex references of the strips.</param>
    /// <param name="hq">The codes of the strips, one for each triangle.</param>
    /// <param name="count">The number of triangles.</param>
    public static int[] Reconstruct(int[] vq, int[] hq, int count)
    {
        if (hq.Length < count) throw new InvalidDataException("the triangle codes run out");
        var indices = new int[3 * count];
        var branches = new Queue<int>();
        var used = 0;
        var inStrip = false;
        var a = 0;
        var b = 0;
        for (var at = 0; at < indices.Length; at += 3)
        {
            if (!inStrip)
            {
                a = Next();
                b = Next();
                inStrip = true;
            }
            var c = Next();
            var code = hq[at / 3];
            indices[at] = a;
            indices[at + 1] = b;
            indices[at + 2] = c;
            if (code == (AcrossBC | AcrossCA)) branches.Enqueue(at);
            // The next triangle begins with the edge that it shares with this triangle, in the opposite direction: a–c or c–b.
            if ((code & AcrossCA) != 0) b = c;
            else if (code == AcrossBC) a = c;
            else if (branches.TryDequeue(out var branch))
            {
                a = indices[branch + 2];
                b = indices[branch + 1];
            }
            else inStrip = false;
        }
        return indices;

        int Next()
        {
            if (used == vq.Length) throw new InvalidDataException("the vertex references run out");
            used++;
            return vq[used - 1];
        }
    }

    private static (List<int> references, List<int> codes) Walk(int[] tris, int[] neighbours, bool[] done, int edge)
    {
        List<int> references = [tris[Turn(edge, 1)], tris[Turn(edge, 2)]], codes = [];
        var branches = new Queue<(int edge, int codeIndex)>();
        while (true)
        {
            if (IsOpen(edge))
            {
                // The walk has come across the edge a–b, and tris[edge] is the vertex c on the other side. The next two entries of the
                // triangle lie opposite a and b, so they belong to the edges b–c and c–a.
                references.Add(tris[edge]);
                done[edge / 3] = true;
                var bc = neighbours[Turn(edge, 1)];
                var ca = neighbours[Turn(edge, 2)];
                var code = 0;
                if (IsOpen(bc)) code |= AcrossBC;
                if (IsOpen(ca)) code |= AcrossCA;
                if (code == (AcrossBC | AcrossCA)) branches.Enqueue((bc, codes.Count));
                codes.Add(code);
                // When neither edge leads on, the next turn of the loop goes on from a waiting edge.
                edge = IsOpen(ca) ? ca : bc;
                continue;
            }
            if (!branches.TryDequeue(out var branch)) return (references, codes);
            edge = branch.edge;
            // The walk may have reached the triangle behind this edge on another way. Then the code must not lead there any more.
            if (!IsOpen(edge)) codes[branch.codeIndex] &= ~AcrossBC;
        }

        bool IsOpen(int entry) => entry >= 0 && !done[entry / 3];
    }

    private static int Turn(int entry, int steps) => entry - entry % 3 + (entry + steps) % 3;
}
