using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Draws a line around an object's pictures, at once (then it never finishes) or blended in real time. The line stays.</summary>
[AlsoNamed("XJ_CON_MakeOutline")]
public sealed class XJ_MakeOutline : MachineAction
{
    private static readonly int EightSamples = Shader.PropertyId("_Use8Samples");

    public OwnerVar GO = new();

    /// <summary>Its alpha is the line's strength.</summary>
    public Var<Color> OutlineColor = new();
    public Var<float> OutlineSize = new();

    /// <summary>Gives the line rounder corners.</summary>
    public Var<bool> Use8Sample = new();
    public bool isRecursive;

    /// <summary>Parts that get no line, nor does anything below them.</summary>
    public ArrayVar UnprocessedObjectsNames = new();
    public Var<bool> SetOutlineByTime = new();
    public Var<float> _Time = new();

    private readonly HashSet<string?> skipped = [];
    private Color color;
    private double began;
    private float seconds, fromAlpha, fromSize;
    private bool blending;

    /// <summary>The line has its final look, and the action finishes in the next frame.</summary>
    private bool arrived;

    public override void Enter()
    {
        skipped.Clear();
        skipped.UnionWith(UnprocessedObjectsNames.Select(name => name?.ToString()));
        color = OutlineColor.Value;
        blending = SetOutlineByTime.Value;
        seconds = _Time.Value;
        began = Time.Real;
        arrived = false;

        // A line that is there already is where the blending begins.
        var present =
            GO.Value?.GetComponentsInChildren<Renderer>().Select(r => r.SharedMaterial).FirstOrDefault(m => m?.Shader == Shaders.Outline);
        fromAlpha = present?.GetColor(OutlineParameters.ColorId).a ?? 0;
        fromSize = present?.GetFloat(OutlineParameters.SizeId) ?? 0;
        if (blending) Update();
        else Outline(GO.Value, color, OutlineSize.Value);
    }

    public override void Update()
    {
        if (arrived)
        {
            Finish();
            return;
        }
        if (!blending) return;
        var progress = Mathf.Progress(Time.Real - began, seconds);

        // The graph may change the line's strength and width meanwhile, but not its colour.
        var alpha = Mathf.SmoothStep(fromAlpha, OutlineColor.Value.a, progress);
        Outline(GO.Value, color.WithAlpha(alpha), Mathf.Lerp(fromSize, OutlineSize.Value, progress));
        arrived = progress >= 1;
    }

    private void Outline(SceneObject? part, Color edge, float size)
    {
        if (!part) return;
        if (Looks.RendererOf(part) is { } renderer && !renderer.NeedsOwnShader() && renderer.Material is { } material)
        {
            material.Shader = Shaders.Outline;
            if (Use8Sample.Value) material.SetFloat(EightSamples, 1);
            material.SetColor(OutlineParameters.ColorId, edge);
            material.SetFloat(OutlineParameters.SizeId, size);
        }
        if (!isRecursive) return;
        for (var i = 0; i < part.Transform.ChildCount; i++)
        {
            var child = part.Transform.GetChild(i).SceneObject;
            if (!skipped.Contains(child.Name)) Outline(child, edge, size);
        }
    }
}
