using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Reads and writes the global variables of the state machines. Writing a variable that is not declared does not create it but logs a line.
/// </summary>
public static class StateMachineGlobals
{
    public static Var<bool>? FindGlobalBool(string name) => Globals.Find<bool>(name);
    public static Var<string>? FindGlobalString(string name) => Globals.Find<string>(name);
    public static void SetGlobalBool(string name, bool value) => Set(name, value);
    public static void SetGlobalString(string name, string value) => Set(name, value);

    /// <summary>Two global variables hold the same switch. The name of the first variable is misspelt where it is declared.</summary>
    internal static void SetMusic(bool enabled)
    {
        Set("JD2/MusicEnubled", enabled);
        Set("JollyDishes/MusicEnabled", enabled);
    }

    private static void Set<T>(string name, T value)
    {
        if (Globals.Find<T>(name) is { } variable) variable.Value = value;
        else EngineConsole.Log(
            $"You cant set value {value} to {typeof(T).Name} with name: {name}, "
            + "because they return null, maybe you need create before set");
    }
}
