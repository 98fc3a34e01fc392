using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>The lines below "macro NAME [PARAMETER or PARAMETER=DEFAULT …]" run wherever NAME is called, in any script.</summary>
public sealed class Stage_Macro : Stage
{
    private static readonly Dictionary<string, ScenarioEntry> macros = [];

    static Stage_Macro() => Statics.OnReset(macros.Clear);

    public override void Init(string cmd, string[] args)
    {
        if (args.Length > 0) macros[args[0]] = source!;
        is_finished = true;
    }

    internal static ScenarioEntry? Find(string name) => macros.GetValueOrDefault(name);

    /// <summary>
    /// Gives the variables that the macro's lines can use. If "macro tell [n]" is called by "tell 5", then "[n]" stands for "5", and "{}"
    /// for the object of the calling line.
    /// </summary>
    internal static ScriptVariables Parameters(string definition, ScenarioEntry call, string[] args)
    {
        var locals = new ScriptVariables();
        AddTexts(locals, definition, args);
        AddObjects(locals, call);
        return locals;
    }

    private static void AddTexts(ScriptVariables locals, string definition, string[] args)
    {
        var words = definition.Split([' ', '\r', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries);
        // The parameters follow the word "macro" and the macro's name. A label may stand before these two words.
        var hasLabel = words is [_, "macro", ..];
        var parameters = hasLabel ? words[3..] : words[2..];
        for (var i = 0; i < parameters.Length; i++)
        {
            var parts = parameters[i].Split('=');
            var name = parts[0];
            if (locals.Texts.ContainsKey(name)) throw new ScenarioException($"\"{name}\" is a parameter twice: {definition}");
            locals.SetVar(name, ArgAt(args, i, parts.ElementAtOrDefault(1) ?? ""), brackets: false);
        }
    }

    /// <summary>A line "{hat}" below the calling line gives the macro one more object, under the name "{hat}".</summary>
    private static void AddObjects(ScriptVariables locals, ScenarioEntry call)
    {
        Add("{}", call);
        foreach (var line in call.subentries ?? []) Add(line.val_data.Trim(), line);

        void Add(string name, ScenarioEntry line)
        {
            if (locals.Objects.ContainsKey(name))
                throw new ScenarioException($"\"{name}\" has two objects in the call of a macro: {call.val_data}");
            locals.SetObjVar(name, line.obj_data, brackets: false);
        }
    }
}
