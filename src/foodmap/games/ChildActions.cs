using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.FoodMap;

public sealed class GetChildren : InstantAction
{
    public Var<SceneObject?> parentObject = new();
    public ArrayVar resultArr = new();

    protected override void Work() => resultArr.Set(parentObject.Value?.GetRootChild() ?? []);
}

/// <summary>The direct children that have children themselves.</summary>
public sealed class GetObjectsWithChildren : InstantAction
{
    public OwnerVar rootObject = new();
    public ArrayVar result = new();

    protected override void Work() => result.Set((rootObject.Value?.GetRootChild() ?? []).Where(child => child.Transform.ChildCount > 0));
}

/// <summary>
/// Finds the nearest among the direct children of a name. Without one the result stays, and the distance is the largest float.
/// </summary>
public sealed class GetNearestSceneObjectWithName : InstantAction
{
    public OwnerVar centerObject = new();
    public Var<SceneObject?> parentObjectToSearchIn = new(), result = new();
    public Var<string> nameToSearch = "";
    public Var<float> resultDistance = new();

    protected override void Work()
    {
        var minDistance = float.MaxValue;
        foreach (var child in parentObjectToSearchIn.Value?.GetRootChild() ?? [])
        {
            if (child.Name != nameToSearch.Value || centerObject.Value is not { } center) continue;
            var distance = Vector3.Distance(center.GetPosition(), child.GetPosition());
            if (distance < minDistance)
            {
                minDistance = distance;
                result.Value = child;
            }
        }
        resultDistance.Value = minDistance;
    }
}

/// <summary>Sends its event in every frame for each watched object that is near. Never finishes.</summary>
public sealed class TrackSceneObjectDistance : MachineAction
{
    public OwnerVar ownerObject = new();
    public Var<SceneObject?> referenceObject = new(), parentToSearchIn = new();
    public Var<string> nameToSearch = "";

    /// <summary>Watches <see cref="referenceObject"/> alone, not the named children of the parent.</summary>
    public Var<bool> isUnique = false;
    public Var<float> distanceThreshold = 0f;
    public string? OnCloseToTarget;

    private SceneObject?[] tracked = [];

    public override void Enter()
    {
        var children = parentToSearchIn.Value?.GetRootChild() ?? [];
        if (isUnique.Value) tracked = [referenceObject.Value];
        else tracked = [.. children.Where(child => child.Name == nameToSearch.Value)];
    }

    public override void Update()
    {
        if (ownerObject.Value is not { } center) return;
        foreach (var other in tracked)
            if (other && Vector3.Distance(center.GetPosition(), other.GetPosition()) <= distanceThreshold.Value) Send(OnCloseToTarget);
    }
}
