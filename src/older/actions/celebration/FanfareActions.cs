using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stops a running celebration without its finish event. With <see cref="DestroyFanfares"/> the celebration's controller is destroyed too.
/// </summary>
public sealed class ZX_FindAndDestroyFanfares : InstantAction
{
    public Var<bool> DestroyFanfares = false;

    protected override void Work()
    {
        var controller = Search.First<Omnix_fanfares_controller>();
        controller?.Stop();
        if (DestroyFanfares.Value) EngineObject.Destroy(controller);
    }
}

/// <summary>Chooses a random start below the view, at some distance from the previous start, and a target above the view.</summary>
[AlsoNamed("Omnix_FanfaresControl", "JD3_Omnix_FanfaresControl")]
public sealed class JD2_Omnix_FanfaresControl : InstantAction
{
    private const int MostDraws = 300;

    /// <summary>Heights above the middle of the view. The height 1 is the upper edge, and -1 is the lower edge.</summary>
    private const float StartHeight = -1.7f, TargetHeight = 1.2f;

    /// <summary>Holds the previous start before the draw, and the new start after the draw.</summary>
    public Var<Vector3> resultPosition = new();
    public Var<float> distsance = 0f;
    public Var<Vector3> moveToPos = new();

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var middle = camera.Transform.Position;
        var half = camera.HalfView();
        var start = Vector3.Zero;
        var farthest = float.MinValue;
        var wanted = distsance.Value;

        // The first draw that is far enough from the previous start is taken. If no draw is far enough, the farthest draw is taken.
        for (var i = 0; i < MostDraws; i++)
        {
            var aside = Rng.Range(-half.x, half.x);
            var depth = Rng.Range(2f, 15f);
            var drawn = middle + new Vector3(aside, StartHeight * half.y, depth);
            var distance = Vector3.Distance(drawn, resultPosition.Value);
            if (distance <= farthest) continue;
            start = drawn;
            farthest = distance;
            if (distance > wanted) break;
        }
        resultPosition.Value = start;

        // The target is not exactly above the start, so the object flies at a slight slant. The slant is greater for a start far from the
        // middle of the view.
        var targetX = middle.x + (start.x - middle.x) * Rng.Range(0.7f, 1.3f);
        moveToPos.Value = new(targetX, middle.y + TargetHeight * half.y, start.z);
    }
}

/// <summary>Gives all hue-shifting materials of an object one of the listed hues. If no hues are listed, the hue is random.</summary>
public sealed class Omnix_SetFanfareColor : InstantAction
{
    public OwnerVar sceneObject = new();
    public List<Var<float>> Hparameter = [];

    protected override void Work()
    {
        var hue = Hparameter.Count == 0 ? Rng.Value : Rng.Pick(Hparameter).Value;
        foreach (var renderer in sceneObject.Value?.ShownParts<MeshRenderer>() ?? [])
            if (renderer.HasShader("HSV")) renderer.Material!.SetFloat("_H", hue);
    }
}
