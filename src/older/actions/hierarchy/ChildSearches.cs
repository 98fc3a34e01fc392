using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Works like <see cref="WJ_GetChild"/>. In spite of its name, <see cref="noChild"/> is not sent when the search finds nothing, but when
/// <c>storeResult</c> is null.
/// </summary>
public sealed class JD1_WJ_GetChild : ChildSearch
{
    public string? noChild;

    protected override void CannotStore() => Send(noChild);
}

/// <summary>
/// Works like <see cref="WJ_GetChild"/>. When <c>storeResult</c> is null, the action logs an error, which speaks of a missing child.
/// </summary>
public sealed class JD3_WJ_GetChild : ChildSearch
{
    protected override void CannotStore() => EngineConsole.Error(
        $"No child with index {childName} in object {sceneObject} state {Machine?.ActiveState} FSM go {Owner?.Name}");
}

/// <summary>Finds a visible descendant by name and tag. With <see cref="GetFirstActiveGO"/> the name does not matter.</summary>
public sealed class GetActiveChild : WJ_GetActiveChild
{
    public Var<bool> GetFirstActiveGO = false;

    /// <summary>Name and tag may both be empty, because <see cref="GetFirstActiveGO"/> then finds the first visible descendant.</summary>
    public override string? Check() => null;

    protected override bool Matches(SceneObject child) => GetFirstActiveGO.Value ? TagFits(child) : base.Matches(child);
}

/// <summary>Finds a descendant by name, tag and angle. The angle counts only when name and tag are both given.</summary>
public sealed class WJ_GetChildRotation : ChildSearch
{
    /// <summary>Angles that are read from a rotation have small rounding errors.</summary>
    private const float AngleEpsilon = 0.001f;

    /// <summary>In degrees. 270 and -90 are the same angle.</summary>
    public Var<float> GORotation = 0f;

    protected override bool Matches(SceneObject child)
    {
        if (!base.Matches(child)) return false;
        if (!HasName || !HasTag) return true;
        // A tiny error can also turn an angle of 0 into almost 360 degrees.
        return MathF.Abs(Mathf.DeltaAngle(child.Transform.EulerAngles.z, GORotation.Value)) < AngleEpsilon;
    }
}

/// <summary>Finds a descendant by name and either tag or world scale.</summary>
public sealed class ShopGetChild : ChildSearch
{
    /// <summary>With the value 0 the descendant must have the given tag. With any other value it must have this world scale.</summary>
    public Var<float> Scale = 0f;

    /// <summary>A scale without a tag gets a warning, although such a search works.</summary>
    public override string? Check() => Scale.Value != 0 && !HasTag ? "Specify Child Name, Tag, or both." : null;

    protected override bool Matches(SceneObject child)
    {
        if (!HasName || child.Name != childName.Value) return false;
        if (Scale.Value == 0) return HasTag && TagFits(child);
        if (!Mathf.Approximately(child.Transform.WorldScale.x, Scale.Value)) return false;
        if (!HasTag) return true;

        // The tag itself is not compared here. Instead, the first child of the first child must be called "SHADOW".
        return Children.At(Children.At(child, 0), 0)?.Name == "SHADOW";
    }
}
