using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Lets the rainbow, whose place is a value of its material, follow an object. Clips may animate that value meanwhile.</summary>
public sealed class RainbowParametersLateUpdater : Script
{
    private const string PropertyName = "_PosSize";

    public Transform parent = null!;
    private Material material = null!;

    /// <summary>What was written last, and the place without the object's that it was made of.</summary>
    private Vector4 written, basis;

    protected override void OnStart()
    {
        material = GetComponent<MeshRenderer>()!.Material!;
        basis = material.GetVector(PropertyName);
    }

    protected override void OnLateUpdate()
    {
        var present = material.GetVector(PropertyName);
        // A clip has changed the value, so the object's place is added to the new one.
        if (present != written) basis = present;
        written = basis + new Vector4(parent.Position.x, parent.Position.y, 0, 0);
        material.SetVector(PropertyName, written);
    }
}
