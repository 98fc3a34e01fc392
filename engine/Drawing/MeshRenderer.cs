namespace Kelvo.Engine;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;
    private WorldBox box;

    internal override Mesh? DrawnMesh => Filter is { } f && f.SharedMesh is { Alive: true } mesh ? mesh : null;

    public override Bounds Bounds => box.Of(DrawnMesh, Transform);

    private MeshFilter? Filter => filter is { Alive: true } ? filter : filter = SceneObject.GetComponent<MeshFilter>();
}
