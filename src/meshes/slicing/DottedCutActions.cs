using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Actions on the dotted lines of a pizza. The first child of <see cref="ParentForLines"/> is the next line to cut.</summary>
public abstract class DottedCutAction : InstantAction
{
    public OwnerVar Pizza = new();
    public Var<SceneObject?> ParentForLines = new();

    /// <summary>The angle of the first line, clockwise from up.</summary>
    public Var<float> angle = 0f;
    public Var<int> count = 0;

    protected sealed override void Work()
    {
        if (count.Value > 0 && Pizza.Get<Renderer>() is { } pizza && ParentForLines.Value is { } lines) Work(pizza, lines.Transform);
    }

    protected abstract void Work(Renderer pizza, Transform lines);

    /// <summary>
    /// The gap between two lines is a whole number of degrees, so with seven lines 3 degrees belong to no sector, for old scenes.
    /// </summary>
    protected float AngleOf(int line) => angle.Value + line * (360 / count.Value);
}

/// <summary>Lays evenly spaced dotted lines from the pizza's centre to its polygon outline.</summary>
[AlsoNamed("LayDottedLines")]
public sealed class ZQ_PIC_GenerateDotLines : DottedCutAction
{
    public Material? ExMat;

    protected override void Work(Renderer pizza, Transform lines)
    {
        if (!ExMat) return;
        ExMat.MainTexture?.Wrap = TextureWrap.Repeat;
        // A pizza that still grows or flies has no edge yet to which the lines could run.
        Tweens.Complete(pizza.Transform);
        for (var i = 0; i < count.Value; i++)
        {
            var line = DottedCuts.Line(pizza.SceneObject, DottedCuts.SizeOf(pizza.SharedMaterial), AngleOf(i), DottedCuts.SizeOf(ExMat));
            line.GetComponent<Renderer>()!.Material = OwnedAssets.Keep(line, "material", new Material(ExMat));
            // ZQ_PIC_StartSlice gives this machine a graph and enables it when it is the line's turn to be cut.
            line.AddComponent<StateMachine>(machine => machine.Enabled = false);
            line.Transform.SetParent(lines);
        }
    }
}

/// <summary>
/// Runs before the first cut and after each cut: marks the new cut, makes the sector that was cut out, and prepares the next line.
/// </summary>
[AlsoNamed("PrepareNextCut")]
public sealed class ZQ_PIC_StartSlice : DottedCutAction
{
    /// <summary>The number of cuts made so far. Every run adds 1 for the next run.</summary>
    public Var<int> num = 0;
    public Var<Color> LineColor = Color.White;
    public Graph? LineTemplate;
    public Texture? LineTex;
    public Var<float> NotchSize = 0f;

    protected override void Work(Renderer pizza, Transform lines)
    {
        var cuts = num.Value;
        num.Value++;
        if (cuts > 0 && lines.ChildCount > 0) EngineObject.Destroy(lines.GetChild(0).SceneObject);
        // Sector 1 lies between cut 1 and cut 2, so it is made after cut 2.
        if (cuts > 1) createPart(pizza, cuts - 1);
        if (cuts >= count.Value)
        {
            // The last cut also completes the sector between itself and cut 1.
            createPart(pizza, cuts);
            pizza.Enabled = false;
            return;
        }
        if (cuts > 0) Mark(pizza, cuts);
        // After a cut, the destroyed line stays the first child until the frame ends, so the next line is the second child.
        var nextIndex = cuts > 0 ? 1 : 0;
        if (lines.Children.ElementAtOrDefault(nextIndex) is { } next) SetLine(next.SceneObject);
    }

    private void Mark(Renderer pizza, int cuts)
    {
        if (pizza.Material is not { } look) return;
        // The shader draws two cuts: the first and the newest.
        var suffix = cuts == 1 ? "" : "2";
        look.Shader = Shader.Find("Custom/MaskedTextures_A_Pizza_AlphaCut2")!;
        // The shader measures angles counterclockwise from the right.
        look.SetFloat("_Angle" + suffix, 90 - AngleOf(cuts - 1));
        look.SetTexture("_MaskedTex" + suffix, LineTex);
        if (cuts == 1) return;
        var rest = ZQ_MeshGen.instance.AngleMesh(DottedCuts.Middle, DottedCuts.SizeOf(look), AngleOf(cuts - 1), angle.Value, deltaSize: 0);
        pizza.GetComponent<MeshFilter>()?.SharedMesh = OwnedAssets.Keep(pizza.SceneObject, "uncut rest", rest);
    }

    private void SetLine(SceneObject line)
    {
        line.GetComponent<Renderer>()?.Material?.Color = LineColor.Value;
        if (line.GetComponent<StateMachine>() is { } machine)
        {
            machine.Graph = LineTemplate;
            machine.Enabled = true;
        }
        // The dots are too thin for a finger, so the touch area is much higher than the line.
        var box = line.AddComponent<BoxCollider>();
        box.Size = box.Size with { y = box.Size.y * 15 };
    }

    private void createPart(Renderer pizza, int n)
    {
        var part = DottedCuts.Sector("Part_" + n, DottedCuts.SizeOf(pizza.SharedMaterial), AngleOf(n - 1), AngleOf(n), NotchSize.Value);
        var look = new Material(Shaders.Picture) { MainTexture = pizza.SharedMaterial?.MainTexture };
        part.GetComponent<Renderer>()!.Material = OwnedAssets.Keep(part, "material", look);
        part.AddComponent<MeshCollider>();
        // On a scaled or turned pizza, the sector fits the place from which it was cut.
        part.Transform.SetParent(pizza.Transform, keepWorld: false);
        // Each sector lies in front of the one before it, for old scenes.
        part.Transform.Position = pizza.Transform.Position + Vector3.Back * n;
    }
}

/// <summary>
/// Watches a stroke along a dotted line. The stroke begins at the end that is nearer to the finger, and must reach the opposite end.
/// </summary>
[AlsoNamed("WatchDottedCut")]
public sealed class ZQ_PIC_DotLineSlice : MachineAction
{
    public OwnerVar DotLine = new();
    public Var<float> range = 100f;
    public string? BadInEvent, GoodEvent;

    private Vector2 goal;

    public override void Enter()
    {
        if (DotLine.Value is not { } line) return;
        var (inner, outer) = DottedCuts.Ends(line);
        var beginsInside = FromFinger(inner) < FromFinger(outer);
        var start = beginsInside ? inner : outer;
        goal = beginsInside ? outer : inner;
        if (FromFinger(start) > range.Value) Send(BadInEvent);
    }

    public override void Update()
    {
        if (FromFinger(goal) <= range.Value) Send(GoodEvent);

        // If the finger leaves the screen at the goal, both events are sent. The machine follows only the first, GoodEvent.
        if (!InputMT.GetMouseButton()) Send(BadInEvent);
    }

    private static float FromFinger(Vector2 point) => Vector2.Distance(Finger.Point, point);
}
