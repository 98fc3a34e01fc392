using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

// Which objects a line is about: its own, and those of the lines below it.
public partial class Stage
{
    /// <summary>A variable that the line names, else what the line is bound to.</summary>
    public EngineObject? SubstituteObj(ScenarioEntry entry)
    {
        foreach (var table in (ScriptVariables[])[Locals, ScenarioPlayer.Globals])
            foreach (var (key, value) in table.Objects)
                if (entry.val_data.Contains(key)) return value;
        return entry.obj_data;
    }

    public T? MainObject<T>() where T : EngineObject => source == null ? null : SubstituteObj(source) as T;

    /// <summary>The thing itself, or its transform, object or component of that type.</summary>
    public static T? ObjOrTfmTo<T>(EngineObject? thing, Transform? transform) where T : EngineObject
    {
        var found = thing as T ?? transform as T ?? transform?.SceneObject as T;
        if (found is not null) return found;
        return typeof(T).IsAssignableTo(typeof(Component)) ? transform?.SceneObject.GetComponent(typeof(T)) as T : null;
    }

    /// <summary>
    /// Gives one object, or all children for which its <see cref="SceneObjectGroup"/> stands. Those of another type are null.
    /// </summary>
    public static IEnumerable<T?> IterateGroup<T>(EngineObject? thing, bool use_group) where T : EngineObject
    {
        if (!thing) yield break;
        var transform = thing switch { SceneObject o => o.Transform, Component c => c.Transform, _ => null };
        if (use_group && transform?.GetComponent<SceneObjectGroup>() is { } group)
            foreach (var child in group.FilteredChildren()) yield return ObjOrTfmTo<T>(null, child);
        else yield return ObjOrTfmTo<T>(thing, transform);
    }

    public IEnumerable<T?> GatherObjects<T>(bool include_this, bool include_nested, bool use_group) where T : EngineObject
    {
        if (source == null) yield break;
        if (include_this)
            foreach (var thing in IterateGroup<T>(SubstituteObj(source), use_group)) yield return thing;
        if (!include_nested) yield break;
        foreach (var child in source.subentries ?? [])
            foreach (var thing in IterateGroup<T>(SubstituteObj(child), use_group)) yield return thing;
    }
}
