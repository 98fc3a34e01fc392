using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Meshes;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The dotted lines are cut in their order, but a child strokes right across. This remembers such a stroke: a line whose turn has not
/// come turns solid, and is told "CUT" as soon as it listens.
/// </summary>
public sealed class CutsAhead : Script
{
    private const float Reach = 130;

    public Transform lines = null!;
    public Texture solid = null!;

    // The end at which the present stroke came upon each line.
    private readonly Dictionary<Transform, Vector2> strokes = [];
    private readonly HashSet<Transform> cut = [];

    protected override void OnUpdate()
    {
        if (!InputMT.GetMouseButton(0)) strokes.Clear();
        else
            foreach (var line in lines.Children) Follow(line);
        // The first line that is left has its turn. It may not listen yet, so it is told in every frame.
        if (lines.ChildCount > 0 && cut.Contains(lines.GetChild(0))) StateMachine.Send(lines.GetChild(0).SceneObject, "CUT");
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
        Audio.PlaySound("SWIPE");
        line.LocalScale = Vector3.One;
        var look = line.GetComponent<Renderer>()!.Material!;
        look.MainTexture = solid;
        look.Color = Color.White;
    }
}
