using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores the smallest and the largest number that each of three stages may ask for. They depend on <see cref="MaxValue"/>, the largest
/// number of the game. If <see cref="MaxValue"/> is not between 3 and 10, nothing is stored.
/// </summary>
[AlsoNamed("GetStageLimits")]
public sealed class XJ_COSMOPORT_MAKENUMS : InstantAction
{
    public Var<int> MaxValue = FoodWindows.Most;
    public Var<int> firstRoundMin = new(), firstRoundMax = new(), secondRoundMin = new(), secondRoundMax = new();
    public Var<int> thirdRoundMin = new(), thirdRoundMax = new();

    protected override void Work()
    {
        int[] limits = MaxValue.Value switch
        {
            3 => [1, 3, 1, 3, 1, 3],
            4 => [1, 3, 1, 4, 2, 4],
            5 => [1, 3, 2, 5, 3, 5],
            6 => [1, 4, 2, 6, 4, 6],
            7 => [1, 4, 4, 7, 5, 7],
            8 => [1, 4, 4, 7, 6, 8],
            9 => [1, 4, 5, 7, 7, 9],
            10 => [1, 4, 5, 7, 8, 10],
            _ => [],
        };
        Var<int>[] stores = [firstRoundMin, firstRoundMax, secondRoundMin, secondRoundMax, thirdRoundMin, thirdRoundMax];
        foreach (var (store, limit) in stores.Zip(limits)) store.Value = limit;
    }
}

/// <summary>Lines up the children of an object as a saucer's windows: up to five in one row, more in two.</summary>
[AlsoNamed("LineUpWindows")]
public sealed class XJ_Cosmoport_winconstruct : InstantAction
{
    public OwnerVar windowsControl = new();

    /// <summary>This and <see cref="winCount"/> have no effect, but old scenes set them.</summary>
    public Var<Material?> mat = new();
    public Var<int> winCount = 0;

    protected override void Work()
    {
        if (windowsControl.Value?.Transform is not { ChildCount: > 0 } holder) return;
        // A bounce has to end first. Otherwise its passing size would count as the window's own.
        foreach (var window in holder.Children) window.StopWiggling();

        var count = holder.ChildCount;
        var rows = new PortholeRows(holder);
        var hasLargeWindows = count <= 4;
        var scale = hasLargeWindows ? 1.2f : 1;
        // Large windows touch each other, and small windows overlap a little.
        var step = rows.Size.x * (hasLargeWindows ? 1.2f : 0.95f);
        // Evaluations of the log may depend on these lines.
        EngineConsole.Log($"{holder.Parent?.Name}");
        EngineConsole.Log($"{step} start point = {rows.First.x}");
        if (count <= 5)
        {
            foreach (var window in holder.Children) Resize(window, new(scale, scale, 1));
            // A single row is centred on the holder.
            rows.Lay(.., step, y: 0, Arc(count, endsOfFour: 14), arcScale: scale);
            return;
        }

        // Windows that were enlarged for an earlier round get their own size back.
        foreach (var window in holder.Children) window.LocalScale = window.Remembered<Scale>().Before(window.LocalScale);
        var top = count / 2;
        var bottom = count - top;
        EngineConsole.Log($"PULL TOP = {top}");
        EngineConsole.Log($"PULL DOWN = {bottom}");
        rows.Lay(..top, step, rows.First.y, Arc(top, endsOfFour: 20));
        var oneWindowBelow = rows.First.y - rows.Size.y;
        // The middle of the saucer is at y = 0. The factor moves the lower row up a little, towards the middle.
        var lowerY = oneWindowBelow * 0.9f;
        rows.Lay(top.., step, lowerY, Arc(bottom, endsOfFour: 20));
    }

    private static void Resize(Transform window, Vector3 scale)
    {
        window.Remembered<Scale>().Replace(window.LocalScale, scale);
        window.LocalScale = scale;
    }

    /// <summary>How far each window of a row is raised, so that the row follows the curve of the saucer.</summary>
    /// <param name="endsOfFour">How far the first and the last window of a row of four are raised.</param>
    private static float[] Arc(int windows, float endsOfFour) => windows switch
    {
        5 => [65, 14, 0, 14, 65],
        4 => [endsOfFour, 0, 0, endsOfFour],
        3 => [14, 0, 14],
        _ => [],
    };

    private sealed class Scale : OwnVector;
}

/// <summary>Squashes an object of scale 1 and lets it spring back.</summary>
[AlsoNamed("SquashAndSpringBack")]
public sealed class XJ_COSMOPORT_BUBBLE : MachineAction
{
    private const float Speed = 3;

    public OwnerVar sceneObject = new();
    public string? FinishEvent;

    private Transform? target;

    /// <summary>True until the object is squashed.</summary>
    private bool grounded;

    public override void Enter()
    {
        target = sceneObject.Value?.Transform;
        grounded = true;
    }

    public override void Update()
    {
        var step = Speed * Time.Delta;
        if (target && grounded)
        {
            var isSquashed = Reach(target, 1.2f, 0.8f, step);
            grounded = !isSquashed;
            return;
        }
        if (target && !Reach(target, 1, 1, step)) return;
        Send(FinishEvent);
        Finish();
    }

    /// <summary>An object must not stay squashed when the state is left early.</summary>
    public override void Exit()
    {
        if (target && !Finished) Reach(target, 1, 1, step: float.MaxValue);
    }

    private static bool Reach(Transform thing, float width, float height, float step)
    {
        // A bounce would take a passing shape for the object's own and bring it back at its end.
        thing.StopWiggling();
        var size = thing.LocalScale;
        // The width or the height of a mirrored object is negative, and stays so.
        width = MathF.CopySign(width, size.x);
        height = MathF.CopySign(height, size.y);
        thing.LocalScale = new(Mathf.MoveTowards(size.x, width, step), Mathf.MoveTowards(size.y, height, step), size.z);
        // The height has as far to go as the width, so both arrive in the same frame.
        return thing.LocalScale.x == width;
    }
}
