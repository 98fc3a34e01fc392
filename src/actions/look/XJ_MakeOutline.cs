using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Draws a line around an object's pictures. With <see cref="SetOutlineByTime"/> the line appears over some seconds of real time. Otherwise
/// it is there at once, but the action never finishes, for old scenes.
/// </summary>
[AlsoNamed("DrawOutline", "XJ_CON_MakeOutline")]
public sealed class XJ_MakeOutline : MachineAction
{
    private static readonly int EightSamples = Shader.PropertyId("_Use8Samples");

    public OwnerVar GO = new();

    /// <summary>The alpha of this colour is the strength of the line.</summary>
    public Var<Color> OutlineColor = Color.Black;
    public Var<float> OutlineSize = 2f;

    /// <summary>Gives the line rounder corners.</summary>
    public Var<bool> Use8Sample = new();
    public bool isRecursive;

    /// <summary>The names of parts that get no line. Everything below these parts gets no line either.</summary>
    public ArrayVar UnprocessedObjectsNames = new();
    public Var<bool> SetOutlineByTime = new();
    public Var<float> _Time = new();

    private readonly HashSet<string?> skipped = [];
    private SceneObject? target;
    private Color color;
    private double began;
    private float seconds, fromAlpha, fromSize;
    private bool blending;

    /// <summary>The line has its final look. The action ends one frame later, for old scenes.</summary>
    private bool arrived;

    public override void Enter()
    {
        target = GO.Value;
        skipped.Clear();
        skipped.UnionWith(UnprocessedObjectsNames.Select(name => name?.ToString()));
        color = OutlineColor.Value;
        blending = SetOutlineByTime.Value;
        seconds = _Time.Value;
        began = Time.Real;
        arrived = false;

        // If the object already has a line, the blending begins with the strength and the width of that line.
        var materials = target?.ShownParts<Renderer>().Select(renderer => renderer.SharedMaterial);
        var present = materials?.FirstOrDefault(material => material?.Shader == Shaders.Outline);
        fromAlpha = present?.GetColor(OutlineParameters.ColorId).a ?? 0;
        fromSize = present?.GetFloat(OutlineParameters.SizeId) ?? 0;
        if (blending) Update();
        else Outline(target, color, OutlineSize.Value);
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

        // While the line appears, the graph may change the strength and the width of the line, but not its colour.
        var alpha = Mathf.SmoothStep(fromAlpha, OutlineColor.Value.a, progress);
        Outline(target, color.WithAlpha(alpha), Mathf.Lerp(fromSize, OutlineSize.Value, progress));
        arrived = progress >= 1;
    }

    private void Outline(SceneObject? part, Color edge, float size)
    {
        if (!part) return;
        if (Looks.RendererOf(part) is { } renderer && CanHaveLine(renderer) && renderer.Material is { } material)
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

    /// <summary>All particles of an effect are one mesh, so that a line would tear them apart.</summary>
    private static bool CanHaveLine(Renderer renderer) => renderer is not Particles && !renderer.KeepsItsShader();
}
