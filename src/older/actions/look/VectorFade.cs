using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Fades an object to an alpha and can give it a vector shader. Each fade begins with the alpha at which the previous fade ended.
/// </summary>
public sealed class ChangeColor : MachineAction
{
    public Var<SceneObject?> imageGO = new();

    /// <summary>The alpha at which the fade ends.</summary>
    public Var<float> a = new();

    /// <summary>The alpha that is gained or lost in a second.</summary>
    public float moveSpeed;

    /// <summary>Without a shader here, the object fades with its own.</summary>
    public Shader? shader;

    private Renderer? image;
    private float alpha = 1;

    public override void Enter()
    {
        image = Looks.MeshOf(imageGO.Value);
        image?.SetShader(shader);
        if (!image || moveSpeed <= 0) Log.Warning("there is nothing to fade, or no speed");
    }

    public override void Update()
    {
        alpha = image ? Mathf.MoveTowards(alpha, a.Value, Time.StepAt(moveSpeed)) : a.Value;
        if (image) Fading.SetAlpha(image, alpha);
        if (alpha == a.Value) Finish();
    }
}
