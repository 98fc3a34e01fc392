using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Destroys or hides the parts of every face below an object.</summary>
public abstract class FaceRemoval : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> DisactiveFace = false;

    protected abstract bool Removes(string name);

    protected override void Work()
    {
        foreach (var part in Subtree.Below(sceneObject.Value))
        {
            if (!Removes(part.Name)) continue;
            if (DisactiveFace.Value) part.SetActive(false);
            else EngineObject.Destroy(part);
        }
    }
}

/// <summary>Removes the mouth and the eyes, but not the cheeks.</summary>
public sealed class DestroyFace : FaceRemoval
{
    protected override bool Removes(string name) => name is Rig.Mouth or Rig.EyeR or Rig.EyeL;
}

public sealed class WJ_DestroyFace : FaceRemoval
{
    public string[] foodFace = [Rig.Mouth, Rig.EyeR, Rig.EyeL, Rig.CheekL, Rig.CheekR];

    protected override bool Removes(string name) => foodFace.Contains(name);
}
