using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "sound PATH [OPTIONS]" plays a sound, and the line "voice NAME [OPTIONS]" plays a voice in the app's language. The script goes
/// on at once. With the option "sync=PLAYS" it waits until the sound has played so many times.
/// The option "V=VOLUME" sets the volume, and "S=SPEED" the speed. With "T=SECONDS", the speed is chosen so that one play takes this long.
/// </summary>
public sealed class Stage_Sound : Stage
{
    private AudioController.Sound? sound;
    private float syncAt, previousShare;
    private int wraps;

    public override void Init(string cmd, string[] args)
    {
        var name = ArgAt(args, 0, "");
        var isVoice = cmd == "voice";
        var group = isVoice ? Audio.GroupName_Voice : FindArg(args, "group", "");
        if (isVoice && ScenarioUtils.VoiceFadeTime >= 0)
        {
            // The volume −1 makes the sounds fade out and then stop.
            AudioController.GetGroup(group).FadeAll(ScenarioUtils.VoiceFadeTime, volume: -1);
        }
        var clip = isVoice ? Voice(name) : MainObject<AudioClip>() ?? Load(name);
        var timed = FindArg(args, "T", "") != "";
        var secondsOrSpeed = timed ? FindFloatArg(args, "T", 1) : FindFloatArg(args, "S", 1) * ScenarioUtils.AnimSpeed;
        sound = Audio.PlaySound(clip, FindFloatArg(args, "V", 1), secondsOrSpeed, speed_is_time: timed,
            ArgsContain(args, "loop", start: 1), StartTime(args), group);
        syncAt = FindFloatArg(args, "sync", -1);
        is_finished = syncAt < 0 || sound == null;
    }

    public override void Update()
    {
        if (is_finished) return;
        // A sound with the speed 0 would never end.
        if (!sound || !sound.isPlaying || sound.pitch == 0)
        {
            is_finished = true;
            return;
        }
        var share = sound.time / sound.length;
        // With a negative speed, the sound begins at the end of its clip.
        if (sound.pitch < 0) share = 1 - share;
        if (share < previousShare) wraps++;
        previousShare = share;
        var plays = wraps + share;
        // The name already has its brackets, so SetVar must not add any.
        scenario_thread.root_stage.Locals.SetVar("[SoundSyncTime]", ScriptNumbers.Write(plays * sound.length), brackets: false);
        var isAtEnd = share >= 1 && !sound.loop;
        is_finished = isAtEnd || plays > syncAt;
    }

    private static AudioClip? Load(string path) => Assets.Load<AudioClip>("Sounds/" + path);

    /// <summary>If the language does not have this voice, the English voice is used.</summary>
    private static AudioClip? Voice(string name) => Load($"{AppState.instance.currentLangStr}/{name}") ?? Load($"en/{name}");
}

/// <summary>
/// The line "soundfade CLIP SECONDS [VOLUME]" fades a sound. Without a volume, positive seconds fade it in and others fade it out.
/// </summary>
public sealed class Stage_SoundFade : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        var seconds = FloatArgAt(args, 1, 0);
        var sound = Audio.FindSound(ArgAt(args, 0, ""));
        if (args.Length > 2) sound?.Fade(seconds, FloatArgAt(args, 2, 0));
        else sound?.Fade(MathF.Abs(seconds), seconds > 0 ? 1 : 0);
    }
}

/// <summary>The line "soundstop CLIP" ends a sound. CLIP is the name of the clip without its folder.</summary>
public sealed class Stage_SoundStop : InstantStage
{
    protected override void Run(string cmd, string[] args) => Audio.AbortSound(ArgAt(args, 0, ""));
}

/// <summary>
/// The lines "soundvolume", "voicevolume", "musicvolume" and "mastervolume" set a volume from 0 to 1 until the next scene opens.
/// </summary>
public sealed class Stage_Soundvolume : InstantStage
{
    /// <summary>
    /// For each of these commands that this scene has used, the volume before its first use and the volume after its last.
    /// </summary>
    private static readonly Dictionary<string, (float before, float now)> Changes = [];

    static Stage_Soundvolume() => Statics.OnReset(Changes.Clear);

    protected override void Run(string cmd, string[] args)
    {
        var before = VolumeBefore(cmd);
        SetVolume(cmd, FloatArgAt(args, 0, 0));
        Changes[cmd] = (before, VolumeOf(cmd));
        scenario_player.UndoAtEndOfScene(Reset);
    }

    internal static void Reset()
    {
        foreach (var cmd in Changes.Keys) SetVolume(cmd, VolumeBefore(cmd));
        Changes.Clear();
    }

    /// <summary>A volume that was chosen in the settings after the command had run is kept.</summary>
    private static float VolumeBefore(string cmd)
    {
        var present = VolumeOf(cmd);
        return Changes.TryGetValue(cmd, out var change) && change.now == present ? change.before : present;
    }

    private static float VolumeOf(string cmd) => cmd switch
    {
        "soundvolume" => Audio.SoundVolume,
        "voicevolume" => Audio.VoiceVolume,
        "musicvolume" => Audio.MusicVolume,
        _ => AudioListener.Volume
    };

    private static void SetVolume(string cmd, float volume)
    {
        switch (cmd)
        {
            case "soundvolume": Audio.SoundVolume = volume; break;
            case "voicevolume": Audio.VoiceVolume = volume; break;
            case "musicvolume": Audio.MusicVolume = volume; break;
            default: AudioListener.Volume = volume; break;
        }
    }
}
