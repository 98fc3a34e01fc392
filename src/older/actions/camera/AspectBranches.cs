using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores the name of the screen's shape and sends the event for this shape.</summary>
public abstract class AspectBranch : InstantAction
{
    public string? _16on9, _3on2, _4on3;
    public Var<string> saveAspectName = new();

    /// <summary>The camera whose aspect tells the screen's shape.</summary>
    protected virtual Camera? Measured => SceneCamera.GetMainCamera();

    protected override void Work()
    {
        if (Measured is not { } camera) return;
        var shape = ShapeOf(camera.Aspect);
        saveAspectName.Value = ScreenClass.NameOf(shape);
        Send(EventFor(shape));
    }

    protected virtual Aspect ShapeOf(float ratio) => ScreenClass.Of(ratio) switch
    {
        Aspect._4on3 => Aspect._4on3,
        Aspect._3on2 or Aspect._16on10 => Aspect._3on2,
        _ => Aspect._16on9,
    };

    protected virtual string? EventFor(Aspect shape) => shape switch { Aspect._4on3 => _4on3, Aspect._3on2 => _3on2, _ => _16on9 };
}

/// <summary>Branches on three screen shapes: 4:3, 3:2 and 16:9.</summary>
public sealed class JD2_WJ_CheckAspect : AspectBranch;

/// <summary>Branches on three screen shapes, with 16:10 counting as 16:9.</summary>
public sealed class QZ_CheckAspect : AspectBranch
{
    /// <summary>This limit lies between the ratios of 3:2 and 16:10.</summary>
    private const float WideFrom = 1.55f;

    /// <summary>Unlike the other branches, this one ignores a camera that is switched off.</summary>
    protected override Camera? Measured => Camera.Main;

    protected override Aspect ShapeOf(float ratio) => ratio >= WideFrom ? Aspect._16on9 : base.ShapeOf(ratio);
}

/// <summary>Branches on four screen shapes: 4:3, 3:2, 16:9 and 18:9.</summary>
[AlsoNamed("JD3_WJ_CheckAspect")]
public class WJ_CheckAspect : AspectBranch
{
    public string? _18on9;

    protected override Aspect ShapeOf(float ratio) =>
        ScreenClass.Of(ratio) is Aspect._18on9 or Aspect.IphoneX ? Aspect._18on9 : base.ShapeOf(ratio);

    protected override string? EventFor(Aspect shape) => shape == Aspect._18on9 ? _18on9 : base.EventFor(shape);
}

/// <summary>Branches on all six screen shapes.</summary>
public sealed class XJ_CHECKASPECT : WJ_CheckAspect
{
    public string? _iPhoneX, _16on10;

    protected override Aspect ShapeOf(float ratio) => ScreenClass.Of(ratio);

    protected override string? EventFor(Aspect shape) =>
        shape switch { Aspect.IphoneX => _iPhoneX, Aspect._16on10 => _16on10, _ => base.EventFor(shape) };
}
