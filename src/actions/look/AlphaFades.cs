using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// The base of fades in and out by two flags. A fade-in starts from alpha 0 and a fade-out from alpha 1, whatever alpha the objects had.
/// </summary>
public abstract class AppearDisappear : TimedLook
{
    public OwnerVar[] objs = [];
    public Var<float> timeToFinish = new();

    /// <summary>
    /// With <see cref="appare"/> the objects fade in, and with <see cref="dissappare"/> they fade out. When both are true, they fade in.
    /// </summary>
    public Var<bool> appare = new(), dissappare = new();
    public Var<bool> recursive = new();

    /// <summary>Becomes true on entry, for the graph to read.</summary>
    public Var<bool> alpha = new();

    protected override float Seconds => timeToFinish.Value;

    /// <summary>Some of the fades take half the time when both flags are set, for old scenes.</summary>
    protected float SharedSeconds => appare.Value && dissappare.Value ? timeToFinish.Value / 2 : timeToFinish.Value;

    public override void Enter()
    {
        alpha.Value = true;
        if (appare.Value == dissappare.Value) ReportUndecided();
        base.Enter();
    }

    protected override bool Begin() => (appare.Value || dissappare.Value) && objs.Any(HasPart);

    protected override void Show(float progress)
    {
        var value = appare.Value ? progress : 1 - progress;
        foreach (var target in objs)
            foreach (var part in Subtree.Of(target.Value, recursive.Value))
                if (Looks.MeshOf(part) is { } renderer && Takes(renderer)) Write(renderer, value, last: progress >= 1);
    }

    /// <summary>
    /// Called when both flags are set, or neither. The Russian message means "make up your mind". Each class keeps the spelling and the
    /// level of its old message.
    /// </summary>
    protected virtual void ReportUndecided() => Log.Info("Ты уже как то определись!");
    protected virtual bool Takes(Renderer renderer) => true;
    protected virtual void Write(Renderer renderer, float value, bool last) => Fading.SetColorAlpha(renderer, value);

    private bool HasPart(OwnerVar target)
    {
        foreach (var part in Subtree.Of(target.Value, recursive.Value))
            if (Looks.MeshOf(part) is { } renderer && Takes(renderer)) return true;
        return false;
    }
}

/// <summary>Fades captions with their drop shadows, and the pictures among them, in or out.</summary>
[AlsoNamed("FadeCaption")]
public sealed class XJ_AppDissappRichText : AppearDisappear
{
    private static readonly int UnderlayColor = Shader.PropertyId("_UnderlayColor");
    private static readonly Shader MobileText = Shader.Find(RichTextBase.MobileShaderName)!;

    protected override float Seconds => SharedSeconds;
    protected override void ReportUndecided() => Log.Error("Ты уже как то определись!");

    protected override void Write(Renderer renderer, float value, bool last)
    {
        if (renderer is RichText { FontMaterial: var material })
        {
            // This shader has the colours of the letters and of their shadow, which both fade.
            material.Shader = MobileText;
            material.SetColor(UnderlayColor, material.GetColor(UnderlayColor).WithAlpha(value));
        }
        else renderer.SetShader(Shaders.PictureWithAlphaTexture);
        Fading.SetColorAlpha(renderer, value);
    }
}

/// <summary>Fades objects in or out over some seconds, whatever their shaders. The usual choice.</summary>
[AlsoNamed("FadeInOrOut")]
public sealed class JD3_WJ_AppareDissappareGO : TimedLook
{
    public enum appearDisappear { Appear, Disappear }

    public OwnerVar[] sceneObjects = [];
    public Var<float> timeToFinish = new();
    public appearDisappear mode;
    public Var<bool> recursive = new();

    private SceneObject?[] targets = [];

    protected override float Seconds => timeToFinish.Value;
    protected override bool SkipsFirstUpdate => false;
    protected override void ReportNoTime() => Log.Error("Use SetAlpha action");

    protected override bool Begin()
    {
        targets = Array.ConvertAll(sceneObjects, target => target.Value);
        return targets.Any(target => target);
    }

    protected override void Show(float progress)
    {
        var alpha = mode == appearDisappear.Appear ? progress : 1 - progress;
        foreach (var target in targets) Fading.FadeColor(target, alpha, recursive.Value);
    }
}
