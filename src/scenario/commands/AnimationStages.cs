using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "anim CLIP [OPTIONS]" plays a clip and the sound with the same name, and waits until the clip ends.
/// The options are L for the number of passes, P for the pause after each pass, S for the speed, T for the seconds of a pass, From for the
/// time inside the clip at which a pass begins, and V for the volume.
/// With T1=5, the clip plays so fast or so slowly that its last pass ends in 5 seconds. With T0=60 and T1=5, the last pass ends when the
/// clock of the scripts shows 65 seconds. In both cases the clip begins at once. T0_scale and T1_scale multiply T0 and T1.
/// The command "anim0" also moves the parent to where the clip has left the object, so that the next pass continues from there. The letters
/// p, r and s behind "anim0" limit this to the position, the rotation or the scale.
/// </summary>
public sealed class Stage_Anim : Stage
{
    private const float Fastest = 1000;

    private static readonly (string word, WrapMode mode)[] WrapWords =
    [
        ("loop", WrapMode.Loop), ("pingpong", WrapMode.PingPong), ("clamp", WrapMode.Once), ("once", WrapMode.Once),
        ("clampforever", WrapMode.ClampForever), ("default", WrapMode.Default),
    ];

    private readonly List<AnimBasic> anims = [];
    private string[] args = [];

    /// <summary>Holds p for the position, r for the rotation and s for the scale.</summary>
    private string movedIntoParent = "";
    private int loops;
    private float endTime = -1;

    /// <summary>The time at which the longest clip has played through.</summary>
    private double playedThroughAt;

    /// <summary>This is null while a pass is playing.</summary>
    private double? nextPassAt;

    private string ClipName => ArgAt(args, 0, "");

    public override void Init(string cmd, string[] args)
    {
        this.args = args;
        movedIntoParent = cmd.StartsWith("anim0", StringComparison.Ordinal) ? cmd["anim0".Length..].Or("prs") : "";
        loops = Math.Max(FindIntArg(args, "L", 1), 0);
        endTime = TimedEnd();
        // Without a wrap word, wrapWord is null and wrap is WrapMode.Default.
        var (wrapWord, wrap) = Array.Find(WrapWords, known => Has(known.word));
        // The line "anim CLIP stop" stops the clip. The line "anim CLIP stop loop" only changes the clip's wrap mode. Neither line starts
        // the clip.
        var starts = !Has("stop");
        var stops = !starts && wrapWord == null;
        foreach (var target in Gathered<SceneObject>()) Take(target, wrap, stops);
        // An earlier clip may have left the object away from its parent.
        MoveOffsetsIntoParents();
        if (!starts)
        {
            is_finished = true;
            return;
        }
        PlayWithSpeed();
        // The script does not wait with "async", and never for a clip without an end.
        is_finished = Has("async") || wrap is WrapMode.Loop or WrapMode.PingPong or WrapMode.ClampForever;
    }

    public override void Update()
    {
        if (is_finished) return;
        if (nextPassAt == null && !anims.Exists(IsInPass))
            nextPassAt = Time.Now + FindFloatArg(args, "P", 0);
        var isDue = Time.Now >= nextPassAt;
        if (!isDue) return;
        MoveOffsetsIntoParents();
        loops--;
        is_finished = loops <= 0;
        if (!is_finished) PlayWithSpeed();
    }

    /// <summary>
    /// A clip that repeats by itself, such as a dance, never stops, and a clip with the speed 0 never reaches its end. Their pass is over
    /// when a clip that plays once would have ended. The same holds when a dance has taken the place of the clip.
    /// </summary>
    private bool IsInPass(AnimBasic anim)
    {
        if (!anim.isActive || !anim.isPlaying) return false;
        var endsByItself = !anim.isEndless && anim.speed != 0;
        return endsByItself || Time.Now < playedThroughAt;
    }

    private bool Has(string flag) => ArgsContain(args, flag, start: 1);

    /// <summary>Gives the end time on the clock of the scripts: the start T0 plus the length T1. Without T1, the result is −1.</summary>
    private float TimedEnd()
    {
        if (FindArg(args, "T1", "") == "") return -1;
        // With a length that is not a number, the time is over at once.
        if (Scaled("T1") is not { } length) return ScenarioPlayer.SyncTime;
        var start = Scaled("T0") ?? ScenarioPlayer.SyncTime;
        return start + length;

        float? Scaled(string option)
        {
            if (!ScriptNumbers.ParseFloat(FindArg(args, option, ""), out var time)) return null;
            return time * FindFloatArg(args, option + "_scale", 1);
        }
    }

