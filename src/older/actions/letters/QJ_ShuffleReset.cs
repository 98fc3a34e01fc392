using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Rearranges a strip of three pieces after the strip has moved by whole steps. One piece comes to the middle, and the other two pieces are
/// hidden at the sides.
/// </summary>
public sealed class QJ_ShuffleReset : InstantAction
{
    private const int Step = 500;

    /// <summary>
    /// Where the three pieces stand. The row is the number of complete steps that the strip has moved, and after three steps the rows begin
    /// again. The column is the number of the piece.
    /// </summary>
    public static readonly int[,] PiecesOffsets = { { 0, -Step, Step }, { Step, 0, -Step }, { -Step, Step, 0 } };

    public Var<SceneObject?> owner = new();

    protected override void Work()
    {
        if (owner.Value?.Transform is not { } strip) return;
        var x = strip.LocalPosition.x;

        // In a scaled parent, a rounding error can leave the strip a little short of its last step. That step counts as complete too.
        var completeSteps = (int)(x * 1.0001f / Step);

        // For a negative number of steps the first remainder is negative, so 3 is added before the second remainder is taken.
        var row = (completeSteps % 3 + 3) % 3;
        for (var i = 0; i < Math.Min(strip.ChildCount, 3); i++)
        {
            var piece = new Piece(strip.GetChild(i), PiecesOffsets[row, i]);
            piece.SetLocalPosition(x);
            piece.SetAlpha();
        }
    }

    public readonly record struct Piece(Transform Transform, float Offset)
    {
        /// <summary>
        /// Undoes the strip's own movement. If the strip stands at x = 500, a piece with the offset 0 gets the local x −500, and so stands
        /// in the middle.
        /// </summary>
        public void SetLocalPosition(float stripX) => Transform.LocalPosition = Transform.LocalPosition with { x = Offset - stripX };

        public void SetAlpha()
        {
            if (Transform.ChildCount == 0 || Looks.MeshOf(Transform.GetChild(0).SceneObject) is not { } renderer) return;
            if (!renderer.HasColor()) renderer.SetShader(Shaders.Fade);
            Fading.SetColorAlpha(renderer, Offset == 0 ? 1 : 0);
        }
    }
}
