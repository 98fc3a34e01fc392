using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Lets the rainbow follow an object. The rainbow's position is a value in its material, and clips can animate this value.
/// </summary>
public sealed class RainbowParametersLateUpdater : Script
{
    private const string PropertyName = "_PosSize";

    public Transform parent = null!;
    private Material material = null!;

    /// <summary>The rainbow's position before the object's position is added.</summary>
    private Vector2 basis;

    /// <summary>The last known position in the material. Where the material has another value, a clip has animated it.</summary>
    private Vector2 written;

    protected override void OnStart()
    {
        material = GetComponent<MeshRenderer>()!.Material!;
        var present = material.GetVector(PropertyName);
        basis = new(present.x, present.y);
        written = basis;
    }

    protected override void OnLateUpdate()
    {
        var present = material.GetVector(PropertyName);
        // A clip may animate only one of the coordinates. The other one then still includes the object's position.
        if (present.x != written.x) basis.x = present.x;
        if (present.y != written.y) basis.y = present.y;
        written = basis + new Vector2(parent.Position.x, parent.Position.y);
        material.SetVector(PropertyName, present with { x = written.x, y = written.y });
    }
}
