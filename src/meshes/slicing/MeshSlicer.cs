using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Cuts a picture into wedges, each an object with mesh, material, collider and machines, and hides the whole.</summary>
public abstract class MeshSlicer : InstantAction
{
    public OwnerVar fromSceneObject = new();

    /// <summary>Where the cuts meet the border of the unit square, in any order.</summary>
    public ArrayVar<Vector2> points = new();

    /// <summary>
    /// Chooses the cuts when <see cref="points"/> has fewer than two: 1 to 4 is a preset, 0 is a random preset, and a negative number
    /// makes four random cuts.
    /// </summary>
    public Var<int> completedVersion = 0;

    /// <summary>Where the tips of all pieces meet, in the unit square.</summary>
    public Var<Vector2> center = new Vector2(0.5f, 0.5f);
    public Var<string> NameStartForGO = "", varName = "";

    /// <summary>How far the pieces move away from the middle of the picture.</summary>
    public Var<float> NewPosKoef = new();

    /// <summary>
    /// With 0.9, each silhouette lies where its piece lay in the whole picture. Lower numbers bring the silhouettes nearer to the middle of
    /// the picture, and higher numbers move them away from it.
    /// </summary>
    public Var<float> NewPosKoefSiluet = 0.9f;

    /// <summary>Switches the silhouettes off.</summary>
    public Var<bool> OffSiluet = false;
    public Var<Texture?> AlphaMap = new();

    private Bounds box;
    private Texture? picture;
    private Color tint;

    /// <summary>The part of the texture that the mesh shows. For a piece of an earlier cut, this is less than the whole texture.</summary>
    private Rect shown;

    /// <summary>With a greater notch, a wider gap opens between neighbouring pieces. It is measured in units of the mesh.</summary>
    protected virtual float Notch => 0;
    protected virtual bool MakesSilhouettes => !OffSiluet.Value;

    protected sealed override void Work()
    {
        var cuts = Wedge.ArrayCreator(points.Items, completedVersion.Value);
        if (cuts.Length == 0 || fromSceneObject.Get<Renderer>() is not { } whole) return;
        if (whole.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh) return;
        box = mesh.Bounds;
        picture = whole.SharedMaterial?.MainTexture;
        // The whole may be faded out already, but its pieces are there to be seen.
        tint = (whole.MainColor() ?? Color.White).WithAlpha(1);
        shown = MeshUtils.CalculateUVBounds(mesh, uv_set: 0);
        var pieces = Child(whole.Transform, NameStartForGO.Value + "Parent");
        var silhouettes = SilhouetteParent(whole.Transform);
        for (var k = 1; k <= cuts.Length; k++)
        {
            var piece = Child(pieces.Transform, NameStartForGO.Value + k);
            // The pieces lie in front of their silhouettes. Place then moves them sideways.
            piece.Transform.LocalPosition = Vector3.Back;
            var machine = AddMachines(piece);
            // Sdvig moves the tip of the wedge towards the border.
            var wedge = new Wedge(center.Value, cuts[k - 1], cuts[k % cuts.Length]).Sdvig(box.Size, Notch);
            // Creator gives the piece its collider, mesh and material, and returns the middle of the piece.
            var middle = Creator(piece, wedge);
            // The piece spreads from the middle of the picture towards the middle between its two cut points.
            var betweenCuts = (wedge.One + wedge.Two) / 2;
            var spread = (betweenCuts - new Vector2(0.5f, 0.5f)) * NewPosKoef.Value;
            Place(piece, middle, spread);
            if (MakesSilhouettes) AddSilhouette(piece, machine, silhouettes, middle);
        }
        whole.Enabled = false;
    }

    /// <summary>Returns the state machine that gets the silhouette in its variable <see cref="varName"/>.</summary>
    protected abstract StateMachine AddMachines(SceneObject piece);

    /// <summary>Puts a piece where it lay in the whole picture, and moves it away from the other pieces.</summary>
    protected abstract void Place(SceneObject piece, Vector2 middle, Vector2 spread);

    protected virtual Material PieceLook() => new(Shaders.Picture) { MainTexture = picture };
    protected virtual Material? SilhouetteLook() => PieceLook();

    protected virtual Vector2 Middle(Vector2[] outline) => (outline.Aggregate(Vector2.Min) + outline.Aggregate(Vector2.Max)) / 2;

    protected virtual Transform? SilhouetteParent(Transform whole)
    {
        var parent = Child(whole, NameStartForGO.Value + "Siluette_Parent");
        // JD1_Tovan_MeshSliser makes its silhouettes even with OffSiluet, and they are hidden here.
        parent.SetActive(!OffSiluet.Value);
        return parent.Transform;
    }

    protected static StateMachine AddMachine(SceneObject piece, Graph? graph, string? name = null, bool on = true) =>
        piece.AddComponent<StateMachine>(machine =>
        {
            machine.Graph = graph;
            machine.Enabled = on;
            if (name != null) machine.Name = name;
        });

    private static SceneObject Child(Transform? parent, string name)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent, keepWorld: false);
        return child;
    }

    private Vector2 Creator(SceneObject piece, Wedge wedge)
    {
        var corners = wedge.Outline;
        var outline = Array.ConvertAll(corners, vert);
        var middle = Middle(outline);
        // A new polygon collider traces the picture of its object, and tracing is slow. So the piece gets the collider before the picture.
        piece.AddComponent<PolygonCollider2D>().Points = Array.ConvertAll(outline, point => point - middle);
        // The triangles form a fan around the first corner.
        int[] triangles = [.. Enumerable.Range(1, corners.Length - 2).SelectMany(i => (int[])[0, i, i + 1])];
        // The name of a piece ends with its number. The mesh is named only after the last digit, for old scenes.
        var mesh = new Mesh(piece.Name[^1..])
        {
            Vertices = Array.ConvertAll(outline, point => (Vector3)(point - middle)),
            Uv = Array.ConvertAll(corners, corner => shown.Min + corner.Mul(shown.Size)),
            Triangles = triangles,
        };
        piece.AddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(piece, "mesh", mesh);
        var look = PieceLook();
        look.Color = tint;
        piece.AddComponent<MeshRenderer>().Material = OwnedAssets.Keep(piece, "material", look);
        return middle;
    }

    /// <summary>Turns a point of the unit square into a vertex of the mesh.</summary>
    private Vector2 vert(Vector2 point) => (Vector2)box.Min + point.Mul(box.Size.To2D());

    private void AddSilhouette(SceneObject piece, StateMachine machine, Transform? parent, Vector2 middle)
    {
        // The silhouette gets its place as a child of the whole picture. The final parent may lie elsewhere, but SetParent does not move
        // the silhouette in the world.
        var whole = fromSceneObject.Value!.Transform;
        var silhouette = Child(whole, piece.Name + "_siluette");
        // The 0.1 is added for old scenes.
        silhouette.Transform.LocalPosition = middle * (NewPosKoefSiluet.Value + 0.1f);
        silhouette.Transform.SetParent(parent);
        machine.Find(varName.Value)?.Boxed = silhouette;
        var mesh = piece.GetComponent<MeshFilter>()!.SharedMesh!;

        // The silhouette needs its own mesh, because the mesh of the piece is freed together with the piece.
        silhouette.AddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(silhouette, "mesh", new Mesh(mesh) { Name = mesh.Name });
        var renderer = silhouette.AddComponent<MeshRenderer>();
        if (SilhouetteLook() is { } look) renderer.Material = OwnedAssets.Keep(silhouette, "material", look);
    }
}
