using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A small view for grown-ups that reports one outcome and then disappears. The close button, the backdrop and the back key close the view
/// without an answer.
/// </summary>
public abstract class GrownUpMenu(VornAppUIViewMode mode, string? goneEvent) : Script
{
    public ButtonWidget? closeButton, lockScreen;

    private OpenView? open;
    private bool finished;

    protected string menuType { get; private set; } = "";

    public void SetDesignType(string design) => menuType = design;
    public abstract void Close();

    /// <summary>Makes each touch of the button run the action.</summary>
    protected static void Connect(ButtonWidget? button, Action action)
    {
        if (!button) return;
        // If an answer needs a parental gate, the code that opened this menu shows the gate afterwards.
        button.widgetSettings.parentalGate = false;
        button.Touched += _ => action();
    }

    /// <summary>Removes the view and reports the outcome. Later outcomes are ignored.</summary>
    protected void Finish(Action report)
    {
        if (finished) return;
        finished = true;
        Dimmer.Lift(SceneObject);
        SecondClickShield.Raise();
        Destroy(SceneObject);
        report();
    }

    protected virtual void DoStart() { }
    protected virtual void DoDestroy() { }

    protected override void OnWake() => open = new(mode);

    protected override void OnStart()
    {
        Connect(closeButton, Close);
        Connect(lockScreen, Close);
        DoStart();
    }

    protected override void OnUpdate()
    {
        if (open!.TakeBackKey()) Close();
    }

    protected override void OnDestroy()
    {
        open?.Dispose();
        if (goneEvent != null) Messenger.Dispatch(goneEvent);
        DoDestroy();
    }
}

internal static class MenuViews
{
    public static readonly Vector3 LocalPositionOffset = new(0, 0, -2);

    /// <summary>
    /// Puts a copy of the template into the interface's container. Returns null when there is no template or no container.
    /// </summary>
    public static SceneObject? Show(string path, Vector3? at = null)
    {
        if (Assets.Load<SceneObject>(path) is not { } template || AppState.instance.uiContainer is not { } container) return null;
        var view = EngineObject.Clone(template, container);
        view.Transform.LocalPosition = at ?? LocalPositionOffset;
        view.Transform.LocalScale = Vector3.One;
        return view;
    }
}
