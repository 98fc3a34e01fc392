using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Lets a widget of a sprite menu wobble when it is pressed, or when a held pointer slides onto it.</summary>
public sealed class WidgetWobbleReaction : Script
{
    public float Duration = 0.5f;
    public int Cycles = 5;
    public float PowerDecay = 1, Amplitude = 0.125f;

    /// <summary>The widget is always scaled by this factor, also when it does not wobble.</summary>
    public Vector2 ExtraScale = Vector2.One;

    /// <summary>The shortest time between the starts of two wobbles, as a share of <see cref="Duration"/>.</summary>
    public float RefractoryTime = 0.5f;

    /// <summary>While this is true, no new wobble starts.</summary>
    public bool Locked;

    /// <summary>
    /// If true, the widget wobbles only when it is pressed. If false, it also wobbles when a held pointer slides onto it.
    /// </summary>
    public bool ReactToClickOnly;

    private SpriteGUIWidget? widget;
    private Vector2 initialScale = Vector2.One;
    private double startTime;

    public bool IsReacting { get; private set; }

    /// <summary>True in the frame in which a wobble starts.</summary>
    [NotCopied] public bool ReactionStarted { get; set; }

    /// <summary>True in the frame in which a wobble ends.</summary>
    [NotCopied] public bool ReactionEnded { get; set; }

    /// <summary>
    /// True if no wobble runs, and also in the frame in which a wobble starts. So other code that answers the same press still finds the
    /// widget ready.
    /// </summary>
    public bool IsReady => !IsReacting || ReactionStarted;

    public void TriggerReaction()
    {
        if (Locked || Time.Now - startTime <= RefractoryTime * Duration) return;
        IsReacting = true;
        ReactionStarted = true;
        startTime = Time.Now;
    }

    protected override void OnStart()
    {
        widget = GetComponent<SpriteGUIWidget>();
        if (widget) initialScale = widget.NormalizationScale;
    }

    protected override void OnUpdate()
    {
        if (!widget) return;
        ReactionStarted = false;
        ReactionEnded = false;
        if (IsMeant()) TriggerReaction();
        var scale = Vector2.Scale(initialScale, ExtraScale);
        var t = (float)(Time.Now - startTime) / Duration;
        if (IsReacting && t < 1)
        {
            var stretch = TouchEffectParameters.Wobble(t, Amplitude, Cycles, PowerDecay);
            scale = Vector2.Scale(scale, new(1 + stretch, 1 - stretch));
        }
        else if (IsReacting)
        {
            IsReacting = false;
            ReactionEnded = true;
        }
        widget.NormalizationScale = scale;
    }

    private bool IsMeant()
    {
        if (SpriteGUIController.Instance is not { Alive: true } menus || MouseEmulator.Instance is not { Alive: true } pointer)
            return false;
        if (menus.WidgetUnderMouse != widget) return false;
        if (pointer.GetButtonDown(0)) return true;
        if (!pointer.GetButton(0)) return false;
        var hasSlidOntoWidget = menus.PrevWidgetUnderMouse != widget;
        if (!ReactToClickOnly) return hasSlidOntoWidget;
        // With ReactToClickOnly, a press still counts in the next frame.
        var wasPressedInLastFrame = menus.ClickedWidget == widget;
        return wasPressedInLastFrame;
    }
}

/// <summary>
/// When a widget of a sprite menu is pressed, it spins and slows down to a stop. With <see cref="rotateTextures"/> it does not spin, but
/// shows its pictures one after another.
/// </summary>
public sealed class WidgetSwirlReaction : Script
{
    public float Duration = 0.5f, PowerDecay = 1;

    /// <summary>
    /// The speed at the start, in degrees per second. With <see cref="rotateTextures"/>, it counts how often per second all pictures are
    /// shown.
    /// </summary>
    public float Speed = 2000;

    /// <summary>The value is stored and has no effect. Each press starts the spin anew.</summary>
    public float RefractoryTime = 1;
    public bool rotateTextures;
    public Texture[] textures = [];

    private SpriteGUIWidget? widget;
    private double startTime;
    private float roundShare;

    public bool IsReacting { get; private set; }

    /// <summary>True in the frame in which the spin ends.</summary>
    [NotCopied] public bool ReactionEnded { get; set; }

    public void TriggerReaction()
    {
        IsReacting = true;
        startTime = Time.Now;
    }

    protected override void OnStart() => widget = GetComponent<SpriteGUIWidget>();

    protected override void OnUpdate()
    {
        if (!widget) return;
        if (IsMeant()) TriggerReaction();
        ReactionEnded = false;
        if (!IsReacting) return;
        var t = (float)(Time.Now - startTime) / Duration;
        if (t < 1) Turn(Speed * (1 - MathF.Pow(t, PowerDecay)) * Time.Delta);
        else
        {
            IsReacting = false;
            ReactionEnded = true;
        }
    }

    private void Turn(float step)
    {
        if (!rotateTextures)
        {
            Transform.LocalEulerAngles += new Vector3(0, 0, step);
            return;
        }
        if (textures.Length == 0 || GetComponent<Renderer>()?.Material is not { } material) return;
        roundShare = Mathf.Repeat(roundShare + step, 1);
        material.MainTexture = textures[(int)(roundShare * textures.Length)];
    }

    private bool IsMeant()
    {
        if (SpriteGUIController.Instance is not { Alive: true } menus || MouseEmulator.Instance is not { Alive: true } pointer)
            return false;
        if (menus.WidgetUnderMouse != widget) return false;
        if (pointer.GetButtonDown(0)) return true;
        // A press still counts in the next frame.
        var wasPressedInLastFrame = menus.ClickedWidget == widget;
        return pointer.GetButton(0) && wasPressedInLastFrame;
    }
}
