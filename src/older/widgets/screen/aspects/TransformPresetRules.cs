using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>One rule: the transformations are applied if all conditions hold.</summary>
public sealed class TransformPresetRules
{
    public List<TransformActiveStateRule> Conditions = [];
    public List<TransformRule> Transformations = [];
}

/// <summary>The condition that an object is active, or that it is inactive. Whether its parents are active does not matter.</summary>
public sealed class TransformActiveStateRule
{
    public Transform? Transform;
    public bool Active;
}

public sealed class TransformRule
{
    public Transform? Transform;
    public BoolRule Active = new();
    public VectorRule Position = new(), Rotation = new(), Scale = new();
}

public sealed class BoolRule
{
    public bool UseRule, Value;
}

public sealed class VectorRule
{
    public bool UseRule;
    public Vector3 Value;
}
