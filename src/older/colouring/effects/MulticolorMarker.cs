using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Coloured square spots in one mesh. The renderer's material must support vertex colours. Changes become visible with the next
/// <see cref="UpdateMesh"/>.
/// </summary>
public sealed class MulticolorMarker : Script
{
    public int capacity_increment = 500;
    private readonly LinkedList<Spot> spots = [], removedSpots = [];

    /// <summary>The corners of all quads, four for each. The mesh gets a copy of them with <see cref="UpdateMesh"/>.</summary>
    private Vector3[] vertices = [];
    private Color32[] colors = [];

    public Mesh? mesh { get; private set; }

    /// <summary>The number of quads in the mesh. There are more quads than spots, and the spare quads have the size 0.</summary>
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
        var hasSpareQuads = capacity > spots.Count;
        if (!hasSpareQuads) Resize(capacity + capacity_increment);
        if (update_mesh) UpdateMesh();
        return node;
    }

    public void RemoveSpot(LinkedListNode<Spot> node, bool update_mesh)
    {
        spots.Remove(node);
        removedSpots.AddFirst(node);
        Collapse(node.Value);
        if (update_mesh) UpdateMesh();
    }

    public void Resize(int new_capacity)
    {
        if (new_capacity == capacity) return;
        capacity = new_capacity;
        Array.Resize(ref vertices, capacity * 4);
        Array.Resize(ref colors, capacity * 4);
        Rebuild();
    }

    /// <summary>Writes all spots into the mesh, without gaps from the first quad on.</summary>
    public void UpdateMesh()
    {
        removedSpots.Clear();
        foreach (var spot in spots) Collapse(spot);
        var bounds = new Bounds(spots.First?.Value.pos ?? default, default);
        var count = 0;
        foreach (var spot in spots)
        {
            count++;
            spot.index = count;
            Write(spot);
            bounds.Encapsulate(new Bounds(spot.pos, Vector2.One * Math.Abs(spot.scale) * 2));
        }
        if (!mesh) return;
        mesh.SetVertices(vertices);
        mesh.SetColors(colors);
        mesh.Bounds = bounds;
    }

    protected override void OnWake()
    {
        if (!GetComponent<Renderer>()) SceneObject.AddComponent<MeshRenderer>();
        // The spots stay on show when this component is removed, so the mesh belongs to the object.
        mesh = OwnedAssets.Keep(SceneObject, "spots", new Mesh());
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        if (capacity == 0) Resize(capacity_increment);
        else Rebuild();
    }

    /// <summary>Gives the mesh a quad for each place, and then the spots.</summary>
    private void Rebuild()
    {
        if (mesh)
        {
            var quads = new QuadList();
            while (quads.Count < capacity) quads.Add(default, default);
            quads.WriteTo(mesh);
        }
        UpdateMesh();
    }

    /// <summary>Shrinks the spot's quad to a point. A negative index marks such a spot.</summary>
    private void Collapse(Spot spot)
    {
        spot.index = -spot.index;
        Write(spot);
    }

    private void Write(Spot spot)
    {
        // When the capacity was made smaller, the last spots may have no quad.
        if (Math.Abs(spot.index) <= capacity) spot.Update(vertices, colors);
    }

    private LinkedListNode<Spot> AddNew()
    {
        var node = spots.AddLast(new Spot());
        // One quad stays free between the old spots and the new ones. UpdateMesh closes this gap.
        const int freeQuad = 1;
        node.Value.index = spots.Count + freeQuad;
        return node;
    }

    /// <summary>Brings back a spot that was removed since the last <see cref="UpdateMesh"/>, with the same quad as before.</summary>
    private LinkedListNode<Spot>? TakeRemoved()
    {
        if (removedSpots.First is not { } node) return null;
        removedSpots.Remove(node);
        spots.AddLast(node);
        node.Value.index = -node.Value.index;
        return node;
    }

    public sealed class Spot
    {
        public Vector3 pos;

        /// <summary>Half the length of the square's side.</summary>
        public float scale;
        public Color32 color;

        /// <summary>The number of the spot's quad, counted from 1. The number is negative if the spot has been removed.</summary>
        public int index;

        /// <summary>
        /// Writes the spot's quad into arrays with four vertices for each spot. The quad of a removed spot gets the size 0.
        /// </summary>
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
