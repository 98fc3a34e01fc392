using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fills the empty slots of a place with bands of other characters. The bands are stretched so that their outline continues the outline of
/// the centre band.
/// </summary>
[AlsoNamed("FillBandSlots")]
public sealed class QV_PHOTOROBOT_ReplacePieces : InstantAction
{
    public enum piecePos { UP, CENTER, DOWN }

    private const string ChangeCount = "QV/PHO/ChangeCount";
    private const int Slots = 3;

    /// <summary>The index of the centre place among the character's children.</summary>
    private const int CentrePlace = 5;
    private const float Opaque = 0.7f * byte.MaxValue;

    /// <summary>The heights of the places, for their box colliders.</summary>
    private const float CentreHeight = 200, OuterHeight = 300;

    /// <summary>
    /// The numbers of slots by which the places may be turned. The multiples of three are left out, because after them a place would show
    /// the portrait's own band again.
    /// </summary>
    private static readonly int[] ChangeCounts = [1, 2, 4, 5, 7, 8];

    /// <summary>The distance from slot to slot.</summary>
    public Var<float> Xdistance = 700f;

    /// <summary>The objects that the latest run has worked on.</summary>
    public SceneObject? trashStorage, trashPiece, piece, place, ownParent;

    /// <summary>
    /// Returns the left and right end of the outline on a band's upper edge, and then on its lower edge. Only edges where the picture was
    /// cut are measured. Points that are not measured or not found are zero. The points count from the band's origin in units of its mesh,
    /// because a portrait that is still growing has no size in the world yet.
    /// </summary>
    public static Vector2[] GetAlphaPoints(SceneObject? band, piecePos position)
    {
        var points = new Vector2[4];
        if (band?.GetComponent<Renderer>()?.SharedMaterial?.MainTexture is not RenderTexture texture
            || band.GetComponent<MeshFilter>()?.SharedMesh?.Vertices is not [_, var upperLeft, ..]) return points;
        var halfHeight = upperLeft.y;
        // The texture shows the whole character, and each band is a strip of it. A row is one unit high, and row 0 is the lowest row.
        var middleRow = texture.Height / 2;
        if (position == piecePos.DOWN) Scan(0, 2 * halfHeight, halfHeight);
        if (position == piecePos.UP) Scan(2, texture.Height - 2 * halfHeight, -halfHeight);
        if (position != piecePos.CENTER) return points;
        Scan(0, middleRow + halfHeight, halfHeight);
        Scan(2, middleRow - halfHeight, -halfHeight);
        return points;

        void Scan(int first, float row, float y)
        {
            var pixels = Engine.Graphics.Read(texture, 0, Math.Clamp((int)MathF.Round(row), 0, texture.Height - 1), texture.Width, 1);
            var left = Array.FindIndex(pixels, pixel => pixel.a >= Opaque);
            var right = Array.FindLastIndex(pixels, pixel => pixel.a >= Opaque);
            if (left < 0) return;
            points[first] = new(upperLeft.x + left, y);
            points[first + 1] = new(upperLeft.x + right, y);
        }
    }

    protected override void Work()
    {
        place = Owner;
        ownParent = Owner.Transform.Parent?.SceneObject;
        if (ownParent?.Transform is not { ChildCount: > CentrePlace } root || Owner.Transform.ChildCount < Slots) return;
        trashStorage = Globals.Get<SceneObject?>("QV/PHO/Temp").GetChildByName(Owner.Name);
        // Slot 0 has the place's own band.
        for (var slot = 1; slot < Slots; slot++) Deal(Owner.Transform.GetChild(slot));

        if (SideOf(Owner.Name) is not { } side) return;
        var box = Owner.GetOrAddComponent<BoxCollider>();
        var height = side == 0 ? CentreHeight : OuterHeight;
        box.Size = new(Xdistance.Value, height, 1);
        box.Center = new(0, side * height / 2, 0);
        // A swipe over the box turns the place. The centre place does not turn.
        var canTurn = side != 0;
        box.Enabled = canTurn;
        var centre = GetAlphaPoints(root.GetChild(CentrePlace).FirstBelow(levels: 2)?.SceneObject, piecePos.CENTER);
        for (var slot = 1; slot < Slots; slot++) Lay(slot, side, centre);
        // The portrait's own bottom band can be touched, but its top and centre bands cannot, for old scenes.
        if (side < 0) Owner.Transform.FirstBelow(levels: 2)?.GetComponent<BoxCollider>()?.Enabled = true;
        var changes = canTurn ? Rng.Pick(ChangeCounts) : 0;
        // Set does nothing if the scene does not declare the variable, and then Append adds it.
        var isDeclared = Globals.Set(ChangeCount, changes);
        if (!isDeclared) Globals.Append(ChangeCount, changes);
    }

