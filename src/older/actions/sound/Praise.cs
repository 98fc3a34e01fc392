using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

public enum GoodOrBad { good, bad, mute }

/// <summary>Speaks a random line: praise or a friendly no.</summary>
public abstract class PraiseAction : SoundAction
{
    protected static readonly string[] AllLines = [.. Narrator.PraiseLines, .. Narrator.TryAgainLines];

    /// <summary>If a line is missing or may not be spoken, the action finishes without this event.</summary>
    public string? finishEvent;
    public Var<float> volume = 1f, speed = 1f;

    /// <summary>Returns a random line of the mode, and null in the mode <see cref="GoodOrBad.mute"/>.</summary>
    protected static AudioClip? Draw(GoodOrBad mode, string language, string[] tryAgainLines, out string? group)
    {
        group = null;
        if (mode == GoodOrBad.mute) return null;
        var lines = mode == GoodOrBad.good ? Narrator.PraiseLines : tryAgainLines;
        return JW_SoundLoader.GetAudioclip($"{language}/{Rng.Pick(lines)}", out group);
    }
}

/// <summary>
/// Speaks praise or a friendly no in the language of a variable. Before that, the sound objects of earlier lines are destroyed. These
/// objects are children of the camera.
/// </summary>
public class JD1_WJ_GoodBadSound : PraiseAction
{
    public GoodOrBad GoodOrBadValue;

    /// <summary>Without a value, the line is spoken in the app's language.</summary>
    public Var<string> Language = new();

    /// <summary>When true, no new line is spoken, but the event is still sent.</summary>
    public Var<bool> ClearGoodBadSounds = false;

    /// <summary>When false, no new line is spoken while the sound object of an earlier line exists.</summary>
    protected virtual bool EndsEarlierLines => true;

    public override void Enter()
    {
        var language = Language.Or(GameLanguage.Name);
        var earlierLines = EarlierLines();
        var maySpeak = EndsEarlierLines || earlierLines.Length == 0;
        if (EndsEarlierLines) Array.ForEach(earlierLines, line => EngineObject.Destroy(line));
        if (ClearGoodBadSounds.Value) FinishAfter(seconds: 0, finishEvent);
        else if (maySpeak && Draw(GoodOrBadValue, language, Narrator.TryAgainLines, out var group) is { } clip) Speak(clip, group);
        else Finish();
    }

    private void Speak(AudioClip clip, string? group)
    {
        Audio.PlaySound(clip, volume.Value, speed.Value, group_name: group);

        // The event comes after the clip's usual length, whatever the speed is.
        ReportAfter(clip.Length, finishEvent);
    }

    private static SceneObject[] EarlierLines()
    {
        if (Camera.Main is not { } camera) return [];
        var names = AllLines.Select(line => $"Audio:{line}").ToHashSet();
        return [.. camera.Transform.Children.Select(child => child.SceneObject).Where(child => names.Contains(child.Name))];
    }
}

/// <summary>
/// Speaks praise or a friendly no in the language of a variable, unless the sound object of an earlier line still exists.
/// </summary>
public sealed class JD2_WJ_GoodBadSound : JD1_WJ_GoodBadSound
{
    protected override bool EndsEarlierLines => false;
}

/// <summary>
/// Speaks praise or a friendly no in the app's language, and does not wait for the end of the line. The mode <see cref="GoodOrBad.mute"/>
/// stops all such lines.
/// </summary>
public sealed class JD3_WJ_GoodBadSound : PraiseAction
{
    /// <summary>W_077 and W_088 are in the list twice, so they are spoken twice as often as the other lines.</summary>
    private static readonly string[] TryAgainLines = [.. Narrator.TryAgainLines, "W_077", "W_088"];

    public GoodOrBad mode;

    public override void Enter()
    {
        if (mode == GoodOrBad.mute)
        {
            PlayingSounds.Stop(PlayingSounds.All.Where(source => AllLines.Contains(source.Clip!.Name)));
            Finish();
            return;
        }
        var line = Draw(mode, GameLanguage.Name, TryAgainLines, out var group);
        if (Audio.PlaySound(line, volume.Value, speed.Value, group_name: group) == null) Finish();
        else FinishAfter(seconds: 0, finishEvent);
    }
}
