using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions on objects that already have the "outline" shader.</summary>
public abstract class OutlineParameters : VariableRepeatAction
{
    internal static readonly int ColorId = Shader.PropertyId("_OutlineColor"), SizeId = Shader.PropertyId("_OutlineSize");
    protected static readonly int InfluenceId = Shader.PropertyId("_TexInfluence");

    public Var<SceneObject?>[] objs = [];
    public Var<float> OutlineSize = new();

    /// <summary>The value 0 shows a flat colour, and 1 the picture.</summary>
    public Var<float> TextureInfluence = new();
    public Var<bool> recursive = new();

    /// <summary>
    /// Writes the given colours and the bound numbers. With <paramref name="unboundToo"/>, unbound numbers are written as 0.
    /// </summary>
    protected void Write(Color? main, Color? outline, bool unboundToo = false)
    {
        foreach (var target in objs)
            foreach (var part in Subtree.Of(target.Value, recursive.Value))
            {
                if (Looks.MeshOf(part)?.Material is not { } material) continue;
                if (main is { } tint) material.Color = tint;
                if (outline is { } edge) material.SetColor(ColorId, edge);
                if (unboundToo || OutlineSize.Bound) material.SetFloat(SizeId, OutlineSize.Value);
                if (unboundToo || TextureInfluence.Bound) material.SetFloat(InfluenceId, TextureInfluence.Value);
            }
    }
}
