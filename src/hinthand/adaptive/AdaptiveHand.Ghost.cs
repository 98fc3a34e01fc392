using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>This file makes the ghost: a copy of the dragged thing that moves with the hand and does nothing by itself.</summary>
public abstract partial class AdaptiveHand
{
    protected virtual bool GhostStandsUpright => true;

    private SceneObject CreateClone(SceneObject thing)
    {
        var copy = CopyAsleep(thing);
        Strip(copy);
        if (ResetShader.Value)
            foreach (var renderer in copy.GetComponentsInChildren<Renderer>(includeInactive: true))
                renderer.SetShader(Shaders.PictureWithAlphaTexture);
        if (rules.ShowsGhostMesh && copy.GetComponent<MeshRenderer>() is { } mesh) mesh.Enabled = true;

        copy.Transform.Position = thing.Transform.Position with { z = Hand.Position.z + rules.GhostDepth };
        copy.Transform.Rotation = GhostStandsUpright ? Quaternion.Identity : thing.Transform.Rotation;
        copy.SetGlobalScale(thing.Transform.WorldScale);
        var scale = copy.Transform.LocalScale;
        copy.Transform.LocalScale = scale with { z = rules.GhostThickness(scale.z) };
        copy.SetActive(true);
        return copy;
    }

    /// <summary>
    /// Makes the copy below a hidden object, so that none of its components starts before <see cref="Strip"/> removes it.
    /// </summary>
    private SceneObject CopyAsleep(SceneObject thing)
    {
        var bed = new SceneObject();
        bed.SetActive(false);
        var copy = EngineObject.Clone(thing, bed);
        copy.Name = thing.Name;

        // Games find objects by their tags, and must not find the copy.
        copy.Tag = "Untagged";
        CopyRendererValues(thing, copy);
        copy.SetActive(false);
        copy.Transform.SetParent(Hand, keepWorld: false);
        EngineObject.DestroyNow(bed);
        return copy;
    }

    /// <summary>
    /// Copies the values with which single renderers override their materials. A clone does not get these values, so it could have other
    /// colours.
    /// </summary>
    private static void CopyRendererValues(SceneObject thing, SceneObject copy)
    {
        var values = new MaterialValues();
        var copies = copy.GetComponentsInChildren<Renderer>(includeInactive: true);
        foreach (var (source, target) in thing.GetComponentsInChildren<Renderer>(includeInactive: true).Zip(copies))
        {
            source.GetValues(values);
            target.SetValues(values);
        }
    }

    private void Strip(SceneObject copy)
    {
        foreach (var component in copy.GetComponentsInChildren<Component>(includeInactive: true))
        {
            // The eyes of the ghost do not follow the finger, so they are centred to look straight ahead.
            if (component is Looker) component.Transform.At = new(0, 0, component.Transform.At.z);
            if (IsStripped(component, onRoot: component.SceneObject == copy)) EngineObject.DestroyNow(component);
        }
    }

    private bool IsStripped(Component component, bool onRoot) => component switch
    {
        CompositeCollider2D when rules.StripsComposites => true,
        Collider => AllColliders.Value,
        Collider2D => AllColliders.Value && rules.StripsColliders2D,
        // A tween on the root would carry the ghost away from the hand.
        TweenComponent or TweenRelay => Tweens.Value || onRoot,
        Animation => Animations.Value,
        StateMachine => FSM.Value,
        Body or BallisticBody or ConstantForce or Hinge => Rigidbody.Value,
        LookerBase => true,
        // A RoundRectMesh draws a part of the picture, so the ghost keeps it.
        RoundRectMesh => false,
        Script or AudioSource or Animator => rules.StripsScripts,
        _ => false,
    };
}
