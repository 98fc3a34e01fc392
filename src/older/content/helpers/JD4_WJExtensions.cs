using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary><see cref="WJExtensions"/> under the names of the newest games.</summary>
public static class JD4_WJExtensions
{
    public static void JD4_SetGlobalScale(this SceneObject? target, float x, float y, float z) => target.SetGlobalScale(x, y, z);
    public static void JD4_SetGlobalScale(this SceneObject? target, Vector3 scale) => target.SetGlobalScale(scale);
    public static bool JD4_IsAnimationPlay(this SceneObject? target, string? clipName = "") => target.IsAnimationPlay(clipName);

    public static bool JD4_IsAnimationPlaying(this SceneObject? target, string? clipName = "", bool isRecursive = false) =>
        target.IsAnimationPlaying(clipName, isRecursive);

    public static void JD4_SetAlpha(this SceneObject? target, float alpha) => target.SetAlpha(alpha);
    public static void JD4_RecursiveSetAlpha(this SceneObject? target, float alpha) => target.RecursiveSetAlpha(alpha);
    public static void JD4_ResetAnimation(this SceneObject? target) => target.ResetAnimation();
    public static void JD4_RecursiveResetAnimation(this SceneObject? target) => target.RecursiveResetAnimation();
    public static void JD4_SendEventToSceneObject(this SceneObject? target, string? name) => target.SendEventToSceneObject(name);

    public static void JD4_RecursiveSendEventToSceneObject(this SceneObject? target, string? name) =>
        target.RecursiveSendEventToSceneObject(name);

    public static SceneObject? JD4_GetChildByName(this SceneObject? target, string? name) => target.GetChildByName(name);
    public static AudioClip? JD4_GetSoundFromAssetBundle(string clipName) => WJExtensions.GetSoundFromAssetBundle(clipName);
    public static bool JD4_Contains<T>(this T[] array, T value) => WJExtensions.Contains(array, value);

    /// <summary>
    /// Finds a clip in the resources, in the voice bundle, or in the bundle that the tag names. Without a tag, only the resources are
    /// searched.
    /// </summary>
    public static AudioClip? JD4_GetAudioclip(string tag, string? soundName)
    {
        if (string.IsNullOrEmpty(soundName)) return null;
        if (Assets.Load<AudioClip>($"Sounds/{tag}{soundName}") is { } resource) return resource;
        var language = tag.Split('/')[0];
        if (language == "") return null;
        // Other code may look for the opened bundle by its name, so it is opened even if the voice bundle has the clip.
        var tagBundle = LoadedOrOpened(language, tag);
        return JD4_GetSoundFromAssetBundle(soundName) ?? tagBundle.FirstClip(IsWanted);

        bool IsWanted(string path) =>
            path.Contains(tag, StringComparison.OrdinalIgnoreCase)
            && Path.GetFileNameWithoutExtension(path).Equals(soundName, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>
    /// For the tag "en/_LETTERS/", this is the bundle "en" or, if "en" is not loaded, the smaller bundle "en/_LETTERS".
    /// </summary>
    private static Bundle? LoadedOrOpened(string language, string tag) =>
        ShippedBundles.Loaded(language) ?? ShippedBundles.Get(tag.TrimEnd('/'));
}
