using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Coloured square spots in one mesh; its material should show vertex colours. Changes show with the next mesh update.</summary>
public sealed class MulticolorMarker : Script
{
    public int capacity_increment = 500;
    private readonly LinkedList<Spot> spots = [], removedSpots = [];
    private readonly QuadList quads = new();

    public Mesh? mesh { get; private set; }

    /// <summary>The quads of the mesh; those without a spot have no size.</summary>
    public int capacity { get; private set; }
    public IEnumerable<Spot> Spots => spots;
    public int SpotsCount => spots.Count;

    public LinkedListNode<Spot> AddSpot(Vector3 pos, float scale, bool update_mesh) => AddSpot(pos, scale, Color.White, update_mesh);

    public LinkedListNode<Spot> AddSpot(Vector3 pos, float scale, Color32 color, bool update_mesh)
    {
        var node = TakeRemoved() ?? AddNew();
        var spot = node.Value;
        spot.pos = pos;
        spot.scale = scale;
        spot.color = color;
        if (spots.Count >= capacity) Resize(capacity + capacity_increment);
        if (update_mesh) UpdateMesh();
        return node;
    }

    public void RemoveSpot(LinkedListNode<Spot> node, bool update_mesh)
    {
        spots.Remove(node);
        removedSpots.AddFirst(node);
        node.Value.index = -node.Value.index;
        if (update_mesh) UpdateMesh();
    }

    public void Resize(int new_capacity)
    {
        if (new_capacity == capacity) return;
        capacity = new_capacity;
        UpdateMesh();
    }

    /// <summary>Packs the spots into the first quads.</summary>
    public void UpdateMesh()
    {
        if (!mesh) return;
        removedSpots.Clear();
        quads.Clear();
        var bounds = new Bounds(spots.First?.Value.pos ?? default, default);
        foreach (var spot in spots)
        {
            quads.Add(spot.pos, Vector2.One * spot.scale, spot.color);
            spot.index = quads.Count;
            bounds.Encapsulate(new Bounds(spot.pos, Vector2.One * Math.Abs(spot.scale) * 2));
        }
        while (quads.Count < capacity) quads.Add(default, default, Color.Clear);
        quads.WriteTo(mesh);
        mesh.Bounds = bounds;
    }

    protected override void OnWake()
    {
        if (!GetComponent<Renderer>()) SceneObject.AddComponent<MeshRenderer>();
        mesh = new();
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        Resize(capacity_increment);
    }

    protected override void OnDestroy() => Destroy(mesh);

    /// <summary>A spot that was removed since the last packing gets its quad back.</summary>
    private LinkedListNode<Spot>? TakeRemoved()
    {
        if (removedSpots.First is not { } node) return null;
        removedSpots.Remove(node);
        spots.AddLast(node);
        node.Value.index = -node.Value.index;
        return node;
    }

    private LinkedListNode<Spot> AddNew()
    {
        var node = spots.AddLast(new Spot());
        // One quad stays free before a new spot, as in old scenes. The next packing closes the gap.
        node.Value.index = spots.Count + 1;
        return node;
    }

    public sealed class Spot
    {
        public Vector3 pos;

        /// <summary>The scale is half the side.</summary>
        public float scale;
        public Color32 color;

        /// <summary>The number of its quad, counted from 1; it is negative once the spot is removed.</summary>
        public int index;

        /// <summary>Writes its quad into arrays that hold four vertices a spot; that of a removed one shrinks to its middle.</summary>
        public void Update(Vector3[] vertices, Color32[] colors32)
        {
            var first = (Math.Abs(index) - 1) * 4;
            var side = index > 0 ? scale : 0;
            vertices[first] = pos + new Vector3(-side, -side, 0);
            vertices[first + 1] = pos + new Vector3(-side, side, 0);
            vertices[first + 2] = pos + new Vector3(side, side, 0);
            vertices[first + 3] = pos + new Vector3(side, -side, 0);
            if (index > 0) Array.Fill(colors32, color, first, 4);
        }
    }
}
