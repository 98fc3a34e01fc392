using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The base class of both kinds of touch buttons. A touched button clicks and wobbles, and then <see cref="DoTouch"/> runs. Meanwhile, the
/// other buttons of the same kind refuse touches, unless their settings allow them.
/// </summary>
public abstract partial class TouchButton : Script
{
    public ButtonWidgetSettings widgetSettings = new();

    private bool isPressed, isWobbling;
    private int restedFrames;
    private double startTime;

    /// <summary>The factor by which this button stretches the widget at present. It is 1 at rest.</summary>
    private Vector3 stretch = Vector3.One;

    /// <summary>True from an accepted touch until the widget is back at its scale at rest.</summary>
    public bool isWidgetTouch { get; private set; }

    /// <summary>False from an accepted touch until the button has acted and its wobble is over.</summary>
    public bool isWidgetTouchComplete { get; set; } = true;

    /// <summary>Whether the widget may be stretched by a press or a wobble.</summary>
    internal bool IsTouched => isPressed || isWidgetTouch;

    protected SceneObject? Widget => widgetSettings.widget;

    private StretchedObject? StretchedWidget => Widget ? StretchedObject.Of(Widget) : null;

    /// <summary>The buttons of the same kind that handle a touch at present.</summary>
    private protected abstract HashSet<TouchButton> InProcess { get; }

    /// <summary>The scale at rest that the scene's author has set. Zero means that the widget's own scale is taken.</summary>
    private protected abstract Vector3 AuthoredScale { get; }

    /// <summary>Makes the widget's present scale its scale at rest, unless the scene's author has set one.</summary>
    public void RefreshWidgetScale()
    {
        StretchedWidget?.TakeScale();
        if (AuthoredScale != Vector3.Zero) StretchedWidget?.SetScaleAtRest(AuthoredScale);
    }

    public void UpdateWidgetScale(Vector3 widgetLocalScale)
    {
        if (Widget) Widget.Transform.LocalScale = widgetLocalScale;
        RefreshWidgetScale();
    }

    public void Touch()
    {
        // An inactive button gets no frames. It could never finish the touch, and would block the other buttons for ever.
        if (!IsActiveAndEnabled) return;
        if (widgetSettings.ignoreMultiTouch && InProcess.Count > 0) return;
        // The button has not finished its last touch. isWidgetTouchComplete alone does not show this, because other code can
        // set it to false while the button is at rest.
        if (isWidgetTouch && !isWidgetTouchComplete) return;
        if (DoBreakTouch()) return;
        DoStartTouch();
        // DoStartTouch may have hidden the button.
        if (!IsActiveAndEnabled) return;
        if (widgetSettings.isAudioEffect) VnAudioHelper.Click();
        // While the button is pressed, or returns from its last wobble, the widget is not at its scale at rest.
        if (IsTouched) Stretch(Vector3.One);
        isWidgetTouch = true;
        isWidgetTouchComplete = false;
        restedFrames = 0;
        InProcess.Add(this);
        if (widgetSettings.isTouchEffect) BeginWobble();
        else Act();
    }

    protected virtual void DoAwake() { }
    protected virtual void DoStart() { }

    /// <summary>If the result is true, the touch is refused.</summary>
    protected virtual bool DoBreakTouch() => !widgetSettings.canExecute;

    /// <summary>Subclasses do here what the button is for.</summary>
    protected virtual void DoTouch() { }

    /// <summary>Runs at once when a touch is accepted, before the click sounds.</summary>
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
        // Other components may have scaled the widget since OnWake.
        RefreshWidgetScale();
        DoStart();
    }

    /// <summary>If a button is hidden in the middle of its wobble, its touch must end here, or it would block the other buttons.</summary>
    protected override void OnDisable()
    {
        if (IsTouched) Stretch(Vector3.One);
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
        if (widgetSettings.useMouseDown)
        {
            // Other code can set useMouseDown while a finger already presses the button. That earlier press ends here.
            if (isPressed) Stretch(Vector3.One);
            isPressed = false;
            Touch();
            return;
        }
        isPressed = true;
        Stretch(widgetSettings.touchEffect.selectedScale);
    }

    private void OnMouseExitMT()
    {
        // During a wobble, the method Wobble sets the scale.
        if (!isWobbling && isPressed) Stretch(Vector3.One);
        isPressed = false;
    }

    /// <summary>Also comes when the press is broken off, for example because the window has lost the focus.</summary>
    private void OnMouseUpMT() => OnMouseExitMT();

    private void OnMouseUpAsButtonMT()
    {
        if (!isPressed) return;
        Stretch(Vector3.One);
        isPressed = false;
        // Other code can set useMouseDown while a finger presses the button. Such a press does nothing.
        if (!widgetSettings.useMouseDown) Touch();
    }

    /// <summary>Brings the widget back to its scale at rest after the wobble, over several frames if the settings say so.</summary>
    private void Rest()
    {
        var framesLeft = widgetSettings.afterTouchSkipFrames - restedFrames;
        if (framesLeft > 0)
        {
            Stretch(Vector3.Lerp(stretch, Vector3.One, 1f / framesLeft));
            restedFrames++;
            return;
        }
        isWidgetTouch = false;
        restedFrames = 0;
        Stretch(Vector3.One);
    }

    private void BeginWobble()
    {
        StretchedWidget?.TakeScale();
        startTime = Time.Now;
        isWobbling = true;
        if (widgetSettings.asyncTouch) ActSoon();
    }

    private void Wobble()
    {
        var effect = widgetSettings.touchEffect;
        var next = effect.extraScale;
        isWobbling = effect.WobbleReaction((float)(Time.Now - startTime) / effect.duration, ref next);
        if (isWobbling)
        {
            Stretch(next);
            return;
        }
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

    /// <summary>Gives the widget its scale at rest times a factor.</summary>
    private void Stretch(Vector3 factor)
    {
        stretch = factor;
        StretchedWidget?.StretchByTouch(factor);
    }
}
