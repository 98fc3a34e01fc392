using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>A command that is over as soon as it has run.</summary>
public abstract class InstantStage : Stage
{
    public sealed override void Init(string cmd, string[] args)
    {
        Run(cmd, args);
        is_finished = true;
    }

    protected abstract void Run(string cmd, string[] args);
}

public partial class Stage
{
    /// <summary>The living objects of the line and of those below it, collected before a command changes the scene.</summary>
    protected T[] Gathered<T>(bool include_this = true, bool use_group = true) where T : EngineObject =>
        [.. GatherObjects<T>(include_this, include_nested: true, use_group).OfType<T>().Where(thing => thing.Alive)];

    /// <summary>The scene object of the line itself.</summary>
    protected SceneObject? OwnObject => ObjectOf(MainObject<EngineObject>());

    /// <summary>Reads the option "From". Without it there is no start time, and one that is no number counts as 1.</summary>
    protected static float? StartTime(string[] args) =>
        FindArg(args, "From", "") is { Length: > 0 } from ? ParseFloatDefault(from, 1) : null;

    protected static SceneObject? ObjectOf(EngineObject? thing) => IterateGroup<SceneObject>(thing, use_group: false).FirstOrDefault();
}
