using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fades several objects in or out together. At the end the pictures have no tint.</summary>
public abstract class GroupFade : TimedLook
{
    /// <summary>Asks the author of the graph to choose one of <see cref="appare"/> and <see cref="dissappare"/>.</summary>
    protected const string Undecided = "Ты уже как то определись!";

    public List<OwnerVar> objs = [];
    public Var<float> timeToFinish = 0f;
    public Var<bool> appare = false, dissappare = false, recursive = false;

    private bool hasBegun;

    /// <summary>Only the first fade begins one frame late, and not the later ones, for old scenes.</summary>
    protected override bool SkipsFirstUpdate => !hasBegun;

    // When both flags are set, the fade takes half the time, for old scenes.
    protected override float Seconds => appare.Value && dissappare.Value ? timeToFinish.Value / 2 : timeToFinish.Value;

    /// <summary>Without a direction the fade stands still until the graph sets one.</summary>
    protected override bool StandsStill => !appare.Value && !dissappare.Value;

    /// <summary>The shader that a renderer gets for the fade. With null the renderer keeps its own shader.</summary>
    protected abstract Shader? FadingShader(Renderer renderer);

    /// <summary>Called when both flags are set, or neither. With both flags the group still fades in.</summary>
    protected abstract void ReportUndecided();

    /// <summary>Whether the fade leaves the renderer alone instead of giving it the next alpha.</summary>
    protected virtual bool Skips(Renderer renderer, float next) => false;

    protected override bool Begin()
    {
        // The base has read SkipsFirstUpdate by now.
        hasBegun = true;
        if (appare.Value == dissappare.Value) ReportUndecided();
        return Require(objs.Exists(HasPart));
    }

    /// <summary>The parts are looked for in every frame, so that a part which joins the group during the fade fades too.</summary>
    protected override void Show(float progress)
    {
        var next = AlphaAt(progress);
        foreach (var target in objs)
            foreach (var part in Subtree.Of(target.Value, recursive.Value))
                if (Looks.MeshOf(part) is { } renderer && !Skips(renderer, next)) Write(renderer, next, last: progress >= 1);
    }

    private void Write(Renderer renderer, float next, bool last)
    {
        renderer.SetShader(FadingShader(renderer));
        // A caption also has an alpha of its own, which may have been lowered before.
        if (appare.Value && renderer is RichText caption) caption.Alpha = 1;
        // A rounded rectangle has no colour but its tint.
        if (last && !renderer.KeepsItsShader()) renderer.Tint(Color.White);
        Fading.SetColorAlpha(renderer, next);
    }

    private bool HasPart(OwnerVar target)
    {
        foreach (var part in Subtree.Of(target.Value, recursive.Value))
            if (Looks.MeshOf(part) is { } renderer && !Skips(renderer, AlphaAt(0))) return true;
        return false;
    }

    private float AlphaAt(float progress) => appare.Value ? progress : 1 - progress;
}

/// <summary>Fades a group of pictures and captions in or out.</summary>
[AlsoNamed("FadeGroup")]
public sealed class JW_COO_AplhaSetter : GroupFade
{
    /// <summary>True gives a new shader only to pictures whose own shader cannot fade.</summary>
    public Var<bool> alphaOptional = false;

    /// <summary>Tells the graph whether all pictures get a shader that reads a separate alpha texture.</summary>
    public Var<bool> alpha = new();

    private bool AllGetAlphaTexture => !alphaOptional.Value;

    public override void Enter()
    {
        alpha.Value = AllGetAlphaTexture;
        base.Enter();
    }

    protected override void ReportUndecided() => Log.Error(Undecided);

    protected override Shader? FadingShader(Renderer renderer)
    {
        if (AllGetAlphaTexture) return Shaders.PictureWithAlphaTexture;
        // This shader has no main colour, so it has no alpha that could fade.
        var cannotFade = renderer.SharedMaterial?.Shader.Name == "KelvoUber/RGBA/T/Blend: Alpha";
        return cannotFade ? Shaders.Picture : null;
    }
}

/// <summary>Fades a group of pictures in or out. Only the first fade begins after a wait.</summary>
[AlsoNamed("FadeAfterWait")]
public sealed class JW_HOL_Appeare_Dissapeare_Wait : GroupFade
{
    /// <summary>A picture counts as invisible up to this alpha.</summary>
    private const float Invisible = 0.05f;

    public Var<float> waiting = 0f;

    /// <summary>Whether pictures fade with a shader that reads a separate alpha texture.</summary>
    public Var<bool> alpha = new();

    private float waited;

    /// <summary>This flag is never cleared, so later fades begin without a wait, for old scenes.</summary>
    private bool waitFinished;

    public override void Enter()
    {
        waited = 0;
        if (waitFinished) base.Enter();
    }

    public override void Update()
    {
        if (waitFinished)
        {
            base.Update();
            return;
        }
        waited += Time.Delta;
        if (waited < waiting.Value) return;
        waitFinished = true;
        // Only now is it known what there is to fade, since the graph may show the pictures during the wait.
        base.Enter();
    }

    protected override void ReportUndecided() => Log.Info(Undecided);

    /// <summary>A fade-out begins at alpha 1, so a picture that is already invisible would flash up.</summary>
    protected override bool Skips(Renderer renderer, float next)
    {
        var isFadingOut = !appare.Value;
        return isFadingOut && renderer.MainColor()?.a is { } present && present <= Invisible && present <= next;
    }

    protected override Shader? FadingShader(Renderer renderer)
    {
        if (renderer.HasShader("KelvoUber")) return alpha.Value ? Shaders.PictureWithAlphaTexture : Shaders.Picture;
        return renderer.HasShader("SVG") ? Shaders.VectorColor : null;
    }
}
