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
    /// Finds the node with the fewest links to nodes of its own cluster, such as the end of a chain. Nodes that are in no cluster yet count
    /// as one cluster. If several nodes have equally few links, a node without links to other clusters is preferred, unless
    /// <paramref name="cluster_only"/> is true.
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
    /// Groups linked nodes for which same_as is true. Node i of the result holds the nodes with the cluster number i + 1. With
    /// <paramref name="successive"/>, a new cluster starts at a neighbour of the earlier clusters, if one of their neighbours has no
    /// cluster yet.
    /// </summary>
    public SimpleGraph<List<Node>> Clusterize(Func<Node, Node, List<List<Node>>, bool> same_as, bool successive = true)
    {
        foreach (var node in Nodes) node.Cluster = Node.NoCluster;
        var clusters = new List<List<Node>>();
        var besideClusters = new List<Node>();
        var start = StartingNode(Nodes);
        while (start != null)
        {
            var neighbours = Grow(start, clusters, same_as);
            start = successive ? NextTo(neighbours) : null;
            start ??= StartingNode(Nodes.Where(HasNoCluster));
        }
        return LinkClusters(clusters);

        // A neighbour of the newest cluster comes first, so that the clusters follow each other along a chain of nodes.
        Node? NextTo(List<Node> neighbours)
        {
            besideClusters.AddRange(neighbours);
            return neighbours.LastOrDefault() ?? StartingNode(besideClusters.Where(HasNoCluster));
        }
    }

    /// <summary>
    /// Makes the next cluster, which grows from the start node to its neighbours. Returns the neighbours of the cluster that have no
    /// cluster yet, because same_as refused them.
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
            foreach (var node in cluster[i].Links.Where(HasNoCluster))
                if (same_as(cluster[i], node, clusters)) Join(node);
                else refused.Add(node);
        // A refused node may have joined later, as the neighbour of another member.
        return refused.FindAll(HasNoCluster);

        void Join(Node node)
        {
            node.Cluster = clusters.Count;
            cluster.Add(node);
        }
    }

    private static bool HasNoCluster(Node node) => node.Cluster == Node.NoCluster;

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
