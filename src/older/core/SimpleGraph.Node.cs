namespace Kelvo.ToolKit.Core;

public sealed partial class SimpleGraph<T>
{
    /// <summary>A node that is not <see cref="Valid"/> counts as removed from the graph.</summary>
    public sealed class Node(T data)
    {
        internal const int NoCluster = -1;
        private const int Invalid = 0;

        public T Data = data;
        private int cluster = NoCluster;
        private List<Node>? links;

        /// <summary>
        /// Clusters are numbered from 1. A node without a cluster has -1. Setting the cluster makes an invalid node valid again.
        /// </summary>
        public int Cluster
        {
            get => cluster;
            set => cluster = value < 1 ? NoCluster : value;
        }

        /// <summary>Setting Valid to true changes nothing, because only a new <see cref="Cluster"/> makes an invalid node valid.</summary>
        public bool Valid
        {
            get => cluster != Invalid;
            set
            {
                if (!value) cluster = Invalid;
            }
        }

        public IEnumerable<Node> Links => links?.Where(node => node.Valid) ?? [];

        public int LinksCount => Links.Count();

        /// <summary>The number of links within the cluster. All nodes without a cluster count as one cluster.</summary>
        public int ClusterLinksCount => Links.Count(node => node.cluster == cluster);

        public void Cleanup()
        {
            links?.RemoveAll(node => !node.Valid);
            links?.TrimExcess();
            if (links?.Count == 0) links = null;
        }

        /// <summary>When this node is already linked to the given node, no link is added in either direction.</summary>
        public void AddLink(Node? node, bool bidirectional = false)
        {
            if (node == this || node is not { Valid: true }) return;
            if (links?.Contains(node) == true) return;
            links ??= [];
            links.Add(node);
            if (bidirectional) node.AddLink(this);
        }

        public void RemoveLink(Node? node, bool bidirectional = false)
        {
            if (node == this || node == null) return;
            links?.Remove(node);
            if (bidirectional) node.RemoveLink(this);
        }

        /// <summary>When this node itself is given, the result is <paramref name="self_linked"/>.</summary>
        public bool LinkedTo(Node? node, bool self_linked = false)
        {
            if (node == this) return self_linked;
            return node is { Valid: true } && links?.Contains(node) == true;
        }

        /// <summary>When this node has no links, the result is false, whatever <paramref name="self_linked"/> says.</summary>
        public bool LinkedToAny(IEnumerable<Node> nodes, bool self_linked = false) =>
            links != null && nodes.Any(node => node.Valid && LinkedTo(node, self_linked));

        /// <summary>The result is false when this node has no links, and when none of the given nodes is valid.</summary>
        public bool LinkedToAll(IEnumerable<Node> nodes, bool self_linked = false)
        {
            if (links == null) return false;
            var valid = nodes.Where(node => node.Valid).ToList();
            return valid.Count > 0 && valid.TrueForAll(node => LinkedTo(node, self_linked));
        }

        /// <summary>The first linked node that is not <paramref name="prev"/>.</summary>
        public Node? Other(Node? prev, bool cluster_only = false) =>
            Links.FirstOrDefault(node => node != prev && (!cluster_only || node.cluster == cluster));

        public Node? Other(ISet<Node> prev, bool cluster_only = false) =>
            Links.FirstOrDefault(node => !prev.Contains(node) && (!cluster_only || node.cluster == cluster));

        public Node? FindLink(T data) => Links.FirstOrDefault(node => node.Holds(data));

        internal bool Holds(T data) => EqualityComparer<T>.Default.Equals(Data, data);
    }
}
