using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Shares a food's pieces between two containers. A container that has got many more pieces than the other so far gets fewer now.
/// </summary>
[AlsoNamed("SharePieces")]
public sealed class JW_COO_PiecesManager : InstantAction
{
    public Var<int> numberOfPieces = 0, piecesInFirstCase = new(), piecesInSecondCase = new();
    public Var<int> prevPiecesCountFirst = 0, prevPiecesCountSecond = 0, dispersionInRound = 0, dispersionAll = 0;

    protected override void Work()
    {
        // Two pieces count as four, for old scenes.
        var total = numberOfPieces.Value == 2 ? 4 : Math.Max(numberOfPieces.Value, 0);
        var fewerInFirst = Rng.Range(-dispersionInRound.Value, dispersionInRound.Value);
        var lead = prevPiecesCountFirst.Value - prevPiecesCountSecond.Value;
        if (lead > dispersionAll.Value) fewerInFirst = Math.Abs(fewerInFirst);
        else if (lead < -dispersionAll.Value) fewerInFirst = -Math.Abs(fewerInFirst);
        // Of three pieces, the first container always gets two, for old scenes.
        var first = total == 3 ? 2 : Math.Clamp(total / 2 - fewerInFirst, 0, total);
        piecesInFirstCase.Value = first;
        piecesInSecondCase.Value = total - first;
    }
}

/// <summary>
/// Counts a piece that has arrived in a pot or blender ("KASTR", "BLEND") or a bowl ("MISK") and colours its slot in the recipe. The action
/// finishes only while the container has room for more pieces. If the name of the container has none of these parts, nothing happens.
/// </summary>
[AlsoNamed("TickOffPiece")]
public sealed class JW_COO_PiecesManagerCases : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>The backdrop. Its children 1 and 2 are the recipes of the two containers.</summary>
    public Var<SceneObject?> zadnik = new();
    public Var<int> curColorPiece1 = 0, curColorPiece2 = 0, foodNumber = 0;

    /// <summary>The number of pieces of earlier foods in the container.</summary>
    public Var<int> prevChildCount = 0;
    public string? TooManyChilds;
    public Var<bool> sendEventToColor = false, firstComplete = new(), secondComplete = new();
    public Var<int> childInFirstCase = new(), childInSecondCase = new();

    /// <summary>Sent when the recipe has no row for the food, or no slot for the piece.</summary>
    public string? enoughtChildren;
    public Var<bool> checkFull = false, full = new();

    public override void Enter()
    {
        var name = owner.Value?.Name ?? "";
        if (name.Contains("KASTR") || name.Contains("BLEND")) Send(Count(1, curColorPiece1, childInFirstCase, firstComplete));
        else if (name.Contains("MISK")) Send(Count(2, curColorPiece2, childInSecondCase, secondComplete));
    }

    /// <summary>Returns the event to send, if any.</summary>
    private string? Count(int panel, Var<int> nextSlot, Var<int> count, Var<bool> complete)
    {
        var pieces = owner.Value!.Transform.ChildCount;
        count.Value = pieces;
        // The first child of the panel is no row, so the row of food 0 is the second child. The second child of a row has the slots.
        if (zadnik.Value.Descend(panel, foodNumber.Value + 1, 1) is not { } slots) return enoughtChildren;
        var piecesOfThisFood = pieces - prevChildCount.Value;
        var hasRoom = piecesOfThisFood < slots.ChildCount;
        if (piecesOfThisFood == slots.ChildCount && checkFull.Value) full.Value = true;
        if (sendEventToColor.Value)
        {
            if (slots.Descend(nextSlot.Value) is not { } slot) return enoughtChildren;
            StateMachine.Send(slot.SceneObject, "JW/COO/SetColorValue");
            nextSlot.Value = hasRoom ? nextSlot.Value + 1 : 0;
        }
        if (hasRoom)
        {
            Finish();
            return null;
        }
        complete.Value = true;
        return TooManyChilds;
    }
}

/// <summary>
/// Lays out a row of a recipe: the food, then a slot for each piece, with plus signs between the slots. The owner's child 0 covers the area
/// of the whole recipe.
/// </summary>
[AlsoNamed("LayOutRecipeRow")]
public sealed class JW_COO_piecePositioning : InstantAction
{
    /// <summary>The height of the first row's pieces in a wide recipe and in a long one, as shares of the upper edge's y.</summary>
    private const float WideShare = 0.935f, LongShare = 0.885f;

