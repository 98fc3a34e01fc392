using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

public enum GoodOrBad { good, bad, mute }

/// <summary>Speaks a line of praise, or a friendly no, drawn at random.</summary>
public abstract class PraiseAction : SoundAction
{
    protected static readonly string[] AllLines = [.. Narrator.PraiseLines, .. Narrator.TryAgainLines];

    public string? finishEvent;
    public Var<float> volume = 1f, speed = 1f;

    /// <summary>The result is null in the mode that is silent.</summary>
    protected static AudioClip? Draw(GoodOrBad mode, string language, string[] tryAgainLines, out string? group)
    {
        group = null;
        if (mode == GoodOrBad.mute) return null;
        var lines = mode == GoodOrBad.good ? Narrator.PraiseLines : tryAgainLines;
        return JW_SoundLoader.GetAudioclip($"{language}/{Rng.Pick(lines)}", out group);
    }
}

/// <summary>Speaks praise or a friendly no in the language of a variable, and removes earlier lines that hang below the camera.</summary>
public class JD1_WJ_GoodBadSound : PraiseAction
{
    public GoodOrBad GoodOrBadValue;
    public Var<string> Language = "";

    /// <summary>When on, no new line is spoken.</summary>
    public Var<bool> ClearGoodBadSounds = false;

    public override void Enter()
    {
        var maySpeak = MakeRoom(EarlierLines());
        if (ClearGoodBadSounds.Value) FinishAfter(0, finishEvent);
        else if (maySpeak && Draw(GoodOrBadValue, Language.Value, Narrator.TryAgainLines, out var group) is { } clip) Speak(clip, group);
        else Finish();
    }

    /// <summary>The result is false when no new line may be spoken.</summary>
    protected virtual bool MakeRoom(SceneObject[] earlierLines)
    {
        foreach (var line in earlierLines) EngineObject.Destroy(line);
        return true;
    }

    private void Speak(AudioClip clip, string? group)
    {
        Audio.PlaySound(clip, volume.Value, speed.Value, group_name: group);
        ReportAfter(clip.Length, finishEvent);
    }

    private static SceneObject[] EarlierLines()
    {
        if (Camera.Main is not { } camera) return [];
        var names = AllLines.Select(line => $"Audio:{line}").ToHashSet();
        return [.. camera.Transform.Children.Select(child => child.SceneObject).Where(child => names.Contains(child.Name))];
    }
}

/// <summary>Speaks praise or a friendly no in the language of a variable, unless an earlier line still hangs below the camera.</summary>
public sealed class JD2_WJ_GoodBadSound : JD1_WJ_GoodBadSound
{
    protected override bool MakeRoom(SceneObject[] earlierLines) => earlierLines.Length == 0;
}

/// <summary>Speaks praise or a friendly no in the app's language without waiting for its end; the mode mute stops such lines.</summary>
public sealed class JD3_WJ_GoodBadSound : PraiseAction
{
    /// <summary>The last two lines are listed twice, so they are drawn twice as often as the others.</summary>
    private static readonly string[] TryAgainLines = [.. Narrator.TryAgainLines, "W_077", "W_088"];

    public GoodOrBad mode;

    public override void Enter()
    {
        var earlierLines = PlayingSounds.All.Where(source => AllLines.Contains(source.Clip!.Name));
        if (mode == GoodOrBad.mute) PlayingSounds.Stop(earlierLines);
        var line = Draw(mode, GameLanguage.Name, TryAgainLines, out _);
        if (Audio.PlaySound(line, volume.Value, speed.Value) == null) Finish();
        else FinishAfter(0, finishEvent);
    }
}
