using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

// Finds the objects that a line is about: the line's own object, and the objects of the lines below it.
public partial class Stage
{
    /// <summary>
    /// Gives the object of a variable that the line names. If it names several, variables of the block come before shared variables, and
    /// older variables before newer ones. A line without variables gives the object that it is bound to.
    /// </summary>
    public EngineObject? SubstituteObj(ScenarioEntry entry)
    {
        // val_data is the text of the line. The line names a variable if this text contains the key of the variable, such as "{arm}".
        foreach (var table in (ScriptVariables[])[Locals, ScenarioPlayer.Globals])
            foreach (var (key, value) in table.Objects)
                if (entry.val_data.Contains(key)) return value;
        return entry.obj_data;
    }

    public T? MainObject<T>() where T : EngineObject => source == null ? null : SubstituteObj(source) as T;

    /// <summary>Gives the first T among the thing, the transform, the transform's object and the components of that object.</summary>
    public static T? ObjOrTfmTo<T>(EngineObject? thing, Transform? transform) where T : EngineObject
    {
        var found = thing as T ?? transform as T ?? transform?.SceneObject as T;
        if (found is not null) return found;
        return typeof(T).IsAssignableTo(typeof(Component)) ? transform?.SceneObject.GetComponent(typeof(T)) as T : null;
    }

    /// <summary>
    /// Gives the thing as a T. With use_group, a thing that has a <see cref="SceneObjectGroup"/> gives the group's children instead. Where
    /// no T is found, the result holds a null.
    /// </summary>
    public static IEnumerable<T?> IterateGroup<T>(EngineObject? thing, bool use_group) where T : EngineObject
    {
        if (!thing) yield break;
        var transform = thing switch { SceneObject o => o.Transform, Component c => c.Transform, _ => null };
        if (!use_group || transform?.GetComponent<SceneObjectGroup>() is not { } group)
        {
            yield return ObjOrTfmTo<T>(thing, transform);
            yield break;
        }
        foreach (var child in group.FilteredChildren()) yield return ObjOrTfmTo<T>(null, child);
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
