using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Cuts a picture into horizontal bands. Each band gets a place of its own, which is named by the band's number. The band lies in the first
/// slot of its place. The other slots are for bands of other pictures.
/// </summary>
[AlsoNamed("CutIntoBands")]
public sealed class WJ_PHOTOROBOT_Cut : InstantAction
{
    /// <summary>The picture. The parent of the picture is the character, and the parent of the character has the scale.</summary>
    public OwnerVar sceneObject = new();
    public Var<int> piecesCount = 3;

    /// <summary>Half the height of the centre band.</summary>
    public Var<float> divideIndex = 50f;

    /// <summary>The graph that runs on each slot, and the graph that runs on each place.</summary>
    public Graph? pieceTemplate, placeTemplate;

    /// <summary>Gets an invisible copy of each band. The copies are for the slots of other pictures.</summary>
    public Var<SceneObject?> trashParent = new();
    public Var<bool> createTrash = false, addCollider = false;

    protected override void Work()
    {
        if (sceneObject.Value is not { } picture || picture.Transform.Parent is not { } root
            || picture.GetComponent<MeshFilter>()?.SharedMesh?.Bounds is not { Size.y: > 0 } whole)
        {
            Log.Warning("there is no picture to cut");
            return;
        }

        Vector2 scale = root.Parent?.LocalScale ?? Vector3.One;
        for (var number = 1; number <= piecesCount.Value; number++)
        {
            var band = CutBand(picture, whole, number, scale);
            AddPlace(root, band, number);
            if (createTrash.Value && trashParent.Value is { } trash) AddSpare(trash.Transform, band, number);
        }
    }

    /// <summary>
    /// The lower and the upper edge of a band, as shares of the picture's height. Band 1 is at the top, band 2 is the centre band, and band
    /// 3 is at the bottom. Any further bands overlap band 3, for old scenes.
    /// </summary>
    private (float low, float high) RowsOf(int number, float height) => number switch
    {
        1 => (0.5f + divideIndex.Value / height, 1),
        2 => (0.5f - divideIndex.Value / height, 0.5f + divideIndex.Value / height),
        _ => (1 - (float)number / piecesCount.Value, 0.5f - divideIndex.Value / height),
    };

    private SceneObject CutBand(SceneObject picture, Bounds whole, int number, Vector2 scale)
    {
        var (low, high) = RowsOf(number, whole.Size.y);
        var size = new Vector2(whole.Size.x * scale.x, whole.Size.y * (high - low) * scale.y);
        var band = EngineObject.Clone(picture, Vector3.Zero, Quaternion.Identity);
        // If the picture cuts itself, its copies would do so too, and would never stop.
        if (picture == Owner) Array.ForEach(band.GetComponents<StateMachine>(), EngineObject.DestroyNow);
        band.Name = $"{picture.Name}_{number}";
        // If the picture is drawn to the left or right of its origin, the band is drawn just as far to the left or right of its own origin.
        var aside = Vector3.Right * (whole.center.x * scale.x);
        var quad = Snapshot.Quad(size, aside, band.Name);
        quad.Uv = [new(0, low), new(0, high), new(1, high), new(1, low)];
        band.GetComponent<MeshFilter>()!.SharedMesh = OwnedAssets.Keep(picture, band.Name, quad);
        band.Transform.SetParent(picture.Transform.Parent);
        var middle = whole.Min.y + whole.Size.y * (low + high) / 2;
        // The height of the band is multiplied by the scale, but its place is divided by the scale, for old scenes.
        if (scale.y != 0) middle /= scale.y;
        band.Transform.LocalPosition = new(0, middle, 0);
        if (!addCollider.Value) return band;
        var box = band.AddComponent<BoxCollider>();
        // A band between edges in the wrong order has a negative height, but its mesh has not.
        box.Size = quad.Bounds.Size with { z = 1 };
        // QV_PHOTOROBOT_ReplacePieces enables the boxes of the bands that can be touched.
        box.Enabled = false;
        return band;
    }

    /// <summary>The places of the top and the bottom band lie on the edge that meets the centre band.</summary>
    private void AddPlace(Transform root, SceneObject band, int number)
    {
        var place = root.AddChild($"{number}");
        // A place has as many slots as the picture has bands, for old scenes.
        var slots = piecesCount.Value;
        for (var slot = 1; slot <= slots; slot++) Run(place.AddChild($"{slot}_PLACE"), pieceTemplate);
        // All places in the world are the same while the portrait still has the scale 0.
        var half = band.GetComponent<MeshFilter>().MeshSize().y / 2 * band.Transform.LocalScale.y;
        var middle = band.Transform.LocalPosition;
        place.LocalPosition = number switch
        {
            1 => middle + Vector3.Down * half,
            2 => middle,
            3 => middle + Vector3.Up * half,
            // Any further places lie at the origin, for old scenes.
            _ => root.InverseTransformPoint(Vector3.Zero),
        };
        band.Transform.SetParent(place.GetChild(0), keepWorld: false);
        band.Transform.LocalPosition = middle - place.LocalPosition;
        Run(place, placeTemplate);
    }

    private void AddSpare(Transform trash, SceneObject band, int number)
    {
        var spare = EngineObject.Clone(band, Vector3.Zero, Quaternion.Identity);
        spare.Name = band.Name;
        spare.GetComponent<Renderer>()?.Material?.Color = new(1, 1, 1, 0);
        // The first picture that is cut adds the groups. The bands of later pictures go into the same groups.
        var group = trash.ChildCount < piecesCount.Value ? trash.AddChild($"{number}") : trash.GetChild(number - 1);
        spare.Transform.SetParent(group);
        spare.Transform.LocalPosition = Vector3.Zero;
    }

    private static void Run(Transform holder, Graph? graph)
    {
        if (graph != null) holder.SceneObject.AddComponent<StateMachine>().Graph = graph;
    }
}
