using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Draws the first line through the middle, in a green whose strength is <see cref="AlphaCut.RValue"/>.</summary>
public sealed class Ebbot_CutAlpha : AlphaCut
{
    /// <summary>The angle of the line.</summary>
    public Var<float> alpha = 0f;

    /// <summary>Has no effect.</summary>
    public Var<bool> ClampU = false;

    protected override void Draw(Material look)
    {
        look.SetFloat("_Angle", alpha.Value);
        look.SetVector("_PosScale", Placement(Vector2.Zero));
        look.SetVector("_MaskedColor", new(0, RValue.Or(1), 0, 1));
    }
}
