using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Puts up to four objects into the corners of the view. Their box colliders tell how large they are. The parent of the objects must stand
/// in the centre of the view.
/// </summary>
[AlsoNamed("JD2_WJ_PositionGUIElements", "JD3_WJ_PositionGUIElements")]
public class WJ_PositionGUIElements : MachineAction
{
    /// <summary>By default, the machine's own object is in this corner, and the other three corners are empty.</summary>
    public OwnerVar leftTop = new();
    public OwnerVar rightTop = OwnerVar.Nothing, leftBottom = OwnerVar.Nothing, rightBottom = OwnerVar.Nothing;
    public Var<float> leftTopIndent = 0f, rightTopIndent = 0f, leftBottomIndent = 0f, rightBottomIndent = 0f;

    protected Corner[] Corners { get; private set; } = [];

    /// <summary>When true, the action does not finish.</summary>
    protected virtual bool Stays => false;

    public override void Enter()
    {
        Corners =
        [
            new(leftTop, leftTopIndent, new(-1, 1)), new(rightTop, rightTopIndent, new(1, 1)),
            new(leftBottom, leftBottomIndent, new(-1, -1)), new(rightBottom, rightBottomIndent, new(1, -1)),
        ];
        PlaceAll();
        if (!Stays) Finish();
    }

    /// <summary>Places the objects now, and again whenever the window changes its shape.</summary>
    protected void PlaceAll()
    {
        foreach (var corner in Corners)
        {
            // An object without a size cannot be placed.
            if (corner.Object.Value is not { } target || SizeOf(target) == null) continue;
            var present = corner with { Indent = corner.Indent.Copy() };
            RefittedPlace.Apply(target, this, () => Place(target, present));
        }
    }

    protected virtual Vector2? SizeOf(SceneObject target) => target.GetComponent<BoxCollider>() is { } box ? (Vector2)box.Size : null;

    /// <summary>How far the corner is from the centre of the view.</summary>
    protected virtual Vector2 Reach(Camera camera, Corner corner) => camera.HalfView();

    protected void Place(SceneObject target, Corner corner)
    {
        if (Camera.Main is not { } camera || SizeOf(target) is not { } size) return;
        // A mirrored object has a negative scale.
        var inset = size * MathF.Abs(target.Transform.LocalScale.x) / 2 + Vector2.One * corner.Indent.Value;
        target.Transform.LocalPosition = Vector2.Scale(Reach(camera, corner) - inset, corner.Direction);
    }

    protected readonly record struct Corner(OwnerVar Object, Var<float> Indent, Vector2 Direction);
}

/// <summary>
/// Works like <see cref="WJ_PositionGUIElements"/>, but also with 2D box colliders, and in every frame if wanted. On very wide screens the
/// two top corners lie closer together.
/// </summary>
public sealed class QZ_PositionGUIElements : WJ_PositionGUIElements
{
    private const float VeryWide = 2.05f, NarrowRow = 0.8f;

    public Var<bool> everyFrame = false;

    protected override bool Stays => everyFrame.Value;

    public override void Update()
    {
        if (!everyFrame.Value) return;
        foreach (var corner in Corners)
            if (corner.Object.Value is { } target) Place(target, corner);
    }

    /// <summary>An indent may have changed since the entry. When the window changes later, the present indents count.</summary>
    public override void Exit()
    {
        if (everyFrame.Value) PlaceAll();
    }

    protected override Vector2? SizeOf(SceneObject target) => base.SizeOf(target) ?? target.GetComponent<BoxCollider2D>()?.Size;

    protected override Vector2 Reach(Camera camera, Corner corner)
    {
        var half = camera.HalfView();
        var isTop = corner.Direction.y > 0;
        var isVeryWide = camera.Aspect >= VeryWide;
        return isTop && isVeryWide ? half with { x = NarrowRow * half.x } : half;
    }
}

/// <summary>
/// Scales the back and reload buttons and puts them into the two top corners. The action never finishes, so only an event leads out of its
/// state.
/// </summary>
public sealed class WJ_PositionButtonsGUI : MachineAction
{
    private const string ScaleGlobal = "JollyDishes/GUIButtonsScale";
    private const float InFrontOfCamera = 5;

