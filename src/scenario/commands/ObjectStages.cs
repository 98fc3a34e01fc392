using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>The line "destroy [PATH]" removes its objects. With a path, it only removes the child at this path of each object.</summary>
public sealed class Stage_Destroy : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        foreach (var thing in Gathered<EngineObject>()) EngineObject.Destroy(Target(thing, args));
    }

    private static EngineObject? Target(EngineObject thing, string[] args)
    {
        if (args.Length > 0) return ObjectOf(thing)?.Transform.Find(args[0])?.SceneObject;
        // A transform is destroyed only together with its object.
        return thing is Transform member ? member.SceneObject : thing;
    }
}

/// <summary>
/// The lines "show [all] [XQ=0] [B=0]" and "hide [all] [XQ=0] [B=0]" switch the components of their objects on or off. XQ=0 leaves out the
/// components that can be seen or touched, and B=0 leaves out the behaviours. With "all", the children are switched too.
/// </summary>
public sealed class Stage_ShowHide : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var all = ArgsContain(args, "all");
        var seenAndTouched = FindIntArg(args, "XQ", 1) != 0;
        var behaviours = FindIntArg(args, "B", 1) != 0;
        foreach (var target in Gathered<SceneObject>())
            ObjectUtils.EnableAllComponents(target, cmd == "show", all, seenAndTouched, behaviours);
    }
}

/// <summary>The line "setactive [0 or 1]" switches the objects as a whole.</summary>
public sealed class Stage_SetActive : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var active = IntArgAt(args, 0, 1) != 0;
        foreach (var target in Gathered<SceneObject>()) target.SetActive(active);
    }
}

/// <summary>
/// The line "parent" makes its object the parent of the objects on the lines below. Without an object, it moves them to the root.
/// </summary>
public sealed class Stage_Parent : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var parent = OwnObject?.Transform;
        foreach (var child in Gathered<Transform>(include_this: false)) child.SetParent(parent);
    }
}

/// <summary>
/// The line "getparent NAME" stores the parent of its object as {NAME} for all scripts. The line "getparent NAME 0" stores it only for this
/// block.
/// </summary>
public sealed class Stage_GetParent : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var table = IntArgAt(args, 1, 1) != 0 ? ScenarioPlayer.Globals : Locals;
        table.SetObjVar(ArgAt(args, 0, ""), OwnObject?.Transform.Parent?.SceneObject, brackets: true);
    }
}

/// <summary>
/// The line "filter [name=] [tag=] [layers=A+B] [children=] [inverse=] [regex=] [path=]" changes the filter of a group.
/// </summary>
public sealed class Stage_Filter : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        foreach (var group in Gathered<SceneObjectGroup>(membersOfGroups: false))
            foreach (var word in args)
                if (word.Split('=', 2) is [var option, var value]) Set(group, option, value);
    }

    private static void Set(SceneObjectGroup group, string option, string value)
    {
        var on = ParseIntDefault(value, 0) != 0;
        switch (option)
        {
            case "name": group.FilterName = value; break;
            case "tag": group.FilterTag = value; break;
            case "layers": group.FilterLayers = Layers.Mask(value.Split('+')); break;
            case "children": group.FilterChildren = on; break;
            case "inverse": group.FilterInverse = on; break;
            case "regex": group.FilterRegex = on; break;
            case "path": group.FilterPath = on; break;
        }
    }
}
