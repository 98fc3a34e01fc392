using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// What a command word stands for. OnScenarioInit runs when a ScenarioPlayer starts, OnLevelWasLoaded when a new scene has replaced all
/// others.
/// </summary>
public sealed record StageInfo(string CmdName, Func<Stage> Creator, bool Foldout, Action? OnScenarioInit, Action? OnLevelWasLoaded);

/// <summary>
/// The link between scripts and other code, which can add commands here and listen to <see cref="GuiReactionTriggerNext"/>. The words of
/// the commands are case-sensitive.
/// </summary>
public static class ScenarioStages
{
    private static readonly Dictionary<string, StageInfo> stageInfos = [];

    static ScenarioStages()
    {
        AddFoldout<Stage_Nested>("nested", "if");
        AddFoldout<Stage_Macro>("macro");
        Add<Stage_Goto>("goto");
        Add<Stage_Wait>("wait");
        Add<Stage_SyncTo>("syncto");
        AddFoldout<Stage_GetScenario>("getscenario");
        Add<Stage_Throw_Error>("throw_error");
        Add<Stage_Print>("print");
        Add<Stage_FixedStep>("fixedstep");
        Add<Stage_TimeScale>(onScenarioInit: Stage_TimeScale.Reset, onLevelWasLoaded: Stage_TimeScale.Reset, "timescale");
        Add<Stage_GCCollect>("gccollect");
        Add<Stage_End>("end", "End");

        Add<Stage_Anim>("anim", "anim0", "anim0p", "anim0r", "anim0s", "anim0pr", "anim0ps", "anim0rs");
        Add<Stage_AnimDev>("animdev");
        Add<Stage_Animspeed>(onScenarioInit: Stage_Animspeed.Reset, onLevelWasLoaded: Stage_Animspeed.Reset, "animspeed");
        Add<Stage_Sound>("sound", "voice");
        Add<Stage_SoundFade>("soundfade");
        Add<Stage_SoundStop>("soundstop");
        Add<Stage_Soundvolume>("mastervolume", "soundvolume", "voicevolume", "musicvolume");

        AddFoldout<Stage_Clone>("clone");
        Add<Stage_Destroy>("destroy");
        Add<Stage_ShowHide>("show", "hide");
        Add<Stage_SetActive>("setactive");
        AddFoldout<Stage_Parent>("parent");
        AddFoldout<Stage_GetParent>("getparent");
        Add<Stage_Components_Add>("components_add");
        Add<Stage_Components_Enable>("components_enable", "components_disable");
        Add<Stage_Components_Remove>("components_remove");
        Add<Stage_Filter>("filter");
        Add<Stage_Send>("send");
        Add<Stage_Broadcast>("broadcast", "!", "!!");

        AddFoldout<Stage_Touch>("touch");
        Add<Stage_PressBtn>("pressbtn");
        Add<Stage_SetMouseBtn>("setmousebtn");
    }

    /// <summary>Raised by the colouring command "draw" when the child has completed its pictures. Other code can react to this.</summary>
    public static event Action? GuiReactionTriggerNext;

    public static IReadOnlyDictionary<string, StageInfo> StageInfos => stageInfos;

    public static void Add<T>(params ReadOnlySpan<string> words) where T : Stage, new() =>
        Register<T>(onScenarioInit: null, onLevelWasLoaded: null, words, foldout: false);

    /// <summary>Adds a command that uses the lines below it. An editor can fold these lines.</summary>
    public static void AddFoldout<T>(params ReadOnlySpan<string> words) where T : Stage, new() =>
        Register<T>(onScenarioInit: null, onLevelWasLoaded: null, words, foldout: true);

    public static void Add<T>(Action? onScenarioInit, Action? onLevelWasLoaded, params ReadOnlySpan<string> words) where T : Stage, new() =>
        Register<T>(onScenarioInit, onLevelWasLoaded, words, foldout: false);

    public static bool IsStageFoldout(string line) => stageInfos.GetValueOrDefault(line.Split(' ')[0])?.Foldout == true;

    public static void TriggerNextReaction() => GuiReactionTriggerNext.Raise();

    private static void Register<T>(Action? onScenarioInit, Action? onLevelWasLoaded, ReadOnlySpan<string> words, bool foldout)
        where T : Stage, new()
    {
        foreach (var word in words) stageInfos.Add(word, new(word, () => new T(), foldout, onScenarioInit, onLevelWasLoaded));
    }
}
