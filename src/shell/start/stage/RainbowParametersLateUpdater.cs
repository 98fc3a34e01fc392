using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Lets the rainbow, whose place is a value of its material, follow an object. Clips may animate that value meanwhile.</summary>
public sealed class RainbowParametersLateUpdater : Script
{
    private const string PropertyName = "_PosSize";

    public Transform parent = null!;
    private Material material = null!;

    /// <summary>The rainbow's own place, to which that of the object is added.</summary>
    private Vector4 basis;

    /// <summary>The sum as it was last given to the material.</summary>
    private Vector4 written;

    protected override void OnStart()
    {
        material = GetComponent<MeshRenderer>()!.Material!;
        basis = material.GetVector(PropertyName);
    }

    protected override void OnLateUpdate()
    {
        var present = material.GetVector(PropertyName);
        var wasAnimated = present != written;
        if (wasAnimated) basis = present;
        written = basis + new Vector4(parent.Position.x, parent.Position.y, 0, 0);
        material.SetVector(PropertyName, written);
    }
}
