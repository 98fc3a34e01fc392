using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "clone [LETTERS] [children]" copies its object once for each object on the lines below. The copy replaces the object on the
/// line below or, with "children", becomes its child.
/// The letters P, R, S, N, T, L and A choose what a copy takes over from that object: position, rotation, scale, name, tag, layer,
/// animations.
/// </summary>
public sealed class Stage_Clone : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        // The line may have no letters. Then the first argument can be "children".
        var letters = args is [not "children", ..] ? args[0] : "";
        var targets = Targets().ToArray();
        if (targets.Length == 0) return;
        var template = OwnObject ?? throw new ScenarioException("clone: the line has no object to copy");
        foreach (var (target, assignment) in targets)
        {
            var copy = EngineObject.Clone(template);
            copy.Name = letters.Contains('N') ? target.Name : template.Name;
            if (letters.Contains('T')) copy.Tag = target.Tag;
            if (letters.Contains('L')) copy.Layer = target.Layer;
            if (letters.Contains('A')) TakeAnimations(copy, target);
            Place(copy.Transform, target.Transform, letters, below: ArgsContain(args, "children"));
            if (assignment != null) AssignVariable(assignment, copy);
        }
    }

    /// <summary>Gives the targets, which are the objects on the lines below.</summary>
    private IEnumerable<(SceneObject target, string? assignment)> Targets()
    {
        foreach (var line in source?.subentries ?? [])
        {
            var assignment = line.val_data.Contains(":=") ? line.val_data.Trim() : null;
            // In the line "{hero} := ", the target is the object that is bound to the line, not the old value of {hero}. The variable
            // {hero} gets the copy.
            var thing = assignment != null ? line.obj_data : SubstituteObj(line);
            foreach (var target in IterateGroup<SceneObject>(thing, use_group: true))
                if (target is not null) yield return (target, assignment);
        }
    }

    private static void TakeAnimations(SceneObject copy, SceneObject target)
    {
        if (target.GetComponent<Animation>() is { } theirs)
        {
            var own = copy.GetComponent<Animation>() ?? copy.AddComponent<Animation>(made =>
            {
                made.AnimatesPhysics = theirs.AnimatesPhysics;
                made.Culling = theirs.Culling;
                made.PlayOnEnable = theirs.PlayOnEnable;
                made.Wrap = theirs.Wrap;
            });
            foreach (var state in theirs) own.AddClip(state.Clip, state.Name);
        }
        // Old scripts expect that the new Animator gets no plan, so it plays nothing until other code sets a plan.
        if (target.GetComponent<Animator>() is { } animator && !copy.GetComponent<Animator>())
            copy.AddComponent<Animator>(made =>
            {
                made.Speed = animator.Speed;
                made.ApplyRootMotion = animator.ApplyRootMotion;
            });
    }

    private static void Place(Transform copy, Transform target, string letters, bool below)
    {
        copy.SetParent(below ? target : target.Parent);
        var position = below ? Vector3.Zero : target.LocalPosition;
        var rotation = below ? Quaternion.Identity : target.LocalRotation;
        var scale = below ? Vector3.One : target.LocalScale;
        if (letters.Contains('P')) copy.LocalPosition = position;
        if (letters.Contains('R')) copy.LocalRotation = rotation;
        if (letters.Contains('S')) copy.LocalScale = scale;
        if (!below) EngineObject.Destroy(target.SceneObject);
    }
}
