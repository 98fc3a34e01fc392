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
    public Var<float> maxHeight = new(), minHeight = new();
    public bool everyFrame;

    private SceneObject? shadow;
    private Vector3 initScale;
    private float lastYpos, size = 1;

    private float Height => parentSceneObject.Value?.Transform.Position.y ?? Ground;

    public override void Enter()
    {
        // When the state is entered again, the shadow may still be small. So its full scale is only read the first time.
        if (shadow != sceneObject.Value)
        {
            shadow = sceneObject.Value;
            initScale = shadow?.Transform.LocalScale ?? default;
        }
        // In this first Update, the object never counts as rising. So without everyFrame, the shadow does not shrink.
        lastYpos = Height;
        Update();
    }

    public override void Update()
    {
        var isOnGround = MathF.Abs(Height - Ground) <= GroundMargin;
        if (isOnGround) size = Mathf.Clamp01(size + Time.Delta);
        else if (Height > lastYpos) size = 1 - Mathf.InverseLerp(minHeight.Value, maxHeight.Value, Height);
        lastYpos = Height;
        sceneObject.Value?.Transform.LocalScale = new(size * initScale.x, size * initScale.y, 1);
        if (!everyFrame) Finish();
    }
}
