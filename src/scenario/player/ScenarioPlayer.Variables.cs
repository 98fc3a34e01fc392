using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>The variables and the clock that all scripts of the game share. Both are kept when the scene changes.</summary>
public sealed partial class ScenarioPlayer
{
    static ScenarioPlayer() => Statics.OnReset(() =>
    {
        Globals.Clear();
        SyncTimeRealtime = false;
        SyncTimeSound = null;
    });

    public static ScriptVariables Globals { get; } = new();

    public static bool SyncTimeRealtime { get; set; }

    /// <summary>As long as this sound exists, its playing position is the scripts' time.</summary>
    public static AudioSource? SyncTimeSound { get; set; }

    public static float SyncTime
    {
        get
        {
            if (SyncTimeSound) return SyncTimeSound.Seconds;
            return SyncTimeRealtime ? (float)Time.Real : Time.Seconds;
        }
    }

    // With "brackets: true", the methods below add the brackets to the name. This name already has them.
    public static void UpdateTimeVars() => SetFloatVar("[Time.time]", SyncTime, brackets: false);

    public static string GetVar(string name, string dflt, bool brackets) => Globals.GetVar(name, dflt, brackets);
    public static int GetIntVar(string name, int dflt, bool brackets) => Globals.GetIntVar(name, dflt, brackets);
    public static float GetFloatVar(string name, float dflt, bool brackets) => Globals.GetFloatVar(name, dflt, brackets);
    public static bool GetBoolVar(string name, bool dflt, bool brackets) => Globals.GetBoolVar(name, dflt, brackets);
    public static EngineObject? GetObjVar(string name, EngineObject? dflt, bool brackets) => Globals.GetObjVar(name, dflt, brackets);
    public static void SetVar(string name, string text, bool brackets) => Globals.SetVar(name, text, brackets);
    public static void SetIntVar(string name, int value, bool brackets) => Globals.SetIntVar(name, value, brackets);
    public static void SetFloatVar(string name, float value, bool brackets) => Globals.SetFloatVar(name, value, brackets);
    public static void SetBoolVar(string name, bool value, bool brackets) => Globals.SetBoolVar(name, value, brackets);
    public static void SetObjVar(string name, EngineObject? value, bool brackets) => Globals.SetObjVar(name, value, brackets);
}
