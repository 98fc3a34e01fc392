using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// What both kinds of touch buttons do: pressed scale, click, wobble, then <see cref="DoTouch"/>. While one button does this, the others of
/// its kind refuse touches, unless their settings allow it.
/// </summary>
public abstract partial class TouchButton : Script
{
    public ButtonWidgetSettings widgetSettings = new();

    private bool isPressed, isWobbling;
    private int restedFrames;
    private double startTime;

    /// <summary>The scale at rest, and the step that each frame goes back to it after the wobble.</summary>
    private Vector3 initialScale = Vector3.One, deltaScale;

    /// <summary>A touch was accepted and the button has not come back to rest.</summary>
    public bool isWidgetTouch { get; private set; }

    /// <summary>The last touch has acted.</summary>
    public bool isWidgetTouchComplete { get; set; } = true;

    protected SceneObject? Widget => widgetSettings.widget;

    /// <summary>The buttons of this kind whose touch is in progress.</summary>
    private protected abstract HashSet<TouchButton> InProcess { get; }

    /// <summary>The author's scale at rest; zero takes the widget's own.</summary>
    private protected abstract Vector3 AuthoredScale { get; }

    /// <summary>Takes the present scale as that at rest.</summary>
    public void RefreshWidgetScale()
    {
        initialScale = Widget ? Widget.Transform.LocalScale : Vector3.One;
        if (AuthoredScale != Vector3.Zero) initialScale = AuthoredScale;
        deltaScale = default;
    }

    public void UpdateWidgetScale(Vector3 widgetLocalScale)
    {
        Scale(widgetLocalScale);
        RefreshWidgetScale();
    }

    public void Touch()
    {
        // A button that gets no frames could never give its turn back.
        if (!IsActiveAndEnabled) return;
        if (widgetSettings.ignoreMultiTouch && InProcess.Count > 0) return;
        if (isWidgetTouch && !isWidgetTouchComplete) return;
        if (DoBreakTouch()) return;
        DoStartTouch();
        // That may have hidden the button.
        if (!IsActiveAndEnabled) return;
        if (widgetSettings.isAudioEffect) VnAudioHelper.Click();
        // A button that is pressed, or whose last touch is still animating, does not have its resting scale.
        if (isPressed || isWidgetTouch) Scale(initialScale);
        isWidgetTouch = true;
        isWidgetTouchComplete = false;
        restedFrames = 0;
        InProcess.Add(this);
        if (!widgetSettings.isTouchEffect)
        {
            Act();
            return;
        }
        // Other code may have scaled the widget since the last touch.
        if (Widget) initialScale = Widget.Transform.LocalScale;
        startTime = Time.Now;
        isWobbling = true;
        if (widgetSettings.asyncTouch) ActSoon();
    }

    protected virtual void DoAwake() { }
    protected virtual void DoStart() { }

    /// <summary>The touch is refused when this is true.</summary>
    protected virtual bool DoBreakTouch() => !widgetSettings.canExecute;

    /// <summary>What the button is for.</summary>
    protected virtual void DoTouch() { }

    /// <summary>A touch was accepted; the click comes next.</summary>
    protected virtual void DoStartTouch() { }
    protected virtual void DoDestroy() { }

    protected sealed override void OnWake()
    {
        widgetSettings.widget ??= SceneObject;
        widgetSettings.widgetCollider = GetComponent<Collider>();
        RefreshWidgetScale();
        DoAwake();
    }

    protected sealed override void OnStart()
    {
        RefreshWidgetScale();
        DoStart();
    }

    /// <summary>A button that is hidden in the middle of its wobble must not block all others.</summary>
    protected override void OnDisable()
    {
        if (isPressed || isWidgetTouch) Scale(initialScale);
        StopAllRoutines();
        Complete();
        isWobbling = false;
        isPressed = false;
        isWidgetTouch = false;
    }

    protected sealed override void OnDestroy()
    {
        InProcess.Remove(this);
        DoDestroy();
    }

    protected override void OnLateUpdate()
    {
        if (isWidgetTouch && isWidgetTouchComplete) Rest();
        if (isWobbling) Wobble();
    }

    private void OnMouseDownMT()
    {
        if (!widgetSettings.canExecute || !IsActiveAndEnabled) return;
        // A button that acts on the press waits for no release.
        isPressed = !widgetSettings.useMouseDown;
        if (isPressed) Scale(Vector3.Scale(initialScale, widgetSettings.touchEffect.selectedScale));
        else Touch();
    }

    private void OnMouseExitMT()
    {
        if (!isWobbling && isPressed) Scale(initialScale);
        isPressed = false;
    }

    private void OnMouseUpAsButtonMT()
    {
        if (!isPressed) return;
        Scale(initialScale);
        isPressed = false;
        // A list that is dragged by the button switches useMouseDown on after the press, and then the release is no tap.
        if (!widgetSettings.useMouseDown) Touch();
    }

    /// <summary>Steps back to rest after the wobble.</summary>
    private void Rest()
    {
        if (restedFrames < widgetSettings.afterTouchSkipFrames)
        {
            if (Widget) Widget.Transform.LocalScale -= deltaScale;
            restedFrames++;
            return;
        }
        isWidgetTouch = false;
        restedFrames = 0;
        Scale(initialScale);
    }

    private void Wobble()
    {
        var effect = widgetSettings.touchEffect;
        var target = Vector3.Scale(initialScale, effect.extraScale);
        isWobbling = effect.WobbleReaction((float)(Time.Now - startTime) / effect.duration, ref target);
        if (isWobbling)
        {
            Scale(target);
            return;
        }
        if (Widget && widgetSettings.afterTouchSkipFrames > 0)
            deltaScale = (Widget.Transform.LocalScale - initialScale) / widgetSettings.afterTouchSkipFrames;
        if (widgetSettings.asyncTouch) Complete();
        else Act();
    }

    private void ActSoon()
    {
        if (widgetSettings.asyncFrameRunTouch < 1) DoTouch();
        else StartRoutine(VnRoutineHelper.WaitThenCallback(widgetSettings.asyncFrameRunTouch, DoTouch));
    }

    private void Act()
    {
        try { DoTouch(); }
        finally { Complete(); }
    }

    private void Complete()
    {
        isWidgetTouchComplete = true;
        InProcess.Remove(this);
    }

    private void Scale(Vector3 scale)
    {
        if (Widget) Widget.Transform.LocalScale = scale;
    }
}
