using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Meshes;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The dotted lines go from the middle of the pizza to its edge, and are cut one after another. But children stroke right across the pizza,
/// along two lines at once. So each line becomes solid as soon as it is stroked from end to end, and gets the event "CUT" when its turn
/// comes.
/// </summary>
public sealed class CutsAhead : Script
{
    private const float Reach = 130;

    public Transform lines = null!;
    public PizzaCutter cutter = null!;
    public Texture solid = null!;

    /// <summary>For each line that the present stroke has met, the end at which the stroke met it.</summary>
    private readonly Dictionary<Transform, Vector2> strokes = [];

    /// <summary>The lines that were stroked from end to end.</summary>
    private readonly HashSet<Transform> cut = [];

    protected override void OnUpdate()
    {
        foreach (var line in lines.Children) Follow(line);
        if (!InputMT.GetMouseButton(0)) strokes.Clear();
        if (lines.ChildCount == 0) return;
        // Each line is destroyed after its turn, so the first line is always the line whose turn it is.
        var current = lines.GetChild(0);
        // The graph of the line may not wait for the event yet, so the event is sent in every frame.
        if (cut.Contains(current)) StateMachine.Send(current.SceneObject, "CUT");
    }

    private void Follow(Transform line)
    {
        var (inner, outer) = DottedCuts.Ends(line.SceneObject);
        if (cut.Contains(line) || NearFinger(inner, outer) is not { } end) return;
        if (strokes.TryAdd(line, end)) return;
        var hasReachedOtherEnd = strokes[line] != end;
        if (hasReachedOtherEnd) Cut(line);
    }

    private static Vector2? NearFinger(Vector2 one, Vector2 other)
    {
        if (Vector2.Distance(Finger.Point, one) < Reach) return one;
        return Vector2.Distance(Finger.Point, other) < Reach ? other : null;
    }

    private void Cut(Transform line)
    {
        cut.Add(line);
        cutter.EndCut();
        Audio.PlaySound("SWIPE");
        // A dotted line is stretched to be higher than its mesh. A solid line is not.
        line.LocalScale = Vector3.One;
        var look = line.GetComponent<Renderer>()!.Material!;
        look.MainTexture = solid;
        look.Color = Color.White;
    }
}
