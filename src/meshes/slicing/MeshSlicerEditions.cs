using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Slicers whose pieces glide apart.</summary>
public abstract class GlidingSlicer : MeshSlicer
{
    public Var<string> siluetteShName = "";
    public Var<float> Speed = 0f;
    public Var<bool> SetAlphaMapTexture = false;

    /// <summary>
    /// The origin of a piece is the mean of its tip and its two cut points instead of the middle of its box. Silhouettes get no material.
    /// </summary>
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
        // The outline holds the tip, the first cut point, the corners of the picture and the second cut point.
        var middle = Mean([outline[0], outline[1], outline[^1]]);
        var corners = outline.Length - 3;
        var isMoreThanHalf = corners > 2;
        // The corners never count for these pieces, for old scenes.
        if (isMoreThanHalf) return middle;

        // The left and the right half of a picture have the same tip and cut points, all at x = 0. Only their corners tell the halves
        // apart.
        return IsZero(middle.x) ? Mean(outline) : middle;
    }

    private static Vector2 Mean(Vector2[] points) => points.Aggregate((a, b) => a + b) / points.Length;

    // Rounding leaves tiny values where an upright cut should give 0. Such values count as 0, or both halves would glide onto each other.
    protected static bool IsZero(float value) => MathF.Abs(value) < 1e-3f;

    protected SpeedMover AddMover<T>(SceneObject piece, Vector2 middle, Vector2 spread, Vector3 goal) where T : SpeedMover =>
        piece.AddComponent<T>(mover =>
        {
            // The two halves of a picture have no spread, so they would not come apart. Like every piece without a sideways spread, they
            // move slightly outwards instead.
            var slightlyOutwards = new Vector3(1.1f * middle.x, 1.1f * middle.y, z: 0);
            mover.destinationPosition = IsZero(spread.x) ? slightlyOutwards : goal;
            mover.speed = Speed.Value;
        });
}

/// <summary>Slices a picture. Each piece runs up to three graphs, and broadcasts "JW/COO/CanTouch" when it stops moving.</summary>
[AlsoNamed("SlicePicture")]
public sealed class JD3_Tovan_MeshSliser : GlidingSlicer
{
    private const int PieceLayer = 12;

    /// <summary>
    /// The machine of the first graph, "FSM1", stays off until another graph switches it on. The machine of the third graph, "FSM3", gets
    /// the silhouette in a variable.
    /// </summary>
    public Graph? template1, template2, template3;

    /// <summary>In spite of the name, tells whether the pieces move apart at once. Colliders are made in any case.</summary>
    public Var<bool> createCollider = false;
    public Var<float> NotchSize = 0f;

    protected override float Notch => NotchSize.Value;

    // The silhouettes lie at the top level of the scene, so they don't move with the picture, for old scenes.
    protected override Transform? SilhouetteParent(Transform whole) => MakesSilhouettes ? new SceneObject().Transform : null;

    protected override StateMachine AddMachines(SceneObject piece)
    {
        AddMachine(piece, template1, "FSM1", on: false);
        AddMachine(piece, template2);
        return AddMachine(piece, template3, "FSM3");
    }

    protected override void Place(SceneObject piece, Vector2 middle, Vector2 spread)
    {
        piece.Transform.LocalPosition += (Vector3)middle;
        // The piece already lies at the depth of the picture. The depth is added once more, for old scenes.
        piece.Transform.Position += Vector3.Forward * fromSceneObject.Value!.Transform.Position.z;
        piece.Layer = PieceLayer;
        // The goal leaves out the middle of the piece, for old scenes.
        var goal = new Vector3(spread.x, spread.y, piece.Transform.Position.z);
        var mover = AddMover<JD3_QV_MoveToBySpeed>(piece, middle, spread, goal);
        mover.finishEvent = "JW/COO/CanTouch";
        mover.Enabled = createCollider.Value;
    }
}
