using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Copies an x into the mask of the owner's material: once when the time is 0, and in every frame when it is more.
/// </summary>
public sealed class QV_HelpHandSettings : MachineAction
{
    private static readonly int PosScale = Shader.PropertyId("_PosScale");

    /// <summary>Have no effect.</summary>
    public Var<float> from = new(), to = new();
    public Var<float> time = new(), x = new();

    public override void Enter()
    {
        if (time.Value != 0) return;
        Update();
        Finish();
    }

    public override void Update()
    {
        // These are the mask's place and scale.
        if (time.Value >= 0) Owner.GetComponent<MeshRenderer>()?.Material?.SetVector(PosScale, new(x.Value, -30, 1, 1));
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

    /// <summary>It still counts when the object has gone.</summary>
    private float lastRead;

    protected override void Work()
    {
        if (Looks.MeshOf(go.Value)?.SharedMaterial is { } material) lastRead = material.Color.a;
        if (lastRead == alpha.Value) Send(eventTargetEqual, sendEventEqual);
        else Send(eventTargetNotEqual, sendEventNotEqual);
    }
}

/// <summary>A component that clips pictures to a rectangle; the category map's mask tool is one.</summary>
public interface IRectangleMask
{
    /// <summary>x, y, width and height.</summary>
    Vector4 PositionSize { get; set; }
}

/// <summary>Gives an object's rectangle mask another size and keeps its corner.</summary>
public sealed class OmnixSetScaleMask : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<Vector2> scale = new();

    protected override void Work()
    {
        if (go.Value is not { } target) return;
        if (target.GetComponent<IRectangleMask>() is { } mask)
            mask.PositionSize = mask.PositionSize with { z = scale.Value.x, w = scale.Value.y };
        else EngineConsole.Log("Dont have Omnix_MaskSettingsTool for scale");
    }
}
