using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "goto LABEL [loop]" jumps to a line that begins with the label. The label is searched for below the "goto". With "loop",
/// the search goes on at the first line when the last line is reached. The label "step1:3" stands for step1, step2 or step3 at random.
/// </summary>
public sealed partial class Stage_Goto : Stage
{
    public override void Init(string cmd, string[] args)
    {
        if (args.Length > 0) scenario_thread.SetGoto(AnyOf(args[0]), ArgsContain(args, "loop", start: 1));
        is_finished = true;
    }

    private static string AnyOf(string label)
    {
        var match = LabelWithRange().Match(label);
        if (!match.Success) return label;
        var parts = match.Groups;
        // ParseInt draws a random number when the text is a range.
        return ScriptNumbers.ParseInt(parts[2].Value, out var drawn) ? $"{parts[1]}{drawn}{parts[3]}" : label;
    }

    [GeneratedRegex("^([^0-9]*)([0-9]+:[0-9]+)([^0-9]*)$")]
    private static partial Regex LabelWithRange();
}

/// <summary>The line "wait [SECONDS]" waits in game time. It always waits at least until the next frame.</summary>
public sealed class Stage_Wait : Stage
{
    private double end;

    public override void Init(string cmd, string[] args) => end = Time.Now + FloatArgAt(args, 0, 0);

    public override void Update() => is_finished = Time.Now > end;
}

/// <summary>The line "syncto [gametime or realtime] [sound=NAME]" says what the scripts' clock follows.</summary>
public sealed class Stage_SyncTo : Stage
{
    public override void Init(string cmd, string[] args)
    {
        if (ArgsContain(args, "gametime")) ScenarioPlayer.SyncTimeRealtime = false;
        else if (ArgsContain(args, "realtime")) ScenarioPlayer.SyncTimeRealtime = true;
        var soundName = FindArg(args, "sound", "");
        if (soundName != "" && FindSound(soundName) is { } sound) ScenarioPlayer.SyncTimeSound = sound.GetComponent<AudioSource>();
        ScenarioPlayer.UpdateTimeVars();
        is_finished = true;
    }

    /// <summary>Looks below the main camera for an object with this name, or with "Audio:" before the name.</summary>
    private static Transform? FindSound(string name)
    {
        var camera = Camera.Main?.Transform;
        return camera?.Find(name) ?? camera?.Find("Audio:" + name);
    }
}

/// <summary>
/// The line "getscenario NAME [0 or 1]" sets the variable {NAME} to the object of the script's <see cref="ScenarioPlayer"/>. With 0, only
/// the line's own block knows the variable, otherwise all scripts know it.
/// </summary>
public sealed class Stage_GetScenario : Stage
{
    public override void Init(string cmd, string[] args)
    {
        var table = IntArgAt(args, 1, 1) != 0 ? ScenarioPlayer.Globals : Locals;
        table.SetObjVar(ArgAt(args, 0, ""), scenario_player.SceneObject, brackets: true);
        is_finished = true;
    }
}

/// <summary>The line "throw_error [MESSAGE]" ends the thread.</summary>
public sealed class Stage_Throw_Error : Stage
{
    public override void Init(string cmd, string[] args) => throw new ScenarioException(ArgAt(args, 0, "throw_error"));
}

/// <summary>The line "print [WORDS …]" writes the words to the log, and after them the path of the line's object.</summary>
public sealed class Stage_Print : Stage
{
    public override void Init(string cmd, string[] args)
    {
        var about = MainObject<EngineObject>() switch
        {
            { Alive: false } or null => "",
            SceneObject o => ObjectUtils.HierarchyPath(o.Transform)!,
            var other => $"{other}",
        };
        scenario_thread.Log(string.Join(' ', about == "" ? args : [.. args, about]));
        is_finished = true;
    }
}

/// <summary>The line "fixedstep [SECONDS]" sets the time between physics steps until the next scene opens.</summary>
public sealed class Stage_FixedStep : Stage
{
    private const float Usual = 0.02f;

    public override void Init(string cmd, string[] args)
    {
        Time.PhysicsStep = FloatArgAt(args, 0, Usual);
        scenario_player.UndoAtEndOfScene(Reset);
        is_finished = true;
    }

    internal static void Reset() => Time.PhysicsStep = Usual;
}

/// <summary>
/// The line "timescale [FACTOR]" changes the speed of game time until the next scene or script starts. Without a factor, game time stops.
/// </summary>
public sealed class Stage_TimeScale : Stage
{
    public override void Init(string cmd, string[] args)
    {
        Time.Scale = MathF.Max(0, FloatArgAt(args, 0, 0));
        scenario_player.UndoAtEndOfScene(Reset);
        is_finished = true;
    }

    internal static void Reset() => Time.Scale = 1;
}

/// <summary>The line "gccollect" frees memory and assets that are no longer used.</summary>
public sealed class Stage_GCCollect : Stage
{
    public override void Init(string cmd, string[] args)
    {
        // RuntimeAssets.GCCollect is left to the change of scenes, because it would also destroy the paintings that are still shown.
        GC.Collect();
        Assets.UnloadUnused();
        is_finished = true;
    }
}

/// <summary>The line "end" tells all who listen that the script is over.</summary>
public sealed class Stage_End : Stage
{
    public const string EventName = "Scenario_End";

    private bool isBroadcast;

    public override void Init(string cmd, string[] args)
    {
        isBroadcast = false;
        // Even a finished stage is updated at least once, so Update can still send the event.
        is_finished = true;
    }

    /// <summary>Old scripts expect that the event is sent in the first update, and not already in Init.</summary>
    public override void Update()
    {
        if (isBroadcast) return;
        isBroadcast = true;
        Messenger.Dispatch(EventName);
    }
}
