using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Picks a random next point for a wandering object. The point is one step away from the last point, lies in the view, and does not lie in
/// the lower left corner.
/// </summary>
[AlsoNamed("PickWanderPoint")]
public sealed class QY_SUP_GHOST_Position : InstantAction
{
    /// <summary>The right and the upper edge of the lower left corner, where the object must not go.</summary>
    public Var<Vector2> maxDontMove = new Vector2(float.MinValue, float.MinValue);

    /// <summary>The shortest and the longest step.</summary>
    public Var<Vector2> rangeDist = new Vector2(100, 300);
    public Var<float> radius = 100f, speed = 50f, angleCof = 15f, z = new();

    /// <summary>Holds the last point, and gets the next point.</summary>
    public Var<Vector3> resultVec3 = new();
    public Var<float> resultTimeMove = new(), angle = new();

    protected override void Work()
    {
        Vector2 from = resultVec3.Value;
        var to = from + Step();
        // If none of a hundred more points fits, the last one is taken.
        for (var left = 100; left > 0 && !Fits(to); left--) to = from + Step();
        resultTimeMove.Value = speed.Value > 0 ? Vector2.Distance(from, to) / speed.Value : 0;
        angle.Value = from.x < to.x ? -angleCof.Value : angleCof.Value;
        resultVec3.Value = new(to.x, to.y, z.Or(resultVec3.Value.z));
    }

    private Vector2 Step()
    {
        var across = Rng.Range(-1f, 1f);
        var up = MathF.Sqrt(1 - across * across);
        if (Rng.Range(0, 2) == 0) up = -up;
        return new Vector2(across, up) * Rng.Range(rangeDist.Value.x, rangeDist.Value.y);
    }

    private bool Fits(Vector2 point)
    {
        if (Camera.Main is not { } view) return true;
        var room = view.Size - radius.Value;
        var off = point - (Vector2)view.Transform.Position;
        var isClear = maxDontMove.Value.x < point.x - radius.Value || maxDontMove.Value.y < point.y - radius.Value;
        // In a wide view, the margin at the left and right edge is wider than the radius, for old scenes.
        var isInView = MathF.Abs(off.x) < room * view.Aspect && MathF.Abs(off.y) < room;
        return isClear && isInView;
    }
}

/// <summary>
/// Spreads three rows of points. Each row goes from the middle of the view to the right, and its points are a sixth of the view's width
/// apart.
/// </summary>
[AlsoNamed("SpreadThreeRows")]
public sealed class QY_SUPERHERO_SET_PLATFORM_POSITION : InstantAction
{
    public ArrayVar array1 = new(), array2 = new(), array3 = new();
    public Var<float> scalseLatter = new();

    protected override void Work()
    {
        if (Camera.Main is not { } view) return;
        scalseLatter.Value = BoardsFit.ScaleFor(view.Aspect);
        foreach (var row in (ArrayVar[])[array1, array2, array3])
            for (var i = 0; i < row.Length; i++)
                row[i] = new Vector3(view.Transform.Position.x + BoardsFit.PlaceOf(i, view.HalfWidth), HeightOf(row[i]), 0);
    }

    private static float HeightOf(object? point) => point switch
    {
        Vector2 flat => flat.y,
        Vector3 deep => deep.y,
        _ => 0,
    };
}

/// <summary>Moves a path sideways and up or down, so that it begins at an offset from the cloak. Its depth stays.</summary>
[AlsoNamed("MovePathToCloak")]
public sealed class QY_SUP_ArrayCloakHendHelp : InstantAction
{
    public ArrayVar<Vector3> array = new();
    public Var<Vector2> AddArray = new();
    public Var<SceneObject?> cloak = new();

    protected override void Work()
    {
        var points = array.Items;
        if (points.Count == 0 || cloak.Value is not { } worn) return;
        Vector3 shift = (Vector2)(worn.Transform.Position - points[0]) + AddArray.Value;
        for (var i = 0; i < points.Count; i++) points[i] += shift;
    }
}

[AlsoNamed("CopyArray")]
public sealed class QY_SUPERHERO_Copy_array : InstantAction
{
    public ArrayVar arraySource = new(), arrayTarget = new();

    public override string? Check() => arraySource.FaultAs(arrayTarget.Kind);

    protected override void Work() => arrayTarget.Set(arraySource.ToList());
}
