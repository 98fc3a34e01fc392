using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Plays, stops or pauses particles.</summary>
[AlsoNamed("SwitchParticles")]
public sealed class QY_CHAMELEON_ParticleControl : InstantAction
{
    public enum OPTIONS { Play, Stop, Pause }

    public Var<SceneObject?> particleGO = new();
    public OPTIONS options;

    protected override void Work()
    {
        if (particleGO.Value?.GetComponent<Particles>() is not { } particles) Log.Info("there are no particles");
        else if (options == OPTIONS.Play) particles.Play();
        else if (options == OPTIONS.Stop) particles.Stop();
        else particles.Pause();
    }
}

/// <summary>
/// Copies position, rotation and scale from <see cref="sceneObject"/> to <see cref="storeSceneObject"/>. In world space the world scale is
/// copied into the local scale, even below a scaled parent, for old scenes.
/// </summary>
public sealed class QY_TEF_CopyTransformValues : InstantAction
{
    public enum Space { World, Self }

    public Var<SceneObject?> sceneObject = new(), storeSceneObject = new();
    public Space space;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } from || storeSceneObject.Value?.Transform is not { } to) return;
        if (space == Space.World)
        {
            to.Position = from.Position;
            to.Rotation = from.Rotation;
            to.LocalScale = from.WorldScale;
        }
        else
        {
            to.LocalPosition = from.LocalPosition;
            to.LocalRotation = from.LocalRotation;
            to.LocalScale = from.LocalScale;
        }
    }
}

/// <summary>Moves an object to the position of another object, either once or in every frame.</summary>
[AlsoNamed("CopyPosition")]
public sealed class QY_TEF_SetPositionForSceneObject : MachineAction
{
    public OwnerVar sceneObject = new(), sceneObjectFollow = new();
    public QY_TEF_CopyTransformValues.Space space;
    public bool everyFrame;

    public override void Enter()
    {
        if (everyFrame) return;
        Update();
        Finish();
    }

    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } moved || sceneObjectFollow.Value?.Transform is not { } leader) return;
        if (space == QY_TEF_CopyTransformValues.Space.World) moved.Position = leader.Position;
        else moved.LocalPosition = leader.LocalPosition;
        if (everyFrame) moved.StopFalling();
    }
}
