using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The sound manager. Every playing clip is a <see cref="Sound"/> in a named <see cref="Group"/>. The groups live as long as the game, but
/// the sounds end when their scene is unloaded, unless they are marked to stay. Most code plays sounds through <see cref="Audio"/>.
/// </summary>
[SceneSingleton(OnlyActive: false, AutoCreate: true, DontDestroyOnLoad: true)]
public sealed partial class AudioController : SceneSingleton<AudioController>
{
    private static readonly Dictionary<string, Group> groups = new(StringComparer.Ordinal);

    // Loops in which a sound can start go through this list by index, because a new sound may add a group to the list.
    private static readonly List<Group> ordered = [];
    private static AudioListener? knownListener;

    static AudioController() => Statics.OnReset(() =>
    {
        groups.Clear();
        ordered.Clear();
        knownListener = null;
    });

    /// <summary>Sounds that have ended since the last frame are still counted.</summary>
    public static int SoundsCount => ordered.Sum(group => group.SoundsCount);

    public static AudioListener? listener
    {
        get
        {
            UpdateListener();
            return knownListener;
        }
    }

    /// <summary>The group is made on first request.</summary>
    public static Group GetGroup(string name)
    {
        if (groups.TryGetValue(name, out var group)) return group;
        group = new Group(name);
        groups.Add(name, group);
        ordered.Add(group);
        return group;
    }

    public static IEnumerable<Group> IterGroups()
    {
        for (var i = 0; i < ordered.Count; i++) yield return ordered[i];
    }

    public static Sound? Play(string group_name, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
        GetGroup(group_name).Play(clip, speed, loop, dontDestroy);

    public static Sound? Play(string group_name, SceneObject? gameObj, AudioClip? clip, float speed = 1, bool loop = false,
        bool dontDestroy = false) =>
        GetGroup(group_name).Play(gameObj, clip, speed, loop, dontDestroy);

    public static Sound? Play(string group_name, AudioClip? clip, SceneObject? gameObj, float spatial, float speed = 1, bool loop = false,
        bool dontDestroy = false) =>
        GetGroup(group_name).Play(clip, gameObj, spatial, speed, loop, dontDestroy);

    /// <summary>Sounds with <see cref="Sound.dontDestroy"/> play on.</summary>
    public static void StopAll()
    {
        foreach (var group in IterGroups()) group.StopAll();
    }

    public static void FadeAll(float duration, float volume)
    {
        foreach (var group in IterGroups()) group.FadeAll(duration, volume);
    }

    /// <summary>This method creates no garbage, so it can be called in every frame.</summary>
    public static bool Plays(string clip_name)
    {
        foreach (var group in ordered)
            if (group.Plays(clip_name)) return true;
        return false;
    }

    /// <summary>Gives the sounds of a clip that have not ended yet. The caller may destroy them while it loops through them.</summary>
    public static IEnumerable<Sound> Find(AudioClip clip) => IterGroups().SelectMany(group => group.Find(clip));

    public static IEnumerable<Sound> Find(string clip_name) => IterGroups().SelectMany(group => group.Find(clip_name));

    protected override void OnWake()
    {
        base.OnWake();
        if (Instance != this) return;
        // The setting DontDestroyOnLoad only concerns a controller that was created automatically, and not one from a scene file.
        Scenes.Keep(SceneObject);
        Scenes.Unloaded += OnUnloaded;
    }

    protected override void OnDestroy() => Scenes.Unloaded -= OnUnloaded;

    protected override void OnLateUpdate()
    {
        if (Instance != this) return;
        UpdateListener();
        // This runs in every frame, and IterGroups would create garbage.
        for (var i = 0; i < ordered.Count; i++) ordered[i].Update();
    }

    // If the listener has gone with the old scene, UpdateListener fades out the sounds of that scene. This cannot wait for the next update,
    // because the new scene may already play sounds then, and they would fade too.
    private void OnUnloaded(Scene scene) => UpdateListener();

    private static void UpdateListener()
    {
        if (knownListener && knownListener.IsActiveAndEnabled) return;
        // If the listener was destroyed, its scene was unloaded, and the sounds of the scene must end. If it was only disabled, the scene
        // is still there.
        if (knownListener is { Alive: false }) FadeUnload();
        knownListener = ChooseListener();
    }

    /// <summary>Prefers the main camera's listener. FirstComponent gives an inactive listener only if there is no active one.</summary>
    private static AudioListener? ChooseListener() =>
        Camera.Main?.GetComponent<AudioListener>() is { IsActiveAndEnabled: true } main
            ? main
            : SceneObjects.FirstComponent<AudioListener>(include_inactive: true);

    /// <summary>
    /// Fades out the sounds of the unloaded scene. A sound with a negative unloadFade plays on. The volume −1 means that each sound is
    /// destroyed after its fade.
    /// </summary>
    private static void FadeUnload()
    {
        foreach (var group in IterGroups())
            foreach (var sound in group.sounds)
                if (!sound.dontDestroy && sound.unloadFade >= 0) sound.Fade(sound.unloadFade, volume: -1);
    }
}
