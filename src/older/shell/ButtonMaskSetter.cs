using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Tells a masking shader the rectangle that a renderer fills.</summary>
public sealed class ButtonMaskSetter : Script
{
    public Material? Material;
    public MeshRenderer? Renderer;

    protected override void OnLateUpdate()
    {
        if (!Material || !Renderer) return;
        var corner = Renderer.Bounds.Min;
        var size = Renderer.Bounds.Size;
        foreach (var shown in Material.WithCopies) shown.SetVector("_PosSize", new(corner.x, corner.y, size.x, size.y));
    }
}
