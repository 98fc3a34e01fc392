using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Traces the line around the picture of an object, which may be a piece of a cut food. The flags choose whether the traced line replaces
/// the object's 2D outline, or the present outline is moved to fit the piece.
/// </summary>
public sealed class JW_COO_CreatePolyCol : InstantAction
{
    public OwnerVar owner = new();

    /// <summary>When set, the traced line becomes the outline where it was traced.</summary>
    public Var<bool> serOriginalPath = false;

    /// <summary>Without any of the flags, the outline moves until its first point lies this far below the object's position.</summary>
    public Var<float> delta = 0f;

    /// <summary>When set, the traced line is moved to the place of the piece and becomes the outline.</summary>
    public Var<bool> setPoly = false;

    /// <summary>When set, the outline moves sideways onto the piece.</summary>
    public Var<bool> veticalSlice = false;
    public Var<SceneObject?> parent = new();
    public Var<int> pieces = 0;
    /// <summary>Gets the traced line, moved to the place of the piece. With <see cref="serOriginalPath"/>, it gets nothing.</summary>
    public ArrayVar<Vector2> newColl = new();

    protected override void Work()
    {
        if (owner.Get<Renderer>() is not { SharedMaterial.MainTexture: { } picture } drawn) return;
        if (owner.Get<PolygonCollider2D>() is not { } outline) return;
        var points = Array.ConvertAll(picture.Outline, point => Vector2.Scale(point - Vector2.One / 2, picture.ShownSize));
        if (serOriginalPath.Value)
        {
            // The picture may be drawn beside the object's origin.
            var middle = owner.Get<MeshFilter>()?.SharedMesh?.Bounds.center ?? Vector3.Zero;
            outline.Points = Moved(points, middle);
            return;
        }
        // The outline always gets a second path, even if it is empty.
        var second = outline.PathCount > 1 ? outline.GetPath(1) : [];
        outline.Paths = [outline.Points, second];
        // The place is measured from the object two levels up, and the piece's own local position is subtracted.
        var origin = drawn.Transform.Parent?.Parent?.Position ?? Vector3.Zero;
        points = Moved(points, drawn.Bounds.center - origin - drawn.Transform.LocalPosition);
        newColl.Set(points);
        if (setPoly.Value) outline.Points = points;
        else if (veticalSlice.Value) outline.Points = Moved(outline.Points, new(Sideways(drawn.Bounds), 0));
        else
        {
            var firstPoint = outline.Points.FirstOrDefault();
            outline.Points = Moved(outline.Points, Vector2.Down * delta.Value - firstPoint);
        }
    }

    private static Vector2[] Moved(Vector2[] points, Vector2 shift) => Array.ConvertAll(points, point => point + shift);

    /// <summary>How far the outline moves to the right, or to the left if the number is negative.</summary>
    private float Sideways(Bounds piece)
    {
        var whole = parent.Value?.GetComponent<MeshRenderer>()?.Bounds.Size.x ?? 0;
        var aspect = whole / piece.Size.x;
        EngineConsole.Log(FormattableString.Invariant($"{aspect} aspect {owner.Value?.Name}"));
        // A piece is wide if it has more than half of the food's width.
        var isWide = aspect < 2;
        // The distances are meant exactly as they are, even the 0.
        return (pieces.Value, isWide, piece.center.x) switch
        {
            (2, true, < 0) => -whole / 4,
            (2, true, _) => whole / 4,
            (2, false, > 0) => whole / 4,
            (2, false, _) => 0,
            (_, true, _) => -whole / 6,
            (_, false, _) => whole / 6,
        };
    }
}

/// <summary>Scales an object's 2D outline.</summary>
public sealed class JW_COO_resizePolycol : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> koef = 1f;

    protected override void Work()
    {
        if (owner.Get<PolygonCollider2D>() is { } outline) outline.Points = Array.ConvertAll(outline.Points, point => point * koef.Value);
    }
}

/// <summary>Replaces an object's 2D outline, if it has one.</summary>
public sealed class JW_COO_changePaths : InstantAction
{
    public OwnerVar objs = new();
    public ArrayVar<Vector2> newPath = new();

