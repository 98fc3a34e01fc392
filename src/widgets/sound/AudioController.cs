using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The sound manager. Every clip becomes a <see cref="Sound"/> in a named <see cref="Group"/>, which live as long as the game.
/// When the scene's listener goes, so do all sounds that are not marked to stay. Play through <see cref="Audio"/>.
/// </summary>
[SceneSingleton(OnlyActive: false, AutoCreate: true, DontDestroyOnLoad: true)]
public sealed partial class AudioController : SceneSingleton<AudioController>
{
    private static readonly Dictionary<string, Group> groups = new(StringComparer.Ordinal);

    // A sound that is played during a walk may add a group, so such walks go by index.
    private static readonly List<Group> ordered = [];
    private static AudioListener? knownListener;
    private static bool listenerExisted;

    static AudioController() => Statics.OnReset(() =>
    {
        groups.Clear();
        ordered.Clear();
        knownListener = null;
        listenerExisted = false;
    });

    /// <summary>Counts those that have ended since the last frame too.</summary>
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

    /// <summary>The sounds that are marked to stay play on.</summary>
    public static void StopAll()
    {
        foreach (var group in IterGroups()) group.StopAll();
    }

    public static void FadeAll(float duration, float volume)
    {
        foreach (var group in IterGroups()) group.FadeAll(duration, volume);
    }

    /// <summary>Makes no garbage, so that it can be asked every frame.</summary>
    public static bool Plays(string clip_name)
    {
        foreach (var group in ordered)
            if (group.Plays(clip_name)) return true;
        return false;
    }

    /// <summary>Live sounds of a clip. They may be destroyed during the walk.</summary>
    public static IEnumerable<Sound> Find(AudioClip clip) => IterGroups().SelectMany(group => group.Find(clip));

    public static IEnumerable<Sound> Find(string clip_name) => IterGroups().SelectMany(group => group.Find(clip_name));

    protected override void OnWake()
    {
        base.OnWake();
        if (Instance != this) return;
        Scenes.Keep(SceneObject);
        Scenes.Unloaded += OnUnloaded;
    }

    protected override void OnDestroy() => Scenes.Unloaded -= OnUnloaded;

    protected override void OnLateUpdate()
    {
        if (Instance != this) return;
        UpdateListener();
        // Every frame, so without an iterator.
        for (var i = 0; i < ordered.Count; i++) ordered[i].Update();
    }

    // This happens at once, so that the old scene's sounds end and the first ones of the next scene live.
    private static void OnUnloaded(Scene scene) => UpdateListener();

    private static void UpdateListener()
    {
        if (knownListener && knownListener.IsActiveAndEnabled) return;
        // A listener that is merely disabled does not mean that the scene changed.
        if (!knownListener && listenerExisted) FadeUnload();
        knownListener = FindActiveListener();
        listenerExisted = knownListener;
    }

    private static AudioListener? FindActiveListener() =>
        Camera.Main?.GetComponent<AudioListener>() is { IsActiveAndEnabled: true } main
            ? main
            : SceneObjects.FirstComponent<AudioListener>(include_inactive: true);

    /// <summary>The negative volume has each sound destroyed when its fade is over.</summary>
    private static void FadeUnload()
    {
        foreach (var group in IterGroups())
            foreach (var sound in group.sounds)
                if (!sound.dontDestroy && sound.unloadFade >= 0) sound.Fade(sound.unloadFade, -1);
    }
}
