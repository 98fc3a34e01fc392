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

    /// <summary>The button shows no gate of its own. Whoever opened this menu decides whether a gate follows the answer.</summary>
    protected static void OnTouch(ButtonWidget? button, Action touched)
    {
        if (!button) return;
        button.widgetSettings.parentalGate = false;
        button.Touched += _ => touched();
    }

    /// <summary>Removes the view and reports the outcome. Later outcomes are ignored.</summary>
    protected void Finish(Action report)
    {
        if (finished) return;
        finished = true;
        Dimmer.Lift(SceneObject);
        Destroy(SceneObject);
        report();
    }

    protected virtual void DoStart() { }
    protected virtual void DoDestroy() { }

    protected override void OnWake() => open = new(mode);

    protected override void OnStart()
    {
        OnTouch(closeButton, Close);
        OnTouch(lockScreen, Close);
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
