using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Shrinks the shadow of an object while the object rises. The shadow grows back when the object is on the ground.</summary>
public sealed class XQ_AZB_ShadowScaler : MachineAction
{
    private const float Ground = -500, GroundMargin = 5;

    /// <summary>The shadow.</summary>
    public OwnerVar sceneObject = new();

    /// <summary>The object that rises.</summary>
    public Var<SceneObject?> parentSceneObject = new();
    public Var<float> maxHeight = new(), minHeight = Ground;
    public bool everyFrame;

    private Shadow? shadow;
    private float lastYpos;

    private float Height => parentSceneObject.Value?.Transform.Position.y ?? Ground;

    public override void Enter()
    {
        if (sceneObject.Value is { } thing) shadow = thing.Remembered(() => Measure(thing.Transform));
        // In this first Update, the object never counts as rising. So without everyFrame, the shadow does not shrink.
        lastYpos = Height;
        Update();
    }

    public override void Update()
    {
        if (shadow != null) Scale(shadow);
        if (!everyFrame) Finish();
    }

    /// <summary>The shadow may still be small from an earlier state, so this is only called the first time.</summary>
    private static Shadow Measure(Transform thing)
    {
        thing.SettleSize();
        return new(thing.LocalScale);
    }

    private void Scale(Shadow shadow)
    {
        var isOnGround = MathF.Abs(Height - Ground) <= GroundMargin;
        if (isOnGround) shadow.Size = Mathf.Clamp01(shadow.Size + Time.Delta);
        else if (Height > lastYpos) shadow.Size = 1 - Mathf.InverseLerp(minHeight.Value, maxHeight.Value, Height);
        lastYpos = Height;
        sceneObject.Value?.Transform.LocalScale = new(shadow.Size * shadow.FullScale.x, shadow.Size * shadow.FullScale.y, 1);
    }

    private sealed class Shadow(Vector3 fullScale)
    {
        public readonly Vector3 FullScale = fullScale;

        /// <summary>The share of the full scale that the shadow has now.</summary>
        public float Size = 1;
    }
}
