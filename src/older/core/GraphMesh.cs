namespace Kelvo.ToolKit.Core;

/// <summary>
/// The vertices, edges and triangles that a list of vertex indices describes. The rank of an edge is the number of triangles that use the
/// edge, so the outline of a mesh consists of all edges of rank 1. A shared edge runs in the direction of the triangle that was added
/// first.
/// </summary>
public sealed class GraphMesh
{
    private const int Triangles = 3;
    private const int Segments = 2;

    private readonly OrderedDictionary<int, Vertex> vertsMap = [];

    // The dictionary is used as a set that keeps its order, so the values mean nothing. Vertex.GetEdge never makes the same edge twice, so
    // it is enough to compare references.
    private readonly OrderedDictionary<Edge, bool> edgeSet = new(ReferenceEqualityComparer.Instance);
    private readonly List<Triangle> triangleList = [];

    /// <summary>In mode 3 the indices form triangles, in mode 2 segments, and in any other mode single vertices.</summary>
    public GraphMesh(IList<int> indices, int mode)
    {
        var isGrouped = mode is Triangles or Segments;
        if (isGrouped && indices.Count % mode != 0)
            throw new ArgumentException($"{indices.Count} indices are no whole number of groups of {mode}.", nameof(indices));
        var corners = indices.Select(TryAddVertex).ToArray();
        if (mode == Triangles)
            foreach (var v in corners.Chunk(Triangles)) Add(new Triangle(v[0], v[1], v[2]));
        if (mode == Segments)
            foreach (var v in corners.Chunk(Segments)) edgeSet.TryAdd(v[0].GetEdge(v[1]), true);
    }

    public IReadOnlyCollection<Vertex> vertices => vertsMap.Values;

    /// <summary>Every edge once, in the order in which they were added.</summary>
    public IReadOnlyCollection<Edge> edges => edgeSet.Keys;

    public IReadOnlyList<Triangle> triangles => triangleList;

    public Vertex TryAddVertex(int i)
    {
        if (vertsMap.TryGetValue(i, out var known)) return known;
        var added = new Vertex(i);
        vertsMap.Add(i, added);
        return added;
    }

    /// <summary>Edges with n_min to n_max triangles; a negative n_max means just n_min.</summary>
    public IEnumerable<Edge> EdgesOfRank(int n_min, int n_max)
    {
        var most = n_max < 0 ? n_min : n_max;
        return edges.Where(edge => edge.triangles.Count >= n_min && edge.triangles.Count <= most);
    }

    /// <summary>Reads the indices as triangles and makes a graph of only those edges that have n_min to n_max triangles.</summary>
    public static GraphMesh CreateEdgesOfRank(IList<int> indices, int n_min, int n_max)
    {
        var found = new GraphMesh(indices, Triangles).EdgesOfRank(n_min, n_max);
        int[] ends = [.. found.SelectMany(edge => new[] { edge.v0.id, edge.v1.id })];
        return new(ends, Segments);
    }

    private void Add(Triangle triangle)
    {
        triangleList.Add(triangle);
        edgeSet.TryAdd(triangle.e0, true);
        edgeSet.TryAdd(triangle.e1, true);
        edgeSet.TryAdd(triangle.e2, true);
    }

    public sealed class Vertex(int id) : IEquatable<Vertex>
    {
        public readonly int id = id;
        public readonly List<Edge> edges = [];

        /// <summary>The edge to the other vertex. When it is missing, a new edge is made, which adds itself to both vertices.</summary>
        public Edge GetEdge(Vertex other) => edges.Find(edge => other.Equals(edge.Other(this))) ?? new Edge(this, other);

        /// <summary>The first edge that is not the given edge. On an outline, where two edges meet, this is the way on.</summary>
        public Edge? OtherEdge(Edge e) => edges.Find(edge => !edge.Equals(e));

        public bool Equals(Vertex? other) => other?.id == id;
        public override bool Equals(object? obj) => Equals(obj as Vertex);
        public override int GetHashCode() => id;
    }

    /// <summary>Edges between the same two vertices are equal, whatever their direction.</summary>
    public sealed class Edge : IEquatable<Edge>
    {
        public readonly Vertex v0, v1;
        public readonly List<Triangle> triangles = [];

        public Edge(Vertex v0, Vertex v1)
        {
            this.v0 = v0;
            this.v1 = v1;
            v0.edges.Add(this);
            v1.edges.Add(this);
        }

        public Vertex? Other(Vertex v)
        {
            if (v.Equals(v0)) return v1;
            return v.Equals(v1) ? v0 : null;
        }

        public bool Equals(Edge? other)
        {
            if (other == null) return false;
            var isSame = v0.Equals(other.v0) && v1.Equals(other.v1);
            var isReversed = v0.Equals(other.v1) && v1.Equals(other.v0);
            return isSame || isReversed;
        }

        public override bool Equals(object? obj) => Equals(obj as Edge);
        public override int GetHashCode() => v0.GetHashCode() ^ v1.GetHashCode();
    }

    /// <summary>Triangles are equal when they have the same vertices in the same order, beginning with the same vertex.</summary>
    public sealed class Triangle : IEquatable<Triangle>
    {
        public readonly Vertex v0, v1, v2;
        public readonly Edge e0, e1, e2;

        public Triangle(Vertex v0, Vertex v1, Vertex v2)
        {
            this.v0 = v0;
            this.v1 = v1;
            this.v2 = v2;
            e0 = Use(v0, v1);
            e1 = Use(v1, v2);
            e2 = Use(v2, v0);
        }

        private Edge Use(Vertex from, Vertex to)
        {
            var edge = from.GetEdge(to);
            edge.triangles.Add(this);
            return edge;
        }

        public bool Equals(Triangle? other) => other != null && v0.Equals(other.v0) && v1.Equals(other.v1) && v2.Equals(other.v2);
        public override bool Equals(object? obj) => Equals(obj as Triangle);
        public override int GetHashCode() => v0.GetHashCode() ^ v1.GetHashCode() ^ v2.GetHashCode();
    }
}
