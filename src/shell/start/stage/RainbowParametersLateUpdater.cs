using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Lets the rainbow, whose place is a value of its material, follow an object. Clips may animate that value meanwhile.</summary>
public sealed class RainbowParametersLateUpdater : Script
{
    private const string PropertyName = "_PosSize";

    public Transform parent = null!;
    private Material material = null!;
    private Vector4 lastFrameVector, lastFrameValidVector;

    protected override void OnStart()
    {
        material = GetComponent<MeshRenderer>()!.Material!;
        lastFrameValidVector = material.GetVector(PropertyName);
    }

    protected override void OnLateUpdate()
    {
        var present = material.GetVector(PropertyName);
        // Other code has changed the value, so it becomes the new base position.
        if (present != lastFrameVector) lastFrameValidVector = present;
        lastFrameVector = lastFrameValidVector + new Vector4(parent.Position.x, parent.Position.y, 0, 0);
        material.SetVector(PropertyName, lastFrameVector);
    }
}