    public OwnerVar owner = new();
    public Var<SceneObject?> food = new();
    public Var<int> countOfPieces = 0;

    /// <summary>The number of the row. The first row has the number 1.</summary>
    public Var<int> foodNumber = 1;
    public Var<SceneObject?> pieces = new(), plusGO = new();

    /// <summary>Has no effect.</summary>
    public Var<float> time = 0f;
    public Var<bool> isHorizontal = false;
    public Var<float> startTabX = 0f, startTabY = 1f, InstScale = 1f;

    /// <summary>
    /// The place of the plus signs. The x is counted in pieces: with 1.5, each sign lies in the middle between two pieces. The y is a share
    /// of the height at which the recipe's upper edge lies: with 1, the signs of the first row lie close to this edge.
    /// </summary>
    public Var<Vector2> PlusOffset = new Vector2(1.5f, WideShare);

    /// <summary>Replaces the y of <see cref="PlusOffset"/> in a recipe that is not wider than high.</summary>
    public Var<float> PlusOffsetLongY = LongShare;

    protected override void Work()
    {
        owner.Value?.Transform.SettleSize();
        if (owner.Value.Descend(0)?.GetComponent<Renderer>()?.Bounds is not { } bounds) return;
        if (owner.Value.Descend(foodNumber.Value) is not { } row) return;
        var size = bounds.Size;
        var z = owner.Value!.Transform.Position.z;
        var isWide = size.x > size.y;
        // The pieces of a row are piecesSpace.x apart. The rows are startTabY times piecesSpace.y apart.
        var piecesSpace = isWide ? new Vector2(size.x / 7, size.y / 7) : new Vector2(size.x / 5.5f, size.y / 9);
        var toLeft = isWide ? 40 : 10;
        // Even the first row is moved down, by 0.15 of the distance between two rows.
        var down = (foodNumber.Value - 0.85f) * startTabY.Value * piecesSpace.y;
        // The heights are shares of the upper edge's y, as in PlusOffset.
        var upperEdge = bounds.Max.y;
        var pieceY = upperEdge * (isWide ? WideShare : LongShare) - down;
        var plusY = upperEdge * (isWide ? PlusOffset.Value.y : PlusOffsetLongY.Value) - down;
        PlaceFood(row, PlaceAt(column: 0.15f, shift: 25, pieceY, nearer: 50));
        for (var i = 1; i <= countOfPieces.Value; i++)
        {
            if (Add(pieces.Value, row, "Pieces") is { } inst) Dress(inst, PlaceAt(i + 1, -toLeft, pieceY, nearer: 10));
            // The last piece gets a plus sign too, for old scenes. No piece follows it, so this sign stays where its template is.
            var plus = Add(plusGO.Value, row, "Plus");
            if (i < countOfPieces.Value) plus?.Position = PlaceAt(PlusOffset.Value.x + i, -toLeft, plusY, nearer: 10);
        }

        Vector3 PlaceAt(float column, float shift, float y, float nearer) =>
            new(bounds.Min.x + shift + piecesSpace.x * (column + startTabX.Value), y, z - nearer);
    }

    private void PlaceFood(Transform row, Vector3 place)
    {
        if (food.Value?.Transform is not { } shown) return;
        shown.Position = place;
        if (isHorizontal.Value) shown.Rotate(0, 0, -90);
        shown.SetParent(row);
        // In the recipe, the food is a plain picture without the effects of its own shader.
        shown.GetComponent<Renderer>()?.Material?.Shader = Shader.Find("KelvoUber/RGBA/T/Blend: Alpha")!;
    }

    private static Transform? Add(SceneObject? template, Transform row, string groupName)
    {
        var group = row.Find(groupName);
        if (!group)
        {
            group = new SceneObject(groupName).Transform;
            group.SetParent(row);
        }
        var copy = template ? EngineObject.Clone(template).Transform : null;
        copy?.SetParent(group);
        return copy;
    }

    private void Dress(Transform slot, Vector3 place)
    {
        slot.Position = place;
        slot.LocalScale = new(InstScale.Value, InstScale.Value, 0.1f);
        // Reading Material gives the slot a copy of its own, so that colouring it leaves the other slots as they are.
        _ = slot.GetComponent<Renderer>()?.Material;
    }
}
