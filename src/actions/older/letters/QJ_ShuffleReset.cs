using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Serves a strip of three pieces that has been moved by whole steps: puts one piece in the middle and hides the others at the sides.
/// </summary>
public sealed class QJ_ShuffleReset : MachineAction
{
    private const int Step = 500;

    public static readonly int[,] PiecesOffsets = { { 0, -Step, Step }, { Step, 0, -Step }, { -Step, Step, 0 } };

    public Var<SceneObject?> owner = new();

    public override void Enter()
    {
        if (owner.Value?.Transform is { } strip)
        {
            var x = strip.LocalPosition.x;
            // To the left of 0 the first remainder is negative, so 3 is added to it.
            var row = ((int)(x / Step % 3) + 3) % 3;
            for (var i = 0; i < Math.Min(strip.ChildCount, 3); i++)
            {
                var piece = new Piece(strip.GetChild(i), PiecesOffsets[row, i]);
                piece.SetLocalPosition(x);
                piece.SetAlpha();
            }
        }
        Finish();
    }

    public readonly record struct Piece(Transform Transform, float Offset)
    {
        public void SetLocalPosition(float stripX) => Transform.LocalPosition = Transform.LocalPosition with { x = Offset - stripX };

        public void SetAlpha()
        {
            if (Transform.ChildCount == 0 || Looks.MeshOf(Transform.GetChild(0).SceneObject) is not { } renderer) return;
            if (!renderer.HasColor()) renderer.SetShader(Shaders.Fade);
            if (renderer.MainColor() is { } color) renderer.Tint(color with { a = Offset == 0 ? 1 : 0 });
        }
    }
}
