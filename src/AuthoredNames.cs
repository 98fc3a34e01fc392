using System.Runtime.CompilerServices;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit;

/// <summary>Tells the check of all files which fields of the game's components and actions name a sound, a line or a clip.</summary>
internal static class AuthoredNames
{
    private static readonly string[] PointerEvents =
        ["Down", "Up", "UpAsButton", "Drag", "Enter", "Over", "Exit", "NavigateLeft", "NavigateRight", "NavigateUp", "NavigateDown"];

    [ModuleInitializer]
    internal static void Register()
    {
        WrittenNames.Rule(Sound, "*.clipPath", "*.audioClipPath", "*.soundName", "*.nameSound", "*.EnterClipPaths", "*.ExitClipPaths");
        WrittenNames.Rule(Sound, "Ticklish.sound");
        WrittenNames.Rule(name => WrittenNames.IsAnimation(name) ? null : Sound(name), "*.clipName");
        WrittenNames.Rule(Clip, "*.animationName", "*.animName", "*.animEnter", "*.animExit");
        WrittenNames.Rule(Clip, "Perform.movement");
        WrittenNames.Rule(Line, "Speaker.line");
        WrittenNames.Rule(LineOrObject, "Say.lines", "Ask.lines");
        WrittenNames.Rule(Scenarios.ScriptCheck.Fault, "ScenarioPlayer.source_code");
        WrittenNames.Rule(PointerEvent, WrittenNames.Transitions);
    }

    private static string? Sound(string name) => WrittenNames.IsSound(name) ? null : $"there is no sound \"{name}\"";
    private static string? Clip(string name) => WrittenNames.IsAnimation(name) ? null : $"there is no clip \"{name}\"";

    private static string? Line(string name)
    {
        foreach (var language in GameLanguage.Voiced)
            if (!WrittenNames.IsSound($"Sounds/{language}/{name}")) return $"there is no voice line \"{language}/{name}\"";
        return null;
    }

    /// <summary>
    /// A path that begins with a slash or a dot names an object, whose own name is spoken, and a single word lies in the action's folder.
    /// Neither can be checked here.
    /// </summary>
    private static string? LineOrObject(string name)
    {
        var isObject = name[0] is '/' or '.';
        return isObject || !name.Contains('/') ? null : Line(name);
    }

    private static string? PointerEvent(string name)
    {
        if (name.Split('/') is not [var family, var action] || !family.StartsWith("Mouse", StringComparison.OrdinalIgnoreCase)) return null;
        if (family == "MouseMT" && PointerEvents.Contains(action)) return null;
        return $"the pointer never sends \"{name}\"; it sends MouseMT/ with {string.Join(", ", PointerEvents)}";
    }
}
