namespace Kelvo.ToolKit.Core;

/// <summary>Nodes with links between them. Clusterize groups linked nodes and returns a second graph, whose nodes are the groups.</summary>
public sealed partial class SimpleGraph<T>
{
    private readonly List<Node> nodes = [];

    public IEnumerable<Node> Nodes => nodes.Where(node => node.Valid);

    public int NodesCount => Nodes.Count();

    public Node Add(T data)
    {
        var node = new Node(data);
        nodes.Add(node);
        return node;
    }

    public Node? Find(T data) => Nodes.FirstOrDefault(node => node.Holds(data));

    /// <summary>Forgets the nodes that were marked invalid.</summary>
    public void Cleanup()
    {
        nodes.RemoveAll(node => !node.Valid);
        nodes.ForEach(node => node.Cleanup());
        nodes.TrimExcess();
    }

    /// <summary>
    /// Finds the node with the fewest links within its cluster, such as the end of a chain. If several nodes have equally few links, a node
    /// without links to other clusters is preferred, unless <paramref name="cluster_only"/> is true.
    /// </summary>
    public static Node? StartingNode(IEnumerable<Node> nodes, bool cluster_only = false)
    {
        var valid = nodes.Where(node => node.Valid).ToList();
        if (valid.Count == 0) return null;
        var fewest = valid.Min(node => node.ClusterLinksCount);
        var atEdge = valid.FindAll(node => node.ClusterLinksCount == fewest);
        if (cluster_only) return atEdge[0];
        return atEdge.Find(node => node.LinksCount == node.ClusterLinksCount) ?? atEdge[0];
    }

    public SimpleGraph<List<Node>> ClusterizeData(Func<T, T, bool> same_as, bool successive = true) =>
        Clusterize((a, b, _) => same_as(a.Data, b.Data), successive);

    public SimpleGraph<List<Node>> ClusterizeData(Func<T, T, List<List<Node>>, bool> same_as, bool successive = true) =>
        Clusterize((a, b, clusters) => same_as(a.Data, b.Data, clusters), successive);

    /// <summary>
    /// Groups linked nodes for which same_as is true. With <paramref name="successive"/>, a new cluster starts beside the clusters that
    /// exist already, as long as nodes are left there. Otherwise the new cluster starts at the edge of all nodes that are left. Node i of
    /// the result holds the nodes with the cluster number i + 1.
    /// </summary>
    public SimpleGraph<List<Node>> Clusterize(Func<Node, Node, List<List<Node>>, bool> same_as, bool successive = true)
    {
        var clusters = new List<List<Node>>();
        var unassigned = Nodes.ToList();
        List<Node> besideClusters = [];
        unassigned.ForEach(node => node.Cluster = Node.NoCluster);
        var start = StartingNode(unassigned);
        while (start != null)
        {
            var refused = Grow(start, clusters, same_as);
            unassigned.RemoveAll(node => !IsUnassigned(node));
            if (successive) besideClusters = [.. besideClusters.Union(refused).Where(IsUnassigned)];
            // A cluster grows away from its start. The next cluster continues with the neighbour that was refused last, so clusters follow
            // each other along a chain of nodes.
            var neighbour = successive ? refused.LastOrDefault(IsUnassigned) : null;
            start = neighbour ?? StartingNode(besideClusters) ?? StartingNode(unassigned);
        }
        return LinkClusters(clusters);

        static bool IsUnassigned(Node node) => node.Cluster == Node.NoCluster;
    }

    /// <summary>
    /// Makes the next cluster, which grows from the start node to its neighbours. Returns the neighbours that same_as refused. Some of them
    /// may still have joined the cluster later, as neighbours of another member.
    /// </summary>
    private static List<Node> Grow(Node start, List<List<Node>> clusters, Func<Node, Node, List<List<Node>>, bool> same_as)
    {
        var cluster = new List<Node>();
        var refused = new List<Node>();
        clusters.Add(cluster);
        // This call lets same_as know that a new cluster begins. The answer does not matter.
        _ = same_as(start, start, clusters);
        Join(start);
        for (var i = 0; i < cluster.Count; i++)
            foreach (var node in cluster[i].Links.Where(node => node.Cluster == Node.NoCluster))
                if (same_as(cluster[i], node, clusters)) Join(node);
                else refused.Add(node);
        return refused;

        void Join(Node node)
        {
            node.Cluster = clusters.Count;
            cluster.Add(node);
        }
    }

    private static SimpleGraph<List<Node>> LinkClusters(List<List<Node>> clusters)
    {
        var graph = new SimpleGraph<List<Node>>();
        var clusterNodes = clusters.ConvertAll(graph.Add);
        // AddLink ignores a link from a cluster to itself.
        foreach (var node in clusterNodes)
            foreach (var neighbour in node.Data.SelectMany(member => member.Links))
                node.AddLink(clusterNodes[neighbour.Cluster - 1], bidirectional: true);
        return graph;
    }
}
