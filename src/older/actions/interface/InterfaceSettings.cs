using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets or reads the anchored position of an interface element. Coordinates that the graph leaves out stay as they are.</summary>
public sealed class QV_SetAnchoredPosition : ObjectRepeatAction
{
    public OwnerVar sceneObject = new();
    public Var<Vector3> vector = new();
    public Var<float> x = new(), y = new();

    /// <summary>Has no effect, because an anchored position has no depth.</summary>
    public Var<float> z = new();
    public GetSetMode mode = GetSetMode.Set;

    protected override OwnerVar Named => sceneObject;

    protected override void Work()
    {
        if (Target?.Transform is not Rectangle element) return;
        Vector3 at = element.AnchoredPosition;
        if (mode == GetSetMode.Get)
        {
            vector.Value = at;
            x.Value = at.x;
            y.Value = at.y;
            return;
        }
        var wanted = vector.Or(at);
        element.AnchoredPosition = new(x.Or(wanted.x), y.Or(wanted.y));
    }
}

/// <summary>Sets the sorting order of a canvas.</summary>
public sealed class QV_UI_SetOrderLayer : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> OrderInLayer = 0;

    protected override void Work() => sceneObject.Get<Canvas>()?.SortingOrder = OrderInLayer.Value;
}

/// <summary>Lets an interface picture catch the pointer, or not.</summary>
public sealed class ImageRaycastTarget : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> trigger = false;

    protected override void Work() => sceneObject.Get<Image>()?.CatchesPointer = trigger.Value;
}

/// <summary>Makes all buttons of a tree remember their present scale. Buttons return to the remembered scale after a touch.</summary>
public sealed class ZX_RefreshChildButtonWidgetsScale : InstantAction
{
    public OwnerVar SceneObject = new();

    protected override void Work()
    {
        foreach (var button in SceneObject.Value?.ShownParts<ButtonWidget>() ?? []) button.RefreshWidgetScale();
    }
}

/// <summary>Lets the canvas on the machine's own object draw through a given camera.</summary>
public sealed class ZX_SetCanvasCamera : InstantAction
{
    /// <summary>Must be another object than the canvas, which would otherwise run away from itself.</summary>
    public OwnerVar Camera = OwnerVar.Nothing;
    public Var<float> CameraDistance = new();

    protected override void Work()
    {
        if (Camera.Get<Camera>() is not { } camera || Owner.GetComponent<Canvas>() is not { } canvas) return;
        canvas.Camera = camera;
        canvas.Distance = CameraDistance.Or(canvas.Distance);
        // No camera of the scene draws an overlay.
        if (canvas.Mode == CanvasMode.Overlay) canvas.Mode = CanvasMode.Camera;
    }
}
