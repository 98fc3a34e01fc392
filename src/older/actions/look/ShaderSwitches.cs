using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Tints an object and its children and can give them another shader, but only materials that have a main colour.</summary>
public sealed class QZ_SetShaderAndColor : ShaderAndColor
{
    protected override bool Takes(Renderer renderer) => renderer.HasColor();
}

/// <summary>Finds a shader by name and gives it to one object.</summary>
public sealed class SetShaderAction : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> shaderName = new();

    protected override void Work() => Looks.RendererOf(sceneObject.Value)?.SetShader(Shader.Find(shaderName.Value));
}

/// <summary>Finds the shaders of an object again by their names. An object that was loaded from a bundle needs this.</summary>
public sealed class ReloadShaders : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        foreach (var part in Subtree.Of(owner.Value))
        {
            if (Looks.MeshOf(part) is not { SharedMaterial.Shader.Name: var name } renderer) continue;
            if (Shader.Find(name) is { } shader) renderer.SetShader(shader);
            // The message keeps its old text: "meshName" stands before the name of the missing shader, and not before the name of a mesh.
            else Log.Info($"{part.Name} meshName {name}");
        }
    }
}
