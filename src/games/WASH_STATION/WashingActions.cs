using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Shows a random control and stores the tool that belongs to it. A blue control also hides a control of the body, for old scenes.
/// </summary>
[AlsoNamed("PickWashingTool")]
public sealed class XJ_ReturnCurrentWashMode : InstantAction
{
    public ArrayVar<SceneObject?> SceneObjectsArray = new();
    public Var<SceneObject?> ScBrushes1 = new(), ScBrushes2 = new(), ScBrushes3 = new();
    public Var<SceneObject?> ScShower1A = new(), ScShower2 = new(), ScSpray1 = new(), ScSpray2 = new();
    public Var<SceneObject?> BODY_CONTROL = new(), BODY2_CONTOL = new(), ScBubbles1 = new(), ScBubbles2 = new();
    public Var<SceneObject?> storeCurrentSc = new();

    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> ScShower1B = new();

    protected override void Work()
    {
        var controls = SceneObjectsArray.Items;
        if (controls.Count == 0 || Rng.Pick(controls) is not { } control) return;
        control.SetActive(true);
        if (ToolOf(control.Name) is { } tool) storeCurrentSc.Value = tool.Value;
        if (control.Name == "BLUE1_CONTROL") BODY_CONTROL.Value?.SetActive(false);
        if (control.Name == "BLUE2_CONTROL") BODY2_CONTOL.Value?.SetActive(false);
    }

    private Var<SceneObject?>? ToolOf(string control) => control switch
    {
        "ORANGE1_CONTROL" => ScBubbles1,
        "ORANGE2_CONTROL" => ScBubbles2,
        "GREEN1_CONTROL" => ScBrushes1,
        "GREEN2_CONTROL" => ScBrushes2,
        "BLUE1_CONTROL" or "BLUE2_CONTROL" => ScBrushes3,
        "RED1_CONTROL" => ScShower2,
        "RED2_CONTROL" => ScSpray2,
        "RED3_CONTROL" => ScShower1A,
        "RED4_CONTROL" => ScSpray1,
        _ => null,
    };
}

/// <summary>
/// Stores how many percent of the pipes below an object are filled with water. The action finishes when all pipes are full.
/// </summary>
[AlsoNamed("MeasurePipeProgress")]
public sealed class XJ_WASH_GetProgress : MachineAction
{
    public Var<SceneObject?> sceneObject = new();

    /// <summary>Gets the total length of the pipes on entering, and the percentage from the next frame on.</summary>
    public Var<float> TotalLenght = new();
    public EventTarget? EndTube;
    public string? FinishEvent;

    private JD4_PipeSystem[] chains = [];

    public override void Enter()
    {
        chains = JD4_PipeSystem.OnChildrenOf(sceneObject.Value);
        TotalLenght.Value = Measure().full;
    }

    public override void Update()
    {
        var (filled, full) = Measure();
        TotalLenght.Value = full > 0 ? filled * 100 / full : 100;
        if (filled < full) return;
        Send(EndTube, FinishEvent);
        Finish();
    }

    // A new chain of pipes gets its length between Enter and the first Update, so the full length is measured in every frame.
    private (float filled, float full) Measure()
    {
        var filled = 0f;
        var full = 0f;
        foreach (var chain in chains)
        {
            filled += chain.PipeProgress;
            // The water usually flows on until its soft front has passed the end. But a full chain may stop it sooner.
            var hasStoppedFull = chain.StopFlow && chain.IsFull;
            full += hasStoppedFull ? chain.PipeProgress : chain.TotalLength + chain.InflationLength;
        }
        return (filled, full);
    }
}

/// <summary>Fades several objects together from one alpha to another.</summary>
[AlsoNamed("FadeBetween")]
public sealed class XJ_WASH_DisappearMud : MachineAction
{
    public OwnerVar[] sceneObjects = [new()];
    public Var<float> timeToFinish = 0f;
    public Var<bool> recursive = false;
    public string? finishEvent;

    /// <summary>The alpha at the end of the fade.</summary>
    public Var<float> ToAlpha = 0f;

    /// <summary>The alpha at the start of the fade. Without a value, the objects appear from 0 or disappear from 1.</summary>
    public Var<float> CurrentAlpha = new();

    private SceneObject?[] patches = [];
    private float goal, fraction;

    public override void Enter()
    {
        patches = [.. sceneObjects.Select(entry => entry.Value)];
        goal = ToAlpha.Value;
        fraction = 0;

        // A fade without time changes nothing, because there is another action for that.
        if (timeToFinish.Value == 0) Log.Info("Use SetAlpha action");
        if (timeToFinish.Value <= 0 || patches.Length == 0) End();
    }

    public override void Update()
    {
        var start = CurrentAlpha.Or(goal > 0 ? 0 : 1);
        // The fraction grows with each patch and not once in a frame, so later patches fade slightly ahead, for old scenes.
        foreach (var patch in patches)
        {
            fraction += Time.Delta / patches.Length / timeToFinish.Value;
            Fading.SetAlpha(patch, float.Lerp(start, goal, Math.Min(fraction, 1)), recursive.Value);
        }
        if (fraction < 1) return;
        foreach (var patch in patches) Fading.SetAlpha(patch, goal, recursive.Value);
        End();
    }

    private void End()
    {
        Send(finishEvent);
        Finish();
    }
}
