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
    private Vector4 basis;

    /// <summary>The last known value of the material. When the material has another value, a clip has animated it.</summary>
    private Vector4 written;

    protected override void OnStart()
    {
        material = GetComponent<MeshRenderer>()!.Material!;
        basis = material.GetVector(PropertyName);
        written = basis;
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
