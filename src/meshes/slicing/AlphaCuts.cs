using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Actions that draw cut lines into an object's own material.</summary>
public abstract class AlphaCut : ObjectRepeatAction
{
    public OwnerVar sceneObject = new();

    /// <summary>Scales the pattern of the line.</summary>
    public Var<float> Wscale = new();

    /// <summary>The strength of the green or the red in which the line is drawn.</summary>
    public Var<float> RValue = new();
    public Var<Color> Color = new Color(1, 1, 1);

    /// <summary>The ending of the names of a line's shader properties.</summary>
    public static string? Suffix(int line) => line switch { 0 => "", 1 => "2", 2 => "3", _ => null };

    protected sealed override OwnerVar Named => sceneObject;

    protected sealed override void Work()
    {
        if (Target?.GetComponent<Renderer>()?.Material is { } look) Draw(look);
    }

    protected abstract void Draw(Material look);

    /// <summary>The shader reads a point of the line from x and y, and the scale of the pattern from w. It does not read z.</summary>
    protected Vector4 Placement(Vector2 point) => new(point.x, point.y, 1, Wscale.Or(1));
}

/// <summary>Draws line 0, 1 or 2 through the middle.</summary>
public class JD2_WJ_Ebbot_CutAlpha : AlphaCut
{
    public Var<int> Iteration = 0;

    /// <summary>The suffix for the line. An unknown line number keeps the suffix of the run before.</summary>
    public string Counter = "";
    public Var<float> Angle = new(), Alpha = new();

    /// <summary>Instead of drawing the line, only gives the line the pattern <see cref="punktir"/> in white.</summary>
    public Var<bool> newPunktir_offAllParams = false;
    public Var<Texture?> punktir = new();

    private int textureId, colorId, angleId, placeId;

    public override void Enter()
    {
        if (Suffix(Iteration.Value) is { } suffix) Counter = suffix;
        textureId = Id("_MaskedTex");
        colorId = Id("_MaskedColor");
        angleId = Id("_Angle");
        placeId = Id("_PosScale");
        base.Enter();

        int Id(string name) => Shader.PropertyId(name + Counter);
    }

    protected override void Draw(Material look)
    {
        if (newPunktir_offAllParams.Value)
        {
            look.SetTexture(textureId, punktir.Value);
            look.SetColor(colorId, new(1, 1, 1, 1));
            return;
        }
        if (Angle.Bound) look.SetFloat(angleId, Angle.Value);

        // Without Wscale, the line stays where it is. Locate runs anyway, because it also stores the place for the graph.
        var place = Locate();
        if (Wscale.Bound) look.SetVector(placeId, Placement(place));
        var color = RValue.Bound ? new(RValue.Value, 0, 0, 1) : Color.Value with { a = Alpha.Or(Color.Value.a) };
        look.SetColor(colorId, color);
    }

    /// <summary>A point of the line, from the middle of the mesh.</summary>
    protected virtual Vector2 Locate() => Vector2.Zero;
}

/// <summary>
/// Draws line 0, 1 or 2 through a point that lies <see cref="deltaY"/> below the middle. With up to three pieces, the point is also moved
/// sideways.
/// </summary>
[AlsoNamed("DrawCutLine")]
public sealed class JD3_WJ_Ebbot_CutAlpha : JD2_WJ_Ebbot_CutAlpha
{
    public Var<int> SliceIteration = 0, piecesCount = 0;

    /// <summary>How far below the middle the point of the line lies.</summary>
    public Var<float> deltaY = 0f;

    /// <summary>Receives how far right of the middle of the whole picture this piece lies, but only with up to three pieces.</summary>
    public Var<float> Delta = new();

    /// <summary>
    /// Receives a point in the unit square: the middle, which is moved sideways with up to three pieces, and down with more pieces.
    /// </summary>
    public Var<Vector2> center = new();

    /// <summary>Receives the same point in the world, but only with more than three pieces.</summary>
    public Var<Vector3> centerWorld = new();

    /// <summary>With more than three pieces, takes the shader that shows all lines up to the current line.</summary>
    public Var<bool> switchShader = false;

    /// <summary>The mesh's width is divided by this number to get <see cref="centerX"/>.</summary>
    private int deltaSlicer;

    /// <summary>How far right of the middle of the piece the line lies. On the left side this is negative.</summary>
    private float centerX;

    public override void Enter()
    {
        if (switchShader.Value && piecesCount.Value > 3)
        {
            var next = Shader.Find($"Custom/MaskedTextures_A_AlphaCut{Iteration.Value + 1}");
            if (next != null) sceneObject.Get<Renderer>()?.Material?.Shader = next;
        }
        base.Enter();
    }

    protected override Vector2 Locate()
    {
        // An earlier run with many pieces may have changed a written offset.
        deltaY.PutBack();
        if (Target?.GetComponent<MeshFilter>() is not { SharedMesh.Bounds.Size: { x: > 0, y: > 0 } size } shape) return Vector2.Zero;
        var x = piecesCount.Value <= 3 ? PlaceForFewPieces(shape.Transform, size.x) : PlaceForManyPieces(shape.Transform, size);
        return new(x, -deltaY.Value);
    }

    /// <summary>Places the line for up to three pieces. Returns how far right of the middle of the whole picture the line lies.</summary>
    private float PlaceForFewPieces(Transform piece, float width)
    {
        var offset = OffsetFromWhole(piece);
        Delta.Value = offset;
        // The formula fits three pieces: the first line gets 6 and cuts off a third, and the second line gets 8 and cuts the rest in the
        // middle. Fewer pieces use it too, for old scenes.
        deltaSlicer = 2 * (piecesCount.Value + SliceIteration.Value);
        centerX = deltaSlicer is 0 or 8 ? 0 : -width / deltaSlicer;
        center.Value = new(centerX / width + 0.5f, 0.5f);

        // With fewer than three pieces, 8 draws the line at the right edge, for old scenes. The graph still gets the middle in center.
        if (deltaSlicer == 8 && piecesCount.Value < 3) return width / 2;
        // For old scenes the place of the piece counts too, although the line is drawn on the piece.
        return offset + centerX;
    }

    /// <summary>
    /// Places the line for more than three pieces. Returns how far to the right the line lies.
    /// </summary>
    private float PlaceForManyPieces(Transform piece, Vector3 size)
    {
        // With more than three pieces, the line never lies above the middle.
        deltaY.Value = MathF.Abs(deltaY.Value);
        center.Value = new(0.5f, 0.5f - deltaY.Value / size.y);
        centerWorld.Value = piece.TransformPoint(new(0, -deltaY.Value));

        // The values of the last run with up to three pieces still count, for old scenes. An 8 from there means the right edge.
        return deltaSlicer == 8 ? size.x / 2 : centerX;
    }

    /// <summary>Returns how far right of the middle of the whole picture a piece lies.</summary>
    private static float OffsetFromWhole(Transform piece)
    {
        // The parent of a piece only holds the pieces of one cut. The parent of that parent is the object that was cut.
        if (piece.Parent?.Parent?.GetComponent<MeshRenderer>() is not { } cutObject || piece.GetComponent<MeshRenderer>() is not { } own)
            return 0;
        var offset = own.Bounds.center.x - cutObject.Bounds.center.x;
        // For a piece in the middle of the cut object the result is 0, wherever that object lies, for old scenes.
        if (offset == 0) return 0;
        // The cut object can itself be a piece of a larger object.
        return offset + OffsetFromWhole(cutObject.Transform);
    }
}
