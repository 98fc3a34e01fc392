using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Turns a path below "Sounds/" into a clip and the name of the mixer group for the clip. A spoken line that the current language lacks is
/// taken from <see cref="GameLanguage.Spoken"/>.
/// </summary>
public static class JW_SoundLoader
{
    public enum MixerGroup { voice_main, sfx, voice_back, music }

    static JW_SoundLoader() => Statics.Begin(InitBcList);

    /// <summary>The clips that are music although they are not in the folder "Music".</summary>
    public static List<string> BackgroundSoundList { get; set; } = [];

    public static AudioClip? GetAudioclip(string? clipName) => GetAudioclip(clipName, out _);

    public static AudioClip? GetAudioclip(string? clipName, out string group)
    {
        group = nameof(MixerGroup.sfx);
        if (string.IsNullOrEmpty(clipName)) return null;
        group = GroupOf(clipName).ToString();
        if (LoadAusioClip(clipName) is { } clip) return clip;
        return IsLangSound(clipName) ? LoadAusioClip(ConvertToSupportLang(clipName)) : null;
    }

    /// <summary>
    /// Finds the clip of a name. When the language has no clip at the path, it may have one with "HE" before the name. Such a clip is
    /// better than the name in another language.
    /// </summary>
    public static AudioClip? GetNameClip(string path, out string group)
    {
        var clip = GetAudioclip(path, out group);
        var slash = path.IndexOf('/');
        if (slash < 0 || LoadAusioClip(path)) return clip;
        return GetAudioclip(path.Insert(slash + 1, "HE")) ?? clip;
    }

    private static MixerGroup GroupOf(string name)
    {
        if (IsPersSound(name)) return MixerGroup.voice_back;
        if (BackgroundSoundList.Contains(name) || name.StartsWith("Music/", StringComparison.Ordinal)) return MixerGroup.music;
        return IsLangSound(name) ? MixerGroup.voice_main : MixerGroup.sfx;
    }

    private static bool IsLangSound(string name)
    {
        var folder = name.Split('/')[0];
        return folder.Equals(GameLanguage.Name, StringComparison.OrdinalIgnoreCase)
            || folder.Equals(GameLanguage.Spoken.ToString(), StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Tells whether a character makes the sound. The voices of characters stay in the background, even in spoken lines.</summary>
    private static bool IsPersSound(string name) =>
        name.Contains("head_", StringComparison.OrdinalIgnoreCase) || name.Contains("pers_", StringComparison.OrdinalIgnoreCase);

    // LoadAssetFromBundle joins the tag and the asset's name to one path. The name is already a whole path, so it is given as the tag.
    private static AudioClip? LoadAusioClip(string name) =>
        DownloadAudioAssetBundle.LoadAssetFromBundle(tag: name, assetName: "")
        ?? WJExtensions.GetSoundFromAssetBundle(name)
        ?? WJExtensions.GetSound(name, ShippedBundles.Get("sounds"));

    /// <summary>Returns the path of the same line in the spoken language. The path of a line for parents is returned as it is.</summary>
    private static string ConvertToSupportLang(string name)
    {
        var slash = name.IndexOf('/');
        if (slash <= 0 || name.Contains("PARENTS/", StringComparison.Ordinal)) return name;
        return $"{GameLanguage.Spoken}{name[slash..]}";
    }

    private static void InitBcList() => BackgroundSoundList =
    [
        // The name "2_Trick_or_Treat`" really ends with a backtick.
        "1_Halloween Songs", "2_Trick_or_Treat`", "3_clap your hands", "Brimora-menu", "AramZamZam", "BACKGROUND", "BackgroundSound",
        "BackGroundWinterCannon", "Country", "DANCE_1", "DANCE_2", "DANCE_3", "DANCE_4", "DANCE_5", "Five Little Pumpkins",
        "HalloweenFon", "Happy Mothers Day Song for Mom", "Jodl", "Jodl_1", "Kotel", "Letka_Enka", "Lollipop", "Lollipop_1", "LOVERS",
        "Music", "OK Happy Mothers Day Song for Mom", "PipeGameFon", "SokoBachiVira", "SONGS", "TEASERS",
    ];
}
