using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Gives an object a scale in the world, whatever the scales of its parents.</summary>
[AlsoNamed("QZ_SetGlobalScale")]
public sealed class WJ_SetGlobalScale : RepeatableAction
{
    public OwnerVar obj = new();

    /// <summary>
    /// The wanted scale in the world. When it is not set, the present local scale is taken as the wanted scale in the world.
    /// </summary>
    public Var<Vector3> vector = new();
    public Var<float> x = new(), y = new(), z = new();

    private SceneObject? target;

    public override void Enter()
    {
        target = obj.Value;
        base.Enter();
    }

    protected override void Work()
    {
        if (!target) return;
        var scale = vector.Or(target.Transform.LocalScale);
        scale = new(x.Or(scale.x), y.Or(scale.y), z.Or(scale.z));
        for (var above = target.Transform.Parent; above != null; above = above.Parent)
            for (var axis = 0; axis < 3; axis++)
                if (above.LocalScale[axis] != 0) scale[axis] /= above.LocalScale[axis];
        target.Transform.LocalScale = scale;
    }
}

/// <summary>Gives an object the middle size (index 0), the big size (1) or the little size (2), and the tag of that size.</summary>
public sealed class Ebbot_shop_SetSize : InstantAction
{
    public Var<int> index = 0;
    public Var<float> little = 0.25f, middle = 0.35f, big = 0.45f;
    public Var<SceneObject?> go = new();

    protected override void Work()
    {
        if (go.Value is not { } target || index.Value is < 0 or > 2) return;
        var (scale, tag) = index.Value switch
        {
            0 => (middle.Value, "Middle"),
            1 => (big.Value, "Big"),
            _ => (little.Value, "Little"),
        };
        target.Transform.ScaleFlat(scale);
        target.Tag = tag;
    }
}

/// <summary>Stores the scale that belongs to the tag "Big", "Middle" or "Little". Every other tag gives 1.</summary>
public sealed class JD1_QY_SIZES_ScaleFix : InstantAction
{
    public Var<string> tag = "";
    public Var<float> result = new();

    protected override void Work() => result.Value = tag.Value switch { "Big" => 0.45f, "Middle" => 0.35f, "Little" => 0.25f, _ => 1 };
}
