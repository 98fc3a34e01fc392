/*
 * Swaps the shader of the bound object's material in the first Frame that finds all it needs, and
 * puts the old shader back in Pause.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Each clip gives the bound object's renderer another shader while the clip lasts.</summary>
public sealed class SetShaderTrack : TimelineTrack<SetShaderClip>;

public sealed class SetShaderClip : TimelineItem
{
    public Shader? Shader;

    public override TimelineBehaviour Create(TimelineDirector director) => new SetShaderBehaviour { Shader = Shader };
}

public sealed class SetShaderBehaviour : TimelineBehaviour
{
    public Shader? Shader;

    /// <summary>
    /// Null means that Frame may still swap and Pause has nothing to undo.
    /// </summary>
    private (Material material, Shader shader)? before;

    public override void Frame(EngineObject? bound, float time)
    {
        if (before != null || !Shader || bound is not SceneObject { Alive: true } shown) return;
        if (shown.GetComponent<Renderer>() is not { } renderer || renderer.KeepsItsShader()) return;
        if (renderer.Material is not { } material) return;
        // Keeps the material too, so Pause restores this one even if the renderer has another by
        // then.
        before = (material, material.Shader);
        material.Shader = Shader;
    }

    public override void Pause()
    {
        if (before is (var material, var shader)) material.Shader = shader;
        before = null;
    }
}
