using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>A letter of thick round strokes, as if rolled from dough. The colour of its material tints it.</summary>
public sealed class ThickLetter : Script
{
    /// <summary>The distance from point to point on a centre line.</summary>
    private const float Step = 4;

    /// <summary>A line turns at a point if its direction changes there by more degrees than this.</summary>
    private const float LeastTurn = 0.2f;

    /// <summary>The centre lines fill this box as far as the letter's shape allows.</summary>
    public Vector2 room = new(200, 200);

    /// <summary>A letter with marks, such as Ё, may be so much higher than the room.</summary>
    public float headroom;

    /// <summary>A letter that is higher than the room stands in its middle instead of on its floor.</summary>
    public bool centred;

    /// <summary>The layers of colour from back to front. Keep them opaque, since the strokes overlap.</summary>
    public List<Coat> coats = [];

    private Mesh? mesh;

    /// <summary>The scale at which a capital letter is as high as the room.</summary>
    private float CapitalScale => room.y / LetterStrokes.Height;

    /// <summary>The strokes in writing order, centred in the room.</summary>
    public Vector2[][] Lines(string letter)
    {
        var (scale, middle) = Fit(letter);
        var lines = LetterStrokes.CentreLines(letter, LetterStrokes.Height * scale, Step);
        return [.. lines.Select(Centred)];

        Vector2[] Centred(Vector2[] line) => [.. Corners(line).Select(point => point - middle * scale)];
    }

    public static void WriteAll(SceneObject? root, string letter)
    {
        foreach (var each in root?.GetComponentsInChildren<ThickLetter>(includeInactive: true) ?? []) each.Write(letter);
    }

    public void Write(string letter)
    {
        var strokes = new StrokeMesh();
        var lines = Lines(letter);
        // The strokes grow and shrink together with the letter, so that its gaps stay open. In a capital letter that is as high as the
        // room, they have the full width of their coat.
        var weight = Fit(letter).scale / CapitalScale;
        foreach (var coat in coats)
            foreach (var line in lines)
            {
                Vector2[] shifted = [.. line.Select(point => point + coat.offset)];
                strokes.Add(shifted, coat.width * weight, coat.color);
            }

        Destroy(mesh);
        mesh = strokes.ToMesh(letter);
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        SceneObject.GetOrAddComponent<MeshRenderer>().SharedMaterial ??= Assets.Load<Material>("Prefabs/Games/ThickLetter");
    }

    protected override void OnDestroy() => Destroy(mesh);

    private (float scale, Vector2 middle) Fit(string letter)
    {
        var points = LetterStrokes.CentreLines(letter).SelectMany(line => line).DefaultIfEmpty().ToArray();
        var low = points.Aggregate(Vector2.Min);
        var high = points.Aggregate(Vector2.Max);
        var size = Vector2.Max(high - low, Vector2.One);
        var fittingWidth = room.x / size.x;
        var fittingHeight = (room.y + headroom) / size.y;
        var scale = MathF.Min(CapitalScale, MathF.Min(fittingWidth, fittingHeight));
        var heightInRoom = centred ? size.y : MathF.Min(size.y, room.y / scale);
        return (scale, new((low.x + high.x) / 2, low.y + heightInRoom / 2));
    }

    /// <summary>Keeps only the ends of the line and the points where the line turns.</summary>
    private static IEnumerable<Vector2> Corners(Vector2[] line) =>
        line.Where((_, i) => i == 0 || i == line.Length - 1 || TurnsAt(line, i));

    private static bool TurnsAt(Vector2[] line, int i) => Vector2.Angle(line[i] - line[i - 1], line[i + 1] - line[i]) > LeastTurn;

    public sealed record Coat
    {
        public float width = 40;
        public Color color = Color.White;
        public Vector2 offset;
    }
}

/// <summary>Gives all thick letters on and below an object the shape of a letter.</summary>
public sealed class WriteThickLetter : InstantAction
{
    public OwnerVar target = new();
    public Var<string> letter = "";

    protected override void Work() => ThickLetter.WriteAll(target.Value, letter.Value);
}

/// <summary>
/// Puts one right and several wrong thick letters onto the children of an object, in random order. Whatever lay there before is destroyed.
/// </summary>
public sealed class DealThickLetters : InstantAction
{
    public Var<SceneObject?> template = new();
    public OwnerVar places = new();
    public Var<string> right = "";
    public ArrayVar<string> wrong = new();
    public Var<SceneObject?> storeRight = new();

    protected override void Work()
    {
        if (template.Value is not { } model || places.Value is not { } row) return;
        var spots = Rng.Shuffled(row.Transform.Children);
        foreach (var old in spots.SelectMany(spot => spot.Children)) EngineObject.DestroyNow(old.SceneObject);

        // The right letter comes first, so it gets a place even when there are more letters than places.
        var letters = wrong.Items.Prepend(right.Value);
        foreach (var (letter, spot) in letters.Zip(spots))
        {
            var copy = EngineObject.Clone(model, spot);
            copy.Name = letter;
            ThickLetter.WriteAll(copy, letter);
            if (letter == right.Value) storeRight.Value = copy;
        }
    }
}
