using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Slices a picture and puts the pieces apart at once.</summary>
public sealed class JD1_Tovan_MeshSliser : MeshSlicer
{
    private const float Gap = 30;

    public Var<SceneObject?> GOWithFSMTemplate = new();

    // Silhouettes that are switched off are made too, below a parent that is inactive.
    protected override bool HasSilhouettes => true;

    protected override StateMachine AddMachines(SceneObject piece) => AddMachine(piece, StateMachine.On(GOWithFSMTemplate.Value)?.Graph);

    protected override void Place(SceneObject piece, Vector2 middle, Vector2 spread) => piece.Transform.LocalPosition += Offset(middle);

    private Vector3 Offset(Vector2 middle)
    {
        if (middle is { x: >= 1, y: >= 1 }) return middle * NewPosKoef.Value;
        // A piece takes every step whose condition it meets, so its middle may count twice. Old scenes are laid out for that.
        var offset = Vector2.Zero;
        if (middle is { y: < 0, x: < 1 }) offset += middle + Vector2.Down * Gap;
        if (middle.y > 0) offset += middle + Vector2.Up * Gap;
        if (middle is { y: < 1, x: < 0 }) offset += middle + Vector2.Left * Gap;
        if (middle.x > 0) offset += middle + Vector2.Right * Gap;
        return offset;
    }
}

/// <summary>Slicers whose pieces glide apart.</summary>
public abstract class GlidingSlicer : MeshSlicer
{
    public Var<string> siluetteShName = "";
    public Var<float> Speed = 0f;
    public Var<bool> SetAlphaMapTexture = false;

    /// <summary>A piece's origin is the mean of its apex and cut points, not the middle of its box; silhouettes get no material.</summary>
    public Var<bool> ForPicca = false;

    protected override Material PieceLook()
    {
        var look = base.PieceLook();
        if (SetAlphaMapTexture.Value) look.SetTexture("_AlphaMap", AlphaMap.Value);
        return look;
    }

    protected override Material? SilhouetteLook()
    {
        if (ForPicca.Value) return null;
        var look = PieceLook();
        var shaderName = SetAlphaMapTexture.Value ? "Unlit/AlphaSelfIllumWithFade" : siluetteShName.Value;
        if (Shader.Find(shaderName) is { } shader) look.Shader = shader;
        return look;
    }

    protected override Vector2 Middle(Vector2[] outline)
    {
        if (!ForPicca.Value) return base.Middle(outline);
        var middle = (outline[0] + outline[1] + outline[^1]) / 3;
        // The three points of an upright half lie on the cut itself, so the corners count too.
        var isUprightHalf = IsZero(middle.x) && outline.Length is 4 or 5;
        return isUprightHalf ? outline.Aggregate((a, b) => a + b) / outline.Length : middle;
    }

    // The limit allows for the rounding in an upright cut, whose halves would otherwise glide onto each other.
    protected static bool IsZero(float value) => MathF.Abs(value) < 1e-3f;

    protected SpeedMover AddMover<T>(SceneObject piece, Vector2 middle, Vector2 spread, Vector3 goal) where T : SpeedMover =>
        piece.AddComponent<T>(mover =>
        {
            // The cut points of an upright half cancel each other out, so it moves away along its middle.
            mover.destinationPosition = IsZero(spread.x) ? middle * 1.1f : goal;
            mover.speed = Speed.Value;
        });
}

/// <summary>Slices a picture; each piece runs the graph of another object.</summary>
public sealed class JD2_Tovan_MeshSliser : GlidingSlicer
{
    public Var<SceneObject?> GOWithFSMTemplate = new();

    protected override StateMachine AddMachines(SceneObject piece) => AddMachine(piece, StateMachine.On(GOWithFSMTemplate.Value)?.Graph);

    protected override void Place(SceneObject piece, Vector2 middle, Vector2 spread)
    {
        piece.Transform.LocalPosition += (Vector3)middle;
        AddMover<JD2_QV_MoveToBySpeed>(piece, middle, spread, middle + spread);
    }
}

/// <summary>Slices a picture; each piece runs up to three graphs and broadcasts "JW/COO/CanTouch" when it has come to rest.</summary>
public sealed class JD3_Tovan_MeshSliser : GlidingSlicer
{
    private const int PieceLayer = 12;

    /// <summary>The first, "FSM1", is switched off; the third, "FSM3", is told of the silhouette.</summary>
    public Graph? template1, template2, template3;

    /// <summary>When it is false, the movers stay switched off.</summary>
    public Var<bool> createCollider = false;
    public Var<float> NotchSize = 0f;

    protected override float Notch => NotchSize.Value;

    protected override Transform? SilhouetteParent(Transform whole) => HasSilhouettes ? new SceneObject().Transform : null;

    protected override StateMachine AddMachines(SceneObject piece)
    {
        AddMachine(piece, template1, "FSM1", on: false);
        AddMachine(piece, template2);
        return AddMachine(piece, template3, "FSM3");
    }

    protected override void Place(SceneObject piece, Vector2 middle, Vector2 spread)
    {
        piece.Transform.LocalPosition += (Vector3)middle;
        piece.Transform.Position += Vector3.Forward * fromSceneObject.Value!.Transform.Position.z;
        piece.Layer = PieceLayer;
        var mover = AddMover<JD3_QV_MoveToBySpeed>(piece, middle, spread, new(spread.x, spread.y, piece.Transform.Position.z));
        mover.finishEvent = "JW/COO/CanTouch";
        mover.Enabled = createCollider.Value;
    }
}
