using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.FoodMap;

public sealed class GetChildren : InstantAction
{
    public Var<SceneObject?> parentObject = new();
    public ArrayVar resultArr = new();

    protected override void Work() => resultArr.Set(parentObject.Value?.GetRootChild() ?? []);
}

/// <summary>Stores the direct children of rootObject that have children themselves.</summary>
public sealed class GetObjectsWithChildren : InstantAction
{
    public OwnerVar rootObject = new();
    public ArrayVar result = new();

    protected override void Work() => result.Set((rootObject.Value?.GetRootChild() ?? []).Where(child => child.Transform.ChildCount > 0));
}

/// <summary>
/// Among the direct children with the given name, finds the one that is nearest to centerObject. If no child has the name, result keeps its
/// value and resultDistance becomes float.MaxValue.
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

/// <summary>Sends OnCloseToTarget in every frame, once for each watched object that is near. The action never finishes.</summary>
public sealed class TrackSceneObjectDistance : MachineAction
{
    public OwnerVar ownerObject = new();
    public Var<SceneObject?> referenceObject = new(), parentToSearchIn = new();
    public Var<string> nameToSearch = "";

    /// <summary>
    /// If this is on, only <see cref="referenceObject"/> is watched. Otherwise the children of <see cref="parentToSearchIn"/> with the name
    /// <see cref="nameToSearch"/> are watched.
    /// </summary>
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
