using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>A command that is finished as soon as it has run.</summary>
public abstract class InstantStage : Stage
{
    public sealed override void Init(string cmd, string[] args)
    {
        Run(cmd, args);
        is_finished = true;
    }

    protected abstract void Run(string cmd, string[] args);
}

// Helpers for the commands.
public partial class Stage
{
    /// <summary>
    /// The living objects of the line and of the lines below. They are in an array, because a command may change the scene in its loop.
    /// OfType removes the nulls that GatherObjects gives for objects without a T.
    /// </summary>
    /// <param name="membersOfGroups">If true, the members of a group are given in place of the group itself.</param>
    protected T[] Gathered<T>(bool include_this = true, bool membersOfGroups = true) where T : EngineObject =>
        [.. GatherObjects<T>(include_this, include_nested: true, use_group: membersOfGroups).OfType<T>().Where(thing => thing.Alive)];

    /// <summary>The scene object of the line itself.</summary>
    protected SceneObject? OwnObject => ObjectOf(MainObject<EngineObject>());

    /// <summary>
    /// Reads the option "From". Without this option there is no start time. A text that is not a number counts as 1, and old scripts may
    /// depend on that.
    /// </summary>
    protected static float? StartTime(string[] args) =>
        FindArg(args, "From", "") is { Length: > 0 } from ? ParseFloatDefault(from, 1) : null;

    /// <summary>Gives the thing itself if it is a scene object. For a component, gives the scene object that it belongs to.</summary>
    protected static SceneObject? ObjectOf(EngineObject? thing) => thing switch
    {
        SceneObject { Alive: true } o => o,
        Component { Alive: true } component => component.SceneObject,
        _ => null,
    };
}
