using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>The line "destroy [PATH]" removes the objects, or the part of each at that path.</summary>
public sealed class Stage_Destroy : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        foreach (var thing in Gathered<EngineObject>()) EngineObject.Destroy(Meant(thing, args));
    }

    private static EngineObject? Meant(EngineObject thing, string[] args)
    {
        if (args.Length > 0) return ObjectOf(thing)?.Transform.Find(args[0])?.SceneObject;
        return thing is Transform member ? member.SceneObject : thing;
    }
}

/// <summary>
/// "show" or "hide [all] [XQ=0] [B=0]" switches what is seen and touched and the behaviours. XQ=0 leaves out the former, B=0 the latter,
/// and "all" includes the children.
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

/// <summary>"parent" moves the objects of the lines below under the line's own, or to the root.</summary>
public sealed class Stage_Parent : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var parent = OwnObject?.Transform;
        foreach (var child in Gathered<Transform>(include_this: false)) child.SetParent(parent);
    }
}

/// <summary>The line "getparent NAME [0]" keeps the parent of its object as {NAME}, for all scripts or, with 0, for this block.</summary>
public sealed class Stage_GetParent : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var table = IntArgAt(args, 1, 1) != 0 ? ScenarioPlayer.Globals : Locals;
        table.SetObjVar(ArgAt(args, 0, ""), OwnObject?.Transform.Parent?.SceneObject, brackets: true);
    }
}

/// <summary>
/// "filter [name=] [tag=] [layers=A+B] [children=] [inverse=] [regex=] [path=]" changes which children a group stands for.
/// </summary>
public sealed class Stage_Filter : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        foreach (var group in Gathered<SceneObjectGroup>(use_group: false))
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
