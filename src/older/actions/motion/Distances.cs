using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sends an event in every frame in which two objects are far enough from each other, or in every frame in which they are near enough. The
/// field <see cref="GreaterLess"/> chooses between the two. The distance is measured in x and y only.
/// </summary>
public abstract class DistanceWatch : MachineAction
{
    public enum Distance { Greater, Less }

    public Var<float> targetDistance = new();
    public Distance GreaterLess;

    /// <summary>The event. Graphs use the name "Exit", so this field hides the method of the same name.</summary>
    public new string? Exit;

    protected SceneObject? from, to;

    public override void Update()
    {
        if (!from || !to || IsHidden)
        {
            Lost();
            return;
        }
        var distance = Vector2.Distance(from.Transform.Position, to.Transform.Position);
        var matches = GreaterLess == Distance.Greater ? distance >= Threshold : distance <= Threshold;
        if (matches) Send(Exit);
    }

    protected virtual float Threshold => targetDistance.Value;
    protected virtual bool IsHidden => false;

    /// <summary>Runs in every frame in which an object is missing or hidden.</summary>
    protected virtual void Lost() => Finish();
}

/// <summary>Sends an event while two objects are near or far enough. The action finishes when one of them is gone.</summary>
public sealed class WJ_GetDistance : DistanceWatch
{
    public OwnerVar GOfrom = new(), GOto = new();

    public override void Enter()
    {
        from = GOfrom.Value;
        to = GOto.Value;
    }
}

/// <summary>Sends an event while two objects are near or far enough. The action never finishes.</summary>
public sealed class JD4_WJ_GetDistance : DistanceWatch
{
    public OwnerVar goFrom = new(), goTo = new();

    public override void Enter()
    {
        from = goFrom.Value;
        to = goTo.Value;
    }

    protected override void Lost() { }
}

/// <summary>Sends an event while two objects are near or far enough. The action finishes when one of them is gone.</summary>
public sealed class XQ_GetDistance : DistanceWatch
{
    public OwnerVar goFrom = new(), goTo = new();

    /// <summary>True also finishes the action when the object is hidden.</summary>
    public Var<bool> checkActiveFrom = false, checkActiveTo = false;

    private float threshold;

    protected override float Threshold => threshold;

    protected override bool IsHidden
    {
        get
        {
            if (checkActiveFrom.Value && !from!.ActiveInHierarchy) return true;
            return checkActiveTo.Value && !to!.ActiveInHierarchy;
        }
    }

    public override void Enter()
    {
        from = goFrom.Value;
        to = goTo.Value;
        // A negative distance counts as a positive one.
        threshold = MathF.Abs(targetDistance.Value);
    }
}

/// <summary>Stores whether an object keeps a distance in x and y from every child of another object.</summary>
public class WJ_CheckDistanceToAllChildren : VariableRepeatAction
{
    public OwnerVar fromObj = new();
    public Var<SceneObject?> parent = new();
    public Var<float> permissibleDistance = new();
    public Var<bool> storeResult = new();

    protected override void Work() => storeResult.Value = IsClear();

    private bool IsClear()
    {
        if (fromObj.Value?.Transform is not { } own || parent.Value?.Transform is not { } group) return true;
        for (var i = 0; i < group.ChildCount; i++)
            if (Vector2.Distance(own.Position, group.GetChild(i).Position) < permissibleDistance.Value) return false;
        return true;
    }
}

/// <summary>The same action under a second name.</summary>
public sealed class QZ_CheckDistanceToAllChilds : WJ_CheckDistanceToAllChildren;
