using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Dims what lies behind a view, gently on the way in and on the way out.</summary>
[Needs(typeof(MeshRenderer))]
public sealed class Dimmer : Script
{
    private const float FadeSeconds = 0.2f;

    /// <summary>
    /// Call it when the view goes. The view may go at once, so that the next touch reaches the scene: only a shade stays a moment.
    /// </summary>
    public static void Lift(SceneObject view) => view.GetComponentInChildren<Dimmer>()?.LeaveShade();

    protected override void OnStart()
    {
        var material = GetComponent<MeshRenderer>()!.Material!;
        var full = material.Color.a;
        material.Color = material.Color.WithAlpha(0);
        material.AlphaTo(full, FadeSeconds);
    }

    private void LeaveShade()
    {
        var shade = new SceneObject("Shade");
        shade.Transform.Position = Transform.Position;
        shade.Transform.LocalScale = Transform.WorldScale;
        shade.AddComponent<MeshFilter>().SharedMesh = GetComponent<MeshFilter>()?.SharedMesh;
        var material = new Material(GetComponent<MeshRenderer>()!.Material!);
        shade.AddComponent<MeshRenderer>().SharedMaterial = material;
        material.AlphaTo(0, FadeSeconds);
        Destroy(shade, FadeSeconds);
    }
}