    public OwnerVar reloadButton = new(), backButton = new();

    /// <summary>The value 1 shows a whole button, and 0 leaves its pivot on the corner.</summary>
    public Var<float> viewability = 1f;
    public Var<float> globalZ = new();

    public override void Enter()
    {
        var present = new WJ_PositionButtonsGUI { viewability = viewability.Copy(), globalZ = globalZ.Copy() };
        if (backButton.Value is { } back) RefittedPlace.Apply(back, this, () => present.Place(back.Transform, side: -1));
        if (reloadButton.Value is { } reload) RefittedPlace.Apply(reload, this, () => present.Place(reload.Transform, side: 1));
    }

    private void Place(Transform button, int side)
    {
        if (Camera.Main is not { } camera) return;
        var scale = Globals.Get(ScaleGlobal, undeclared: 1f);
        var center = camera.Transform.Position;
        var half = camera.HalfView();
        button.ScaleFlat(scale);
        button.Position = new(center.x + side * half.x, center.y + half.y, globalZ.Or(center.z + InFrontOfCamera));
        var inset = (button.GetComponent<BoxCollider>()?.Size ?? Vector3.Zero) * (scale * viewability.Value / 2);

        // The inset is measured in the parent's space.
        button.LocalPosition -= new Vector3(side * inset.x, inset.y, 0);
    }
}

/// <summary>Puts the machine's own object at the top right of the view, but no further to the right than a maximum width.</summary>
public sealed class QZ_PositioningPreviewButton : InstantAction
{
    public Var<float> rightIndentX = 0f;

    /// <summary>The limit for half the width of the view.</summary>
    public Var<float> maxWidth = float.MaxValue;

    /// <summary>The top margin on 4:3 screens.</summary>
    public Var<float> topIndentY_TOP_Aspect = 0f;

    /// <summary>The top margin on wider screens.</summary>
    public Var<float> topIndentY_LOW_Aspect = 0f;

    protected override void Work()
    {
        var present = new QZ_PositioningPreviewButton
        {
            Owner = Owner,
            rightIndentX = rightIndentX.Copy(),
            maxWidth = maxWidth.Copy(),
            topIndentY_TOP_Aspect = topIndentY_TOP_Aspect.Copy(),
            topIndentY_LOW_Aspect = topIndentY_LOW_Aspect.Copy(),
        };
        RefittedPlace.Apply(Owner, this, () => present.Place());
    }

    private void Place()
    {
        if (Camera.Main is not { } camera || Owner.GetComponent<BoxCollider2D>() is not { } box) return;
        var halfView = camera.HalfView();
        var size = box.Size * MathF.Abs(Owner.Transform.LocalScale.x);
        var margin = ScreenClass.Of(camera.Aspect) == Aspect._4on3 ? topIndentY_TOP_Aspect : topIndentY_LOW_Aspect;
        var x = MathF.Min(halfView.x, maxWidth.Value) - size.x / 2 - rightIndentX.Value;

        // The uppermost quarter of the button reaches into the margin.
        var y = halfView.y - size.y / 4 - margin.Value;
        Owner.Transform.LocalPosition = new(x, y, Owner.Transform.LocalPosition.z);
    }
}

/// <summary>Puts an object's pivot on one edge of the view.</summary>
public sealed class XQ_StickToCameraSide : InstantAction
{
    public enum CameraSide { Top, Left, Right, Bottom }

    public OwnerVar fsmOwnerDefault = new();
    public CameraSide cameraSide;

    protected override void Work()
    {
        if (fsmOwnerDefault.Value is { } target) RefittedPlace.Apply(target, this, () => Place(target.Transform));
    }

    private void Place(Transform target)
    {
        if (Camera.Main is not { } camera) return;
        var center = camera.Transform.Position;
        var half = camera.HalfView();
        var at = target.Position;
        target.Position = cameraSide switch
        {
            CameraSide.Top => at with { y = center.y + half.y },
            CameraSide.Bottom => at with { y = center.y - half.y },
            CameraSide.Left => at with { x = center.x - half.x },
            CameraSide.Right => at with { x = center.x + half.x },
            _ => at,
        };
    }
}
