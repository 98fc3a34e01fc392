using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Keeps a child of the camera in a corner. On very wide screens, objects in the upper corners stand further in.</summary>
public sealed class WJ_ButtonPositioner : Script
{
    private const float VeryWideAspect = 2;

    /// <summary>On very wide screens, the upper corners lie at this share of the way from the middle to the side.</summary>
    private const float UpperCornerShare = 0.8f;

    public enum Positions { leftTop = 0, rightTop = 1, leftBottom = 2, rightBottom = 3 }

    public Positions position;
    public float indent;

    /// <summary>The local depth. Without it the button keeps its own.</summary>
    public float? zPos;
    [NotCopied] public Vector2 colliderSize;

    protected override void OnUpdate()
    {
        if (Camera.Main is not { } camera) return;
        // A mirrored button has a negative scale.
        colliderSize = FindSize() * MathF.Abs(Transform.LocalScale.x);
        var direction = Corners.Direction((int)position);
        var half = camera.HalfView();
        var isUpperCorner = direction.y > 0;
        if (isUpperCorner && camera.Aspect >= VeryWideAspect) half.x *= UpperCornerShare;
        var place = Vector2.Scale(direction, half - colliderSize / 2 - Vector2.One * indent);
        Transform.LocalPosition = new(place.x, place.y, zPos ?? Transform.LocalPosition.z);
    }

    private Vector2 FindSize()
    {
        if (GetComponent<BoxCollider>() is { } box) return box.Size;
        return GetComponent<BoxCollider2D>()?.Size ?? Vector2.Zero;
    }
}

/// <summary>Puts its object into a corner of a view that is centred on the world's origin.</summary>
public sealed class BtnCloseLocation : ScreenFit
{
    /// <summary>ButtonLeft and ButtonRight are the corners at the bottom. Scenes may contain these misspelt names.</summary>
    public enum EPositionOnScreen { TopLeft = 0, TopRight = 1, ButtonLeft = 2, ButtonRight = 3 }

    /// <summary>Moves the button in the same direction in every corner. The default value suits the upper left corner.</summary>
    public Vector2 offset = new(50, -50);
    public Vector2 sizeButton = Vector2.One;
    public EPositionOnScreen PositionOnScreen;
    public BoxCollider2D? boxCollider;

    public override void Align()
    {
        if (SceneCamera.GetMainCamera() is not { } camera) return;
        boxCollider ??= GetComponent<BoxCollider2D>();
        // A mirrored button has a negative scale.
        if (boxCollider != null) sizeButton = boxCollider.Size.Mul(Transform.WorldScale.To2D().abs());
        var inCorner = Vector2.Scale(Corners.Direction((int)PositionOnScreen), camera.HalfView() - sizeButton / 2);
        var place = inCorner + offset;
        Transform.Position = new(place.x, place.y, Transform.Position.z);
    }
}

/// <summary>Stays beside its parent, a little above the lower edge. The box of mainGO tells the parent's size.</summary>
public sealed class QV_SetButtonCornerPos : Script
{
    /// <summary>The distances from the middle of the box. At a distance of 1, the object would stand on the edge of the box.</summary>
    private const float ToSide = 1.65f, Down = 0.9f;

    public bool right;
    public SceneObject? mainGO;

    protected override void OnUpdate()
    {
        if (!mainGO || mainGO.GetComponent<BoxCollider>()?.Size is not { } size) return;
        var half = size / 2;
        var x = right ? half.x : -half.x;
        Transform.LocalPosition = new(x * ToSide, -half.y * Down, Transform.LocalPosition.z);
    }
}

/// <summary>Moves the buttons of a form closer together on Android.</summary>
public sealed class QJ_AdaptabilityButtonForAndroid : Script
{
    /// <summary>These two fields have no effect.</summary>
    public Transform? LeftForm, RightForm;
    public Transform? Buttons, RightDownGroup, LeftDownBlock;

    /// <summary>How far <see cref="Buttons"/> stands above the origin of its parent.</summary>
    public float CoefficientToLowerButtons = 60;

    /// <summary>How far <see cref="RightDownGroup"/> stands below the origin of <see cref="LeftDownBlock"/>.</summary>
    public float CoefficientToLowerRightDownGroup = 300;

    protected override void OnStart()
    {
        if (Device.Platform != "android") return;
        Buttons?.LocalPosition = new(0, CoefficientToLowerButtons, 0);
        RightDownGroup?.SetParent(LeftDownBlock);
        RightDownGroup?.LocalPosition = new(0, -CoefficientToLowerRightDownGroup, 0);
    }
}
