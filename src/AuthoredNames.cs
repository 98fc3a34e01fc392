using System.Runtime.CompilerServices;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit;

/// <summary>
/// Lists the fields in scene files that hold the name of a sound, a voice line, an animation clip or a key. The check of all files then
/// finds names that do not exist.
/// </summary>
internal static class AuthoredNames
{
    private const string SoundFolder = "Sounds/";

    private static readonly string[] PointerEvents =
        ["Down", "Up", "UpAsButton", "Drag", "Enter", "Over", "Exit", "NavigateLeft", "NavigateRight", "NavigateUp", "NavigateDown"];

    private static readonly string[] MenuKeys = ["Submit", "Cancel", "Horizontal:Left", "Horizontal:Right", "Vertical:Up", "Vertical:Down"];

    [ModuleInitializer]
    internal static void Register()
    {
        WrittenNames.Rule(Sound, "*.clipPath", "*.audioClipPath", "*.soundName", "Ticklish.sound");
        WrittenNames.Rule(SoundAsset, "BackgroundMusicPlayer.clipPath", "*.EnterClipPaths", "*.ExitClipPaths");
        WrittenNames.Rule(SoundInFolder, "JD4_WJ_PlaySoundByName.clipName", "ShopGetRandSound.clipName");
        WrittenNames.Rule(SoundInFolder, "LoadLevelButton.soundName", "Omnix_GetSoundFromBandle.soundName");
        WrittenNames.Rule(PlayingSound, "WJ_MuteSound.SoundName", "ZJ_MuteSoundByName.SoundName");
        WrittenNames.Rule(PlayingSound, "JW_IsAudioPlaying.SoundName", "ZJ_SoundIsPlaying.SoundName");
        WrittenNames.Rule(PartOfPlayingSound, "QY_Mute_Sound.nameSound");
        WrittenNames.Rule(ClipOrSound, "*.clipName");
        WrittenNames.Rule(Clip, "*.animationName", "*.animName", "*.animEnter", "*.animExit");
        WrittenNames.Rule(Clip, "Perform.movement");
        WrittenNames.Rule(Line, "Speaker.line", "ShowStart.line");
        WrittenNames.Rule(LineOrObject, "Say.lines", "Ask.lines");
        WrittenNames.Rule(CharacterId, "Cast.ids", "CastGroup.id", WrittenNames.TextLists);
        WrittenNames.Rule(Category, "GameEntry.Category");
        WrittenNames.Rule(MenuKey, "InputMTMenu.ButtonName", "InputMTButton.ButtonName");
        WrittenNames.Rule(Scenarios.ScriptCheck.Fault, "ScenarioPlayer.source_code");
        WrittenNames.Rule(PointerEvent, WrittenNames.GraphEvents);
        AuthoredCheck.TouchEvent = "MouseMT/Down";
    }

    /// <summary>Most fields hold the path of a sound below the folder "Sounds".</summary>
    private static string? Sound(string path) =>
        WrittenNames.IsSound(SoundFolder + path) ? null : UnmadeSounds.Fault(path) ?? $"there is no sound \"{SoundFolder}{path}\"";

    /// <summary>Checks a path that includes the folder "Sounds".</summary>
    private static string? SoundAsset(string path) => path.StartsWith(SoundFolder, StringComparison.Ordinal)
        ? Sound(path[SoundFolder.Length..])
        : $"there is no sound \"{path}\": the path begins with \"{SoundFolder}\"";

    /// <summary>Some classes put a folder before the name, which is not known here.</summary>
    private static string? SoundInFolder(string name) => WrittenNames.IsSound(name) ? null : $"there is no sound \"{name}\"";

    /// <summary>While a sound plays, actions find it by its name alone, although its folders were named to start it.</summary>
    private static string? PlayingSound(string name) => PartOfPlayingSound(name) ?? SoundInFolder(name);

    private static string? PartOfPlayingSound(string text) =>
        WrittenNames.IsPartOfSound(text) ? null : $"no sound's name contains \"{text}\"; folders are no part of the name";

    private static string? Clip(string name) => WrittenNames.IsAnimation(name) ? null : $"there is no clip \"{name}\"";
    private static string? ClipOrSound(string name) => WrittenNames.IsAnimation(name) ? null : Sound(name);

    private static string? CharacterId(string name) => Characters.Template(name) ? null : $"there is no character \"{name}\"";

    private static string? Category(string name)
    {
        var categories = GamesOrder.Instance.category;
        return categories.Contains(name) ? null : $"there is no category \"{name}\", only {string.Join(", ", categories)}";
    }

    private static string? MenuKey(string name) =>
        MenuKeys.Contains(name) ? null : $"menus know no key \"{name}\", only {string.Join(", ", MenuKeys)}";

    private static string? Line(string name)
    {
        foreach (var language in GameLanguage.Voiced)
        {
            var line = $"{language}/{name}";
            if (!WrittenNames.IsSound(SoundFolder + line)) return UnmadeSounds.Fault(line) ?? $"there is no voice line \"{line}\"";
        }
        return null;
    }

    /// <summary>
    /// Only a path such as "folder/line" can be checked here. A path that begins with a slash or a dot leads to an object, and the line has
    /// the name of that object. A single word cannot be checked either, because only the action knows in which folder the line lies.
    /// </summary>
    private static string? LineOrObject(string name)
    {
        var isObject = name.StartsWith('/') || name.StartsWith('.');
        return isObject || !name.Contains('/') ? null : Line(name);
    }

    /// <summary>
    /// Finds events that look like those of the pointer but are never sent, such as "Mouse/Down" instead of "MouseMT/Down".
    /// </summary>
    private static string? PointerEvent(string name)
    {
        if (name.Split('/') is not [var family, var action]) return null;
        var isMeantForPointer = family.StartsWith("Mouse", StringComparison.OrdinalIgnoreCase);
        if (!isMeantForPointer) return null;
        var exists = family == "MouseMT" && PointerEvents.Contains(action);
        if (exists) return null;
        return $"the pointer never sends \"{name}\"; it sends MouseMT/ with {string.Join(", ", PointerEvents)}";
    }
}
