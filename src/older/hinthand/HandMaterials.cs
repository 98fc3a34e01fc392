using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Moves the mask in the owner's material to the position <see cref="x"/>: once when <see cref="time"/> is 0, and in every frame when
/// <see cref="time"/> is greater than 0. With a negative time the mask stays where it is.
/// </summary>
public sealed class QV_HelpHandSettings : MachineAction
{
    private const float MaskY = -30;
    private static readonly int PosScale = Shader.PropertyId("_PosScale");

    /// <summary>Has no effect.</summary>
    public Var<float> from = new();

    /// <summary>Has no effect.</summary>
    public Var<float> to = new();
    public Var<float> time = new(), x = new();

    public override void Enter()
    {
        if (time.Value != 0) return;
        Update();
        Finish();
    }

    public override void Update()
    {
        // The vector holds the x and y of the mask, and then its scale in x and y.
        if (time.Value >= 0) Owner.GetComponent<MeshRenderer>()?.Material?.SetVector(PosScale, new(x.Value, MaskY, 1, 1));
    }
}

/// <summary>Sends one event when an object's alpha is exactly a value, and another when it is not.</summary>
public sealed class QX_CheckAlphaInHandHelper : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<float> alpha = new();
    public EventTarget? eventTargetNotEqual, eventTargetEqual;
    public string? sendEventNotEqual, sendEventEqual;

    /// <summary>Has no effect.</summary>
    public Var<bool> debugLog = new();

    /// <summary>The alpha that was read last. It is used again when the object no longer exists.</summary>
    private float lastRead;

    protected override void Work()
    {
        if (Looks.MeshOf(go.Value)?.MainColor() is { } color) lastRead = color.a;
        if (lastRead == alpha.Value) Send(eventTargetEqual, sendEventEqual);
        else Send(eventTargetNotEqual, sendEventNotEqual);
    }
}

/// <summary>
/// Changes the width and height of an object's rectangle mask. The mask keeps its x and y, and without <see cref="scale"/> also its size.
/// </summary>
public sealed class OmnixSetScaleMask : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<Vector2> scale = new();

    protected override void Work()
    {
        if (go.Value is not { } target) return;
        if (target.GetComponent<IRectangleMask>() is not { } mask)
        {
            EngineConsole.Log("Dont have Omnix_MaskSettingsTool for scale");
            return;
        }
        var now = mask.PositionSize;
        var size = scale.Or(new(now.z, now.w));
        mask.PositionSize = now with { z = size.x, w = size.y };
    }
}