    /// <summary>1 for the top place, 0 for the centre place, and -1 for the bottom place.</summary>
    private static int? SideOf(string place) => place switch { "1" => 1, "2" => 0, "3" => -1, _ => null };

    private void Deal(Transform slot)
    {
        if (trashStorage?.Transform is not { ChildCount: > 0 } spares) return;
        // In a scene with few characters, both rows show bands of the same strangers.
        var number = Draws.Number(0, spares.ChildCount, i => CanBeDealt(spares.GetChild(i).Name), i => !IsOwnBand(spares.GetChild(i).Name));
        var drawn = spares.GetChild(number);
        // Since an earlier run, a carousel may have shrunk the slot.
        slot.LocalScale = Vector3.One;
        drawn.SetParent(slot, keepWorld: false);
        drawn.LocalPosition = Vector3.Zero;
        trashPiece = drawn.SceneObject;
    }

    private bool CanBeDealt(string band) => !IsInPortrait(character: band[..^1]) && !IsNamedLikeFirstSlot(band);

    private bool IsOwnBand(string band) => band == Owner.Transform.FirstBelow(levels: 2)?.Name;

    /// <summary>A band that is named like the first slot is not dealt, for old scenes.</summary>
    private bool IsNamedLikeFirstSlot(string band) => band == Owner.Transform.GetChild(0).Name;

    /// <summary>The bands of a character are named by the character and the number of the place, such as "CARROT_1".</summary>
    private bool IsInPortrait(string character) => "123".Any(place => ownParent.GetChildByName(character + place));

    private void Lay(int index, int side, Vector2[] centre)
    {
        var slot = Owner.Transform.GetChild(index);
        var y = 0f;
        if (side != 0 && slot.FirstBelow() is { } band)
        {
            piece = band.SceneObject;
            if (side > 0) Stretch(band, GetAlphaPoints(piece, piecePos.UP)[2..], centre[..2]);
            else Stretch(band, GetAlphaPoints(piece, piecePos.DOWN)[..2], centre[2..]);
            // The edge of the band lies on the cut. Half the height is divided by the band's scale, not multiplied, for old scenes.
            y = side * band.GetComponent<MeshFilter>().MeshSize().y / 2 / band.LocalScale.y;
        }
        // Slot 1 lies to the left of the place's own band, and slot 2 to the right.
        slot.LocalPosition = new(Xdistance.Value * (2 * index - 3), y, 0);
    }

    /// <summary>
    /// Stretches and moves a band so that its edge fits the wanted edge when its slot is in the middle of the portrait. If one of the two
    /// edges has no width, the band stays as it is.
    /// </summary>
    private static void Stretch(Transform band, Vector2[] edge, Vector2[] wanted)
    {
        var width = Vector2.Distance(edge[0], edge[1]);
        var wantedWidth = Vector2.Distance(wanted[0], wanted[1]);
        if (width == 0 || wantedWidth == 0) return;
        band.LocalScale = band.LocalScale with { x = wantedWidth / width };
        band.LocalPosition = new(wanted[0].x - edge[0].x * band.LocalScale.x, 0, 0);
    }
}

/// <summary>Keeps the box collider of a place in the middle when the place has been moved sideways.</summary>
[AlsoNamed("CentreTouchBox")]
public sealed class QV_PHOTOROBOT_BoxControl : InstantAction
{
    /// <summary>These two have no effect.</summary>
    public Var<float> finishX = 0f, startX = 0f;
    public BoxCollider? box;

    protected override void Work()
    {
        box = Owner.GetComponent<BoxCollider>();
        box?.Center = box.Center with { x = -Owner.Transform.LocalPosition.x };
    }
}
