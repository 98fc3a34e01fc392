/*
 * Covers SimpleGraph, its clustering and the GraphMesh that counts how often triangles share an
 * edge. The constructor links a, b and c into a chain in both directions. The test framework
 * creates a new instance for each test, so a test may invalidate nodes or remove links without
 * disturbing the others.
 */
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class GraphTests
{
    private readonly SimpleGraph<string> chain = new();
    private readonly SimpleGraph<string>.Node a, b, c;

    public GraphTests()
    {
        a = chain.Add("a");
        b = chain.Add("b");
        c = chain.Add("c");
        a.AddLink(b, bidirectional: true);
        b.AddLink(c, bidirectional: true);
    }

    /// <summary>
    /// Nodes that are alike merge into one cluster without links. Otherwise each stays alone, and
    /// successive decides only the order of the clusters. Links are sorted before the comparison,
    /// so their order is not tested.
    /// </summary>
    [Theory]
    [InlineData(true, true, "abc:")]
    [InlineData(false, true, "a:b b:ac c:b")]
    [InlineData(false, false, "a:b c:b b:ac")]
    public void A_chain_is_grouped_from_its_end(bool alike, bool successive, string expected)
    {
        var clusters = chain.ClusterizeData((_, _) => alike, successive);
        Assert.Equal(expected,
            string.Join(' ', clusters.Nodes.Select(node => $"{Text(node)}:{string.Concat(node.Links.Select(Text).Order())}")));

        static string Text(SimpleGraph<List<SimpleGraph<string>.Node>>.Node cluster) =>
            string.Concat(cluster.Data.Select(node => node.Data));
    }

    [Fact]
    public void Dropped_nodes_vanish_at_once_and_are_forgotten_later()
    {
        b.Valid = false;
        Assert.Equal((2, 0, null, null), (chain.NodesCount, a.LinksCount, chain.Find("b"), a.FindLink("b")));
        // Assigning a cluster makes the node valid again, and its links return with it, because
        // they were only hidden.
        b.Cluster = 3;
        Assert.Equal((3, 1), (chain.NodesCount, a.LinksCount));
        b.Valid = false;
        chain.Cleanup();
        // After Cleanup the node is really gone, so the same assignment no longer brings it back.
        b.Cluster = 3;
        Assert.Equal((2, 0), (chain.NodesCount, a.LinksCount));
    }

    [Fact]
    public void Links_are_asked_in_many_ways()
    {
        Assert.True(a.LinkedTo(b) && !a.LinkedTo(c) && !a.LinkedTo(a) && a.LinkedTo(a, self_linked: true));
        // An empty set gives false, unlike All in LINQ, which is true for an empty sequence.
        Assert.True(b.LinkedToAll([a, c]) && !b.LinkedToAll([]) && !a.LinkedToAll([b, c]) && a.LinkedToAny([b, c]));
        Assert.Equal((c, a), (b.Other(a), b.Other(new HashSet<SimpleGraph<string>.Node> { c })));
        a.RemoveLink(b, bidirectional: true);
        Assert.Equal((0, 1), (a.LinksCount, b.LinksCount));
    }

    [Fact]
    public void The_outline_of_a_mesh_is_its_edges_of_rank_1()
    {
        // Both triangles use the edge between 1 and 2, so it has rank 2 and the other four have
        // rank 1. A second bound of -1 asks for exactly the first rank.
        int[] triangles = [0, 1, 2, 2, 1, 3];
        Assert.Equal("12", Edges(new GraphMesh(triangles, 3).EdgesOfRank(2, -1)));
        var outline = GraphMesh.CreateEdgesOfRank(triangles, 1, -1);
        Assert.Equal("01 20 13 32", Edges(outline.EdgesOfRank(0, 9)));
        Assert.Equal([0, 1, 2, 3], outline.vertices.Select(vertex => vertex.id));
        // The edges 4-5 and 5-4 count as the same one, which gives rank 2.
        Assert.Equal("45", Edges(new GraphMesh([4, 4, 5], 3).EdgesOfRank(2, -1)));
        Assert.Equal(2, new GraphMesh([7, 7, 8], 1).vertices.Count);
        // Four indices can't be divided into groups of three.
        Assert.Throws<ArgumentException>(() => new GraphMesh([1, 2, 3, 4], 3));

        static string Edges(IEnumerable<GraphMesh.Edge> edges) => string.Join(' ', edges.Select(edge => $"{edge.v0.id}{edge.v1.id}"));
    }
}
