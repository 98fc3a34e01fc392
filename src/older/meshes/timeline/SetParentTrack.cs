using Kelvo.Engine;
using Kelvo.ToolKit.Constraints;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Each clip moves an object below another parent while the clip lasts.</summary>
public sealed class SetParentTrack : TimelineTrack<SetParentClip>;

/// <summary>What happens to the object when the clip ends. None puts the object back where it was before the clip.</summary>
public enum SetParentPostEffect { None = 0, KeepParent = 1, DeleteChild = 2 }

public enum SetParentTransformOption { SaveLocalPosition = 0, SaveGlobalPosition = 1, ResetPosition = 2, CustomLocalPosition = 3 }

public sealed class SetParentClip : TimelineItem
{
    public string sceneObjectName = "", parentName = "";
    public ExposedReference<SceneObject> SceneObject = new(), Parent = new();
    public SetParentPostEffect PostEffect;
    public SetParentTransformOption TransformOption;
    public Vector3 CustomLocalPosition, CustomLocalRotation;

    public override TimelineBehaviour Create(TimelineDirector director) => new SetParentBehaviour
    {
        Parent = director.Find(Parent, parentName),
        SceneObject = director.Find(SceneObject, sceneObjectName),
        PostEffect = PostEffect,
        TransformOption = TransformOption,
        CustomLocalPosition = CustomLocalPosition,
        CustomLocalRotation = CustomLocalRotation,
    };
}

public sealed class SetParentBehaviour : TimelineBehaviour
{
    public SceneObject? SceneObject, Parent;
    public SetParentPostEffect PostEffect;
    public SetParentTransformOption TransformOption;
    public Vector3 CustomLocalPosition, CustomLocalRotation;

    private (Transform? parent, LocalPose pose)? before;

    public override void Play()
    {
        if (!SceneObject || !Parent)
        {
            EngineConsole.Warning($"A reference of {nameof(SetParentBehaviour)} is missing", Director);
            return;
        }
        var moved = SceneObject.Transform;
        before = (moved.Parent, LocalPose.Of(moved));
        var keepsLocalPose = TransformOption == SetParentTransformOption.SaveLocalPosition;
        moved.SetParent(Parent.Transform, keepWorld: !keepsLocalPose);
        if (TransformOption == SetParentTransformOption.ResetPosition) moved.LocalPosition = Vector3.Zero;
        else if (TransformOption == SetParentTransformOption.CustomLocalPosition)
        {
            moved.LocalPosition = CustomLocalPosition;
            moved.LocalEulerAngles = CustomLocalRotation;
        }
    }

    public override void Pause()
    {
        if (before is not (var parent, var pose) || !SceneObject) return;
        before = null;
        if (PostEffect == SetParentPostEffect.DeleteChild) EngineObject.Destroy(SceneObject);
        if (PostEffect != SetParentPostEffect.None) return;
        // The object may be about to be destroyed together with the parent that the clip gave it.
        if (SceneObject.IsMarked) return;
        // When the earlier parent has been destroyed, the object moves to the top level of the scene.
        SceneObject.Transform.SetParent(parent ? parent : null, keepWorld: false);
        pose.ApplyTo(SceneObject.Transform);
    }

    public override void Destroy() => Pause();
}
