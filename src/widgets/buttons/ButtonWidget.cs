using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The touch button of the sprite menus: pressed scale, click, wobble, then <see cref="DoTouch"/>.
/// Two buttons pressed together never both act.
/// </summary>
public class ButtonWidget : Script
{
    private static readonly HashSet<ButtonWidget> inProcess = [];

    public ButtonWidgetSettings widgetSettings = new();

    private bool isPressed, isReaction;
    private int countFrame;
    private double startTime;
    private Vector3 initialScale = Vector3.One, deltaScale;

    static ButtonWidget() => Statics.OnReset(inProcess.Clear);

    public event Action<ButtonWidget>? Touched;

    /// <summary>Buttons whose touch is in progress.</summary>
    public static int countTouchInProcess => inProcess.Count;

    /// <summary>A touch was accepted and the button has not come back to rest.</summary>
    public bool isWidgetTouch { get; private set; }

    /// <summary>The last touch has acted.</summary>
    public bool isWidgetTouchComplete { get; set; } = true;

    protected SceneObject? Widget => widgetSettings.widget;

    public static void ResetTouchInProcess() => inProcess.Clear();

    /// <summary>Takes the present scale as that at rest.</summary>
    public void RefreshWidgetScale()
    {
        var own = widgetSettings.touchEffect.initialScale;
        initialScale = own != Vector3.Zero ? own : Widget ? Widget.Transform.LocalScale : Vector3.One;
        deltaScale = default;
    }

    public void UpdateWidgetScale(Vector3 widgetLocalScale)
    {
        Scale(widgetLocalScale);
        RefreshWidgetScale();
    }

    public void UpdateWidgetScale(Vector3 widgetLocalScale, Vector3 effectInitialScale)
    {
        widgetSettings.touchEffect.initialScale = effectInitialScale;
        UpdateWidgetScale(widgetLocalScale);
    }

    public void Touch()
    {
        if (widgetSettings.ignoreMultiTouch && countTouchInProcess > 0) return;
        if (isWidgetTouch && !isWidgetTouchComplete) return;
        if (DoBreakTouch()) return;
        DoStartTouch();
        if (widgetSettings.isAudioEffect) VnAudioHelper.Click();
        (isWidgetTouch, isWidgetTouchComplete) = (true, false);
        inProcess.Add(this);
        if (!widgetSettings.isTouchEffect) Act();
        else
        {
            if (Widget) initialScale = Widget.Transform.LocalScale;
            (startTime, isReaction) = (Time.Now, true);
            if (widgetSettings.asyncTouch) ActSoon();
        }
    }

    protected virtual void DoAwake() { }
    protected virtual void DoStart() { }

    /// <summary>True refuses the touch.</summary>
    protected virtual bool DoBreakTouch() => !widgetSettings.canExecute;

    /// <summary>What the button is for. The base tells its listeners.</summary>
    protected virtual void DoTouch() => Touched?.Invoke(this);

    /// <summary>A touch was accepted; the click comes next.</summary>
    protected virtual void DoStartTouch() { }
    protected virtual void DoDestroy() { }

    protected sealed override void OnWake()
    {
        widgetSettings.widget ??= SceneObject;
        widgetSettings.Find(SceneObject);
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
        if (isReaction || !isWidgetTouchComplete) Scale(initialScale);
        StopAllRoutines();
        Complete();
        (isReaction, isPressed, isWidgetTouch) = (false, false, false);
    }

    protected sealed override void OnDestroy()
    {
        inProcess.Remove(this);
        DoDestroy();
    }

    protected override void OnLateUpdate()
    {
        if (isWidgetTouch && isWidgetTouchComplete) Rest();
        if (isReaction) Wobble();
    }

    private void OnMouseDownMT()
    {
        if (!widgetSettings.canExecute) return;
        if (widgetSettings.useMouseDown) Touch();
        else Scale(Vector3.Scale(initialScale, widgetSettings.touchEffect.selectedScale));
        isPressed = true;
    }

    private void OnMouseExitMT()
    {
        if (!widgetSettings.useMouseDown && !isReaction && isPressed) Scale(initialScale);
        isPressed = false;
    }

    private void OnMouseUpAsButtonMT()
    {
        if (widgetSettings.useMouseDown || !isPressed) return;
        isPressed = false;
        Scale(initialScale);
        Touch();
    }

    /// <summary>Steps back to rest after the wobble.</summary>
    private void Rest()
    {
        if (countFrame < widgetSettings.afterTouchSkipFrames)
        {
            if (Widget) Widget.Transform.LocalScale -= deltaScale;
            countFrame++;
            return;
        }
        (isWidgetTouch, countFrame) = (false, 0);
        Scale(initialScale);
    }

    private void Wobble()
    {
        var effect = widgetSettings.touchEffect;
        var target = Vector3.Scale(initialScale, effect.extraScale);
        isReaction = effect.WobbleReaction((float)(Time.Now - startTime) / effect.duration, ref target);
        if (isReaction)
        {
            Scale(target);
            return;
        }
        if (Widget && widgetSettings.afterTouchSkipFrames > 0) deltaScale = (Widget.Transform.LocalScale - initialScale) / widgetSettings.afterTouchSkipFrames;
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
        inProcess.Remove(this);
    }

    private void Scale(Vector3 scale)
    {
        if (Widget) Widget.Transform.LocalScale = scale;
    }

    public sealed class ButtonWidgetSettings
    {
        /// <summary>What is scaled; none is the button itself.</summary>
        public SceneObject? widget;

        /// <summary>Buttons that lead to what is for grown-ups ask the gate first.</summary>
        public bool parentalGate = true;
        public bool isAudioEffect = true;

        /// <summary>Acts on the press, not on the release.</summary>
        public bool useMouseDown;
        public bool isTouchEffect = true;
        public TouchEffectParameters touchEffect = new();
        public bool showAdvncedMode;
        public int afterTouchSkipFrames;

        /// <summary>Refuses a touch while any other is in progress.</summary>
        public bool ignoreMultiTouch = true;

        /// <summary>Acts while the wobble plays.</summary>
        public bool asyncTouch;
        public int asyncFrameRunTouch = 2;

        [Authored] private bool _canExecute = true;
        private Collider? widgetCollider;

        /// <summary>Off: the button gets no touches.</summary>
        public bool canExecute
        {
            get => _canExecute;
            set
            {
                _canExecute = value;
                if (widgetCollider) widgetCollider.Enabled = value;
            }
        }

        internal void Find(SceneObject button) => widgetCollider = button.GetComponent<Collider>();
    }
}
