namespace Kelvo.ToolKit.Core;

/// <summary>Values linked one way or both; linked nodes can be grouped into a second graph of clusters.</summary>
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
    /// The most peripheral node, which is the first one without links, else the one with the fewest. A node that has fewer still within its
    /// own cluster goes before that one. With the flag, only links within the own cluster count.
    /// </summary>
    public static Node? StartingNode(IEnumerable<Node> nodes, bool cluster_only = false)
    {
        Node? best = null, bestInCluster = null;
        int fewest = int.MaxValue, fewestInCluster = int.MaxValue;
        foreach (var node in nodes.Where(node => node.Valid))
        {
            var inCluster = node.ClusterLinksCount;
            var count = cluster_only ? inCluster : node.LinksCount;
            if (count < fewest)
            {
                best = node;
                fewest = count;
            }
            if (fewest == 0) return best;
            if (inCluster < fewestInCluster)
            {
                bestInCluster = node;
                fewestInCluster = inCluster;
            }
        }
        return cluster_only || fewest <= fewestInCluster ? best : bestInCluster;
    }

    public SimpleGraph<List<Node>> ClusterizeData(Func<T, T, bool> same_as, bool successive = true) =>
        Clusterize((a, b, _) => same_as(a.Data, b.Data), successive);

    public SimpleGraph<List<Node>> ClusterizeData(Func<T, T, List<List<Node>>, bool> same_as, bool successive = true) =>
        Clusterize((a, b, clusters) => same_as(a.Data, b.Data, clusters), successive);

    /// <summary>
    /// Groups linked nodes that are alike. With the flag, each cluster starts beside the one before it where a node is left there. All
    /// others start at the most peripheral node that is left. The node at position i of the result has cluster number i + 1.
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
            unassigned.RemoveAll(node => node.Cluster != Node.NoCluster);
            start = null;
            if (successive)
            {
                besideClusters = [.. besideClusters.Union(refused).Where(node => node.Cluster == Node.NoCluster)];
                start = refused.LastOrDefault(node => node.Cluster == Node.NoCluster) ?? StartingNode(besideClusters);
            }
            start ??= StartingNode(unassigned);
        }
        return LinkClusters(clusters);
    }

    /// <summary>
    /// Makes the next cluster from a node outwards. Returns the neighbours that were refused, in order; some of them may have joined later,
    /// through another member.
    /// </summary>
    private static List<Node> Grow(Node start, List<List<Node>> clusters, Func<Node, Node, List<List<Node>>, bool> same_as)
    {
        var cluster = new List<Node>();
        var refused = new List<Node>();
        clusters.Add(cluster);
        // The comparison may need to prepare itself, so it is called once while the new cluster is still empty.
        same_as(start, start, clusters);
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
        foreach (var node in clusterNodes)
            foreach (var neighbour in node.Data.SelectMany(member => member.Links))
                node.AddLink(clusterNodes[neighbour.Cluster - 1], bidirectional: true);
        return graph;
    }
}