    private void Take(SceneObject target, WrapMode wrap, bool stops)
    {
        if (AnimBasic.Create(target, ClipName) is not { } anim) return;
        // With "silent", a hidden object stays hidden.
        if (Has("silent")) anim.enabled = true;
        else ObjectUtils.EnableAllComponents(target, state: true);
        if (stops) anim.Stop();
        else
        {
            anim.wrapMode = wrap;
            anims.Add(anim);
        }
    }

    /// <summary>Reads the options again for each pass, since they may be random ranges.</summary>
    private void PlayWithSpeed()
    {
        var speed = Math.Clamp(Speed(out var inPassesPerSecond), -Fastest, Fastest);
        var startInClip = StartTime(args);
        var longest = 0f;
        foreach (var anim in anims.Where(anim => anim.gameObject))
        {
            anim.Play(speed, inPassesPerSecond);
            if (startInClip != null) anim.time = startInClip.Value;
            // A clip with the speed 0 stands still, so it has no duration.
            if (speed == 0) continue;
            var normalDuration = inPassesPerSecond ? 1 : anim.length;
            longest = MathF.Max(longest, normalDuration / MathF.Abs(speed));
        }
        nextPassAt = null;
        playedThroughAt = Time.Now + longest;
        var aligned = FindIntArg(args, "align_sound", 1) != 0;
        // An aligned sound would have to stand still too.
        if (aligned && speed == 0) return;
        // A negative length makes the sound play backwards, like the clips.
        var length = speed < 0 ? -longest : longest;
        // An aligned sound lasts as long as the longest clip. Any other sound plays at its normal speed.
        var lengthOrSpeed = aligned ? length : 1;
        var volume = FindFloatArg(args, "V", 1);
        Audio.PlaySound(ClipName, volume, lengthOrSpeed, speed_is_time: aligned, group_name: FindArg(args, "group", ""));
    }

    /// <summary>Gives the number of passes in a second, or a factor for the clip's normal speed.</summary>
    private float Speed(out bool inPassesPerSecond)
    {
        var hasEndTime = endTime >= 0;
        var hasLength = FindArg(args, "T", "") != "";
        inPassesPerSecond = hasEndTime || hasLength;
        // The remaining passes share the time until the end.
        if (hasEndTime) return Math.Max(loops, 1) / MathF.Max(endTime - ScenarioPlayer.SyncTime, float.Epsilon);
        if (hasLength) return 1 / FindFloatArg(args, "T", 1);
        return FindFloatArg(args, "S", 1) * ScenarioUtils.AnimSpeed;
    }

    /// <summary>The command "anim" leaves the parents alone.</summary>
    private void MoveOffsetsIntoParents()
    {
        if (movedIntoParent == "") return;
        foreach (var anim in anims)
        {
            if (!anim.gameObject || anim.transform is not { Parent: { } parent } own) continue;
            // An animator would show the last pose again, and the object would jump ahead of its parent.
            if (anim is AnimNew held) held.LetGo();
            if (movedIntoParent.Contains('p'))
            {
                parent.Position = own.Position;
                own.LocalPosition = Vector3.Zero;
            }
            if (movedIntoParent.Contains('r'))
            {
                parent.Rotation = own.Rotation;
                own.LocalRotation = Quaternion.Identity;
            }
            if (movedIntoParent.Contains('s'))
            {
                // Old scripts expect that the parent's own scale is replaced, not multiplied. So the object keeps its size only if that
                // scale was 1.
                parent.LocalScale = own.LocalScale;
                own.LocalScale = Vector3.One;
            }
        }
    }
}

/// <summary>The line "animdev CLIP …" works like "anim". On a nearly square screen it plays the clip's variant for such screens.</summary>
public sealed class Stage_AnimDev : Stage
{
    private const string SquareVariant = "_ipad";

    private readonly Stage_Anim anim = new();

    /// <summary>
    /// Screens of 3:4 and 4:3 are nearly square, and screens of 2:3 and 3:2 are not. The result is not stored, since a window can be
    /// resized.
    /// </summary>
    private static bool IsNearlySquare => (float)Screen.Width / Screen.Height is > 0.74f and < 1.48f;

    public override void Init(string cmd, string[] args)
    {
        anim.Setup(parent_stage, source);
        if (IsNearlySquare && args.Length > 0) args = [args[0] + SquareVariant, .. args[1..]];
        anim.Init("anim", args);
    }

    public override void Update()
    {
        anim.Update();
        is_finished = anim.is_finished;
    }
}

/// <summary>
/// The line "animspeed FACTOR" sets the speed of later animations and sounds, until a scene or a script starts. Without a factor, the speed
/// is 0 and later animations stand still.
/// </summary>
public sealed class Stage_Animspeed : InstantStage
{
    protected override void Run(string cmd, string[] args) => ScenarioUtils.AnimSpeed = FloatArgAt(args, 0, 0);

    internal static void Reset() => ScenarioUtils.AnimSpeed = 1;
}