    protected override void Work() => objs.Get<PolygonCollider2D>()?.Points = [.. newPath.Items];
}

/// <summary>Adds a copy of an object's 2D outline to another object.</summary>
public sealed class JW_COO_CopyProperty : InstantAction
{
    public OwnerVar owner = new();
    public Var<SceneObject?> destination = new();

    protected override void Work()
    {
        if (owner.Get<PolygonCollider2D>() is { } outline)
            destination.Value?.AddComponent<PolygonCollider2D>().Points = [.. outline.Points];
    }
}

/// <summary>Removes an object's 3D box and 2D outline, and stores their measures.</summary>
public sealed class JW_DestroyColliders : InstantAction
{
    public OwnerVar owner = new();
    public Var<Vector3> center = new(), size = new();
    public ArrayVar<Vector2> points = new();
    public Var<Vector2> offset = new();

    protected override void Work()
    {
        if (owner.Get<BoxCollider>() is { } box)
        {
            center.Value = box.Center;
            size.Value = box.Size;
            EngineObject.Destroy(box);
        }
        if (owner.Get<PolygonCollider2D>() is not { } outline) return;
        points.Set(outline.Points);
        offset.Value = outline.Offset;
        EngineObject.Destroy(outline);
    }
}

/// <summary>
/// Sends <see cref="height"/> if the height of a picture is at least <see cref="aspect"/> times its width. Otherwise sends
/// <see cref="width"/>. If <see cref="reverse"/> is on, the height and the width change places in this comparison. The height and the width
/// of a head include its hair.
/// </summary>
public sealed class JW_COO_GetTExtureAspect : BranchAction
{
    public OwnerVar owner = new();

    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> destination = new();
    public Var<float> aspect = 1f;

    /// <summary>Gets half of the height that the hair adds, or 0 when the <see cref="height"/> event is sent.</summary>
    public Var<float> headDeltaSize = new();
    public Var<bool> reverse = false, isHead = false;
    public string? height, width;

    protected override string? Choose()
    {
        var size = owner.Get<MeshFilter>().MeshSize();
        if (isHead.Value) size = WithHair(size);
        var measured = reverse.Value ? size.x / size.y : size.y / size.x;
        var reachesAspect = measured >= aspect.Value;
        if (reachesAspect) headDeltaSize.Value = 0;
        return reachesAspect ? height : width;
    }

    private Vector3 WithHair(Vector3 size)
    {
        headDeltaSize.Value = 0;
        if (owner.Get<Renderer>() is not { } head) return size;
        if (head.Transform.Parent?.Find("HAIR_CONTROL").Descend(0)?.GetComponent<Renderer>() is not { } hair) return size;
        var whole = hair.Bounds.Max.y - head.Bounds.Min.y;
        headDeltaSize.Value = (whole - size.y) / 2;
        return new(MathF.Max(size.x, hair.GetComponent<MeshFilter>().MeshSize().x), whole, 0);
    }
}

/// <summary>Stores the size and the middle of what an object draws.</summary>
public sealed class JW_COO_Bounds : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> xSize = new(), ySize = new(), zSize = new();
    public Var<Vector2> center = new();

    protected override void Work()
    {
        if (owner.Get<Renderer>()?.Bounds is { } box)
        {
            xSize.Value = box.Size.x;
            ySize.Value = box.Size.y;
            zSize.Value = box.Size.z;
            center.Value = box.center;
        }
    }
}

/// <summary>Stores how far the middle of what an object draws lies from its position.</summary>
public sealed class JW_COO_GetMeshOffset : InstantAction
{
    public OwnerVar owner = new();
    public Var<Vector3> offset = new();

    protected override void Work()
    {
        if (owner.Get<Renderer>() is { } drawn) offset.Value = (drawn.Bounds.center - drawn.Transform.Position) with { z = 0 };
    }
}

/// <summary>Destroys those children of an object that are tall foods.</summary>
public sealed class JW_DestroyTallChild : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        foreach (var food in owner.Value?.Transform.Children ?? [])
            if (food.Name is "CORN_YELLOW" or "CORN_BLACK" or "CUCUMBER" or "CHILIPEPPER" or "CARROT")
                EngineObject.Destroy(food.SceneObject);
    }
}
