using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The root of a food or an animal. One template serves all characters: on loading, each picture in the template gets a part of the
/// character's drawing, and the root gets the character's tag, box and outline.
/// </summary>
public sealed class Character : Component, IStoreHooks
{
    /// <summary>A food id or an animal's name.</summary>
    public string id = "";

    // The id whose drawing the pictures show. A copy of the character copies this field too. The copy is therefore not dressed again, and
    // keeps what a game has changed.
    [Authored] private string dressedAs = "";

    /// <summary>Plays the movements. The puppet is on the first child.</summary>
    public Puppet? Puppet => GetComponentInChildren<Puppet>(includeInactive: true);

    void IStoreHooks.BeforeStoring() { }

    void IStoreHooks.AfterLoading()
    {
        if (id == dressedAs) return;
        dressedAs = id;
        if (Assets.Load<PictureFile>(Characters.PictureOf(id)) is not { } drawing)
        {
            EngineConsole.Error($"There is no character \"{id}\"", this);
            return;
        }
        ShowParts(drawing);
        PlaceJoints(drawing);
        Measure(drawing);
        // Some actions read the tag of the root, and others the tag of its first child.
        SceneObject.Tag = Characters.TagOf(id);
        Transform.GetChild(0).SceneObject.Tag = SceneObject.Tag;
    }

    private void ShowParts(PictureFile drawing)
    {
        foreach (var picture in GetComponentsInChildren<Picture>(includeInactive: true))
        {
            if (!Rig.Parts.Contains(picture.Part)) continue;
            // Not every character has leaves or a tail.
            var drawn = drawing.Part(picture.Part) != null;
            picture.SceneObject.ActiveSelf = drawn;
            // Show also sets the Rest of the part to its place in the drawing.
            if (drawn) picture.Show(drawing.Path, picture.Part);
        }
    }

    /// <summary>Puts the joints that have no picture of their own at the points around which they turn.</summary>
    private void PlaceJoints(PictureFile drawing)
    {
        var head = Find(Rig.Head);
        var mouthPicture = Find(Rig.MouthPicture);
        // The picture of the mouth is a child of the mouth's joint. The joint moves to where the picture was drawn, so the picture needs no
        // offset of its own.
        Find(Rig.Mouth).Rest = mouthPicture.Rest;
        mouthPicture.Rest = Vector3.Zero;
        // The face is an empty object that marks the middle between the eyes.
        Find(Rig.Face).Rest = (Find(Rig.EyeL).Rest + Find(Rig.EyeR).Rest) / 2;
        if (Transform.FindDescendant(Rig.Neck) is not { } neck || drawing.Part(Rig.HeadGroup) is not { } group) return;
        neck.Rest = FromCentre(drawing, group.Pivot);
        // The head hangs on the neck, so the head's place is counted from the neck.
        head.Rest -= neck.Rest;
    }

    private void Measure(PictureFile drawing)
    {
        var all = Boxes(drawing, Rig.Parts.Where(p => p != Rig.Shadow));
        var box = Rect.MinMax(all.Min(b => b.XMin), all.Min(b => b.YMin), all.Max(b => b.XMax), all.Max(b => b.YMax));
        // The root has no renderer, so this mesh is invisible. Games read the size of the character from this mesh.
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = Mesh.Quad(box, id);
        var outline = Silhouette.Around(Boxes(drawing, [Rig.Head, Rig.Torso, Rig.Leaves, Rig.LegL, Rig.LegR]));
        foreach (var collider in GetComponentsInChildren<PolygonCollider2D>(includeInactive: true)) collider.Points = outline;
    }

    private Transform Find(string name) => Transform.FindDescendant(name)!;

    private static Rect[] Boxes(PictureFile drawing, IEnumerable<string> parts) =>
        [.. parts.Select(drawing.Part).OfType<PicturePart>().Select(part => BoxOf(drawing, part))];

    private static Rect BoxOf(PictureFile drawing, PicturePart part)
    {
        // The file counts y downwards, so the lower edge of the part has the largest y.
        var lowerLeft = new Vector2(part.Box.x, part.Box.YMax);
        return new(FromCentre(drawing, lowerLeft), part.Box.Size);
    }

    /// <summary>Turns a point of the file, counted from the top and downwards, into a point counted from the middle and upwards.</summary>
    private static Vector2 FromCentre(PictureFile drawing, Vector2 inFile) =>
        new(inFile.x - drawing.Whole.Box.Center.x, drawing.Whole.Box.Center.y - inFile.y);
}
