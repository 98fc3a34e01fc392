/*
 * Small state machine actions for a scene's objects, independent of one another and sharing no
 * state. The shadow action keeps its size from one update to the next, while the others do their
 * work in a single call. Missing objects are skipped rather than reported.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Shrinks a shadow while what casts it rises, and lets it grow back once that is on the ground.</summary>
public sealed class XQ_AZB_ShadowScaler : MachineAction
{
    private const float Ground = -500;

    public OwnerVar sceneObject = new();
    public Var<SceneObject?> parentSceneObject = new();
    public Var<float> maxHeight = new(), minHeight = new();
    public bool everyFrame;

    private Vector3 initScale;
    private float lastYpos, size = 1;

    /// <summary>
    /// Without a parent object the height counts as Ground, so the shadow grows to full size.
    /// </summary>
    private float Height => parentSceneObject.Value?.Transform.Position.y ?? Ground;

    public override void Enter()
    {
        initScale = sceneObject.Value?.Transform.LocalScale ?? default;
        // Starting from the current height means that the first Update sees no rise and cannot
        // shrink the shadow.
        lastYpos = Height;
        Update();
    }

    public override void Update()
    {
        // Within 5 units of Ground, size grows by 1 per second up to 1. A rise from 0 to 50, with
        // limits 0 and 200, gives 0.75. During a fall, size stays as it was until landing.
        if (MathF.Abs(Height - Ground) <= 5) size = Mathf.Clamp01(size + Time.Delta);
        else if (Height > lastYpos) size = 1 - Mathf.InverseLerp(minHeight.Value, maxHeight.Value, Height);
        lastYpos = Height;
        sceneObject.Value?.Transform.LocalScale = new(size * initScale.x, size * initScale.y, 1);
        if (!everyFrame) Finish();
    }
}

/// <summary>Hides the stars beyond a count; five or more show all.</summary>
public sealed class XQ_AZB_StarController : InstantAction
{
    public ArrayVar<SceneObject?> stars = new();
    public Var<int> activeStars = new();
    public Var<SceneObject?> lastStar = new();

    protected override void Work()
    {
        var count = activeStars.Value;
        if (count > 0 && count < stars.Length) lastStar.Value = stars[count - 1];
        // With a count of 3, the first three stars are left untouched and the rest are hidden.
        // From 5 on, nothing is skipped and all are switched on.
        foreach (var star in stars.Items.Skip(count > 4 ? 0 : count)) star?.SetActive(count > 4);
    }
}

/// <summary>Puts another object to the left of this one, collider to collider.</summary>
public sealed class XQ_AZB_AttachColliderToAnotherCollider : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> offsetX = new();
    public Var<SceneObject?> additionalColliderGO = new();

    protected override void Work()
    {
        if (sceneObject.Get<Collider2D>() is not { } own || additionalColliderGO.Value?.GetComponent<Collider2D>() is not { } other) return;
        var at = own.Transform.Position;
        // Half of both widths separates the centres: widths 100 and 60 with offset 10 put the
        // other object 90 to the left.
        other.Transform.Position = new(at.x - (own.Bounds.Size.x + other.Bounds.Size.x) / 2 - offsetX.Value, at.y, 0);
    }
}

public sealed class XQ_AZB_DisableAllChilds : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        foreach (var child in sceneObject.Value?.Transform.Children ?? []) child.SceneObject.SetActive(false);
    }
}

/// <summary>Picks a flag by weight; with all weights 0 it stores nothing.</summary>
public sealed class XQ_AZB_SmartRandomBool : InstantAction
{
    public List<Var<bool>> bools = [new(), new()];
    public List<Var<float>> weights = [1f, 1f];
    public Var<bool> storeBool = new();

    protected override void Work()
    {
        // A negative index also leaves storeBool unchanged.
        if (weights.Exists(weight => weight.Value > 0) && Draws.Weighted(weights, bools.Count) is >= 0 and var index)
            storeBool.Value = bools[index].Value;
    }
}
