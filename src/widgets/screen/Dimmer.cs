using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Darkens the scene behind a view. The shade fades in when the view appears, and fades out when the view is closed.</summary>
[Needs(typeof(MeshRenderer))]
public sealed class Dimmer : Script
{
    private const float FadeSeconds = 0.2f;

    /// <summary>
    /// Call this just before the view is destroyed. A copy of the shade stays for a moment and fades out. The view itself can be destroyed
    /// at once, so the next touch already reaches the scene.
    /// </summary>
    public static void Lift(SceneObject view) => view.GetComponentInChildren<Dimmer>()?.LeaveShade();

    protected override void OnStart()
    {
        var material = GetComponent<MeshRenderer>()!.Material!;
        var full = material.Color.a;
        material.Color = material.Color.WithAlpha(0);
        material.AlphaTo(full, FadeSeconds).InRealTime();
    }

    private void LeaveShade()
    {
        var shade = new SceneObject("Shade") { Layer = SceneObject.Layer };
        shade.Transform.Position = Transform.Position;
        shade.Transform.LocalScale = Transform.WorldScale;
        shade.AddComponent<MeshFilter>().SharedMesh = GetComponent<MeshFilter>()?.SharedMesh;
        var material = new Material(GetComponent<MeshRenderer>()!.Material!);
        shade.AddComponent<MeshRenderer>().SharedMaterial = material;
        material.AlphaTo(0, FadeSeconds).InRealTime().Then(() => Destroy(shade));
    }
}
