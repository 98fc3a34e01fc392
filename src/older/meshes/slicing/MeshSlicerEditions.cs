using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Slices a picture and puts the pieces apart at once.</summary>
public sealed class JD1_Tovan_MeshSliser : MeshSlicer
{
    private const float Gap = 30;

    public Var<SceneObject?> GOWithFSMTemplate = new();

    // When the silhouettes are switched off, this edition still makes them, but hides them.
    protected override bool MakesSilhouettes => true;

    protected override StateMachine AddMachines(SceneObject piece) => AddMachine(piece, StateMachine.On(GOWithFSMTemplate.Value)?.Graph);

    protected override void Place(SceneObject piece, Vector2 middle, Vector2 spread) => piece.Transform.LocalPosition += Offset(middle);

    private Vector3 Offset(Vector2 middle)
    {
        // These conditions treat the four sides differently on purpose.
        // Without a factor, this piece stays where it lay in the whole picture.
        if (middle is { x: >= 1, y: >= 1 }) return middle * NewPosKoef.Or(1);
        // A piece can meet two of the next conditions. Its middle is then added twice.
        var offset = Vector2.Zero;
        if (middle is { y: < 0, x: < 1 }) offset += middle + Vector2.Down * Gap;
        if (middle.y > 0) offset += middle + Vector2.Up * Gap;
        if (middle is { y: < 1, x: < 0 }) offset += middle + Vector2.Left * Gap;
        if (middle.x > 0) offset += middle + Vector2.Right * Gap;
        return offset;
    }
}

/// <summary>Slices a picture. Each piece runs the graph of <see cref="GOWithFSMTemplate"/>.</summary>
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
