using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Says a comparison such as "five, more than, three". The action finishes when the last word begins. All words are spoken, even when the
/// state is left, unless the action begins another comparison. In Korean, nothing is said.
/// </summary>
[AlsoNamed("SayComparison")]
public sealed class XJ_LIFT_BuildCompareString : MachineAction
{
    private const float LongestWord = 5;
    private static readonly string[] TurkishSuffixes = ["den", "den", "ten", "ten", "ten", "dan", "den", "den", "dan", "dan"];

    public Var<int> FirstNum = 0, SecondNum = 0;

    /// <summary>Without a value, the comparison is spoken in the language of the voice.</summary>
    public Var<string> GameLang = new();

    /// <summary>These two have no effect.</summary>
    public Var<float> volume = 1f, speed = 1f;
    public Var<string> FirstSound = "", SecondSound = "", ThirdSound = "";
    public EventTarget EventTarget = new();

    /// <summary>In spite of its name, this event never reports the end of a spoken comparison.</summary>
    public string? SoundFinishEvent;
    public Var<bool> SendAtStart = false;

    /// <summary>True when the previous comparison was spoken.</summary>
    private bool lastSound;

    public override void Enter()
    {
        var lang = GameLang.Or($"{GameLanguage.Spoken}");
        var first = FirstNum.Value;
        var second = SecondNum.Value;
        var relation = Relation(first, second);
        FirstSound.Value = $"{lang}/{first}";
        if (lang != "tr")
        {
            SecondSound.Value = $"{lang}/{relation}";
            ThirdSound.Value = $"{lang}/{second}";
        }
        else if (first == second)
        {
            SecondSound.Value = $"tr/_COMPARATIVE/{relation}";
            ThirdSound.Value = $"tr/{second}";
        }
        else
        {
            // Turkish says the second number with a suffix, and the relation last. There are suffixes for the numbers from 1 to 10. The
            // game compares no other numbers.
            if (second is >= 1 and <= 10) SecondSound.Value = $"tr/_COMPARATIVE/{second}{TurkishSuffixes[second - 1]}";
            ThirdSound.Value = $"tr/_COMPARATIVE/{relation}";
        }
        string[] words = [FirstSound.Value, SecondSound.Value, ThirdSound.Value];
        StartRoutineFor(Owner, lang == "ko" ? WaitInKorean() : SoundPlayer(words));
    }

    private static string Relation(int first, int second)
    {
        if (first > second) return "more than";
        return first < second ? "less than" : "equal to";
    }

    private IEnumerator SoundPlayer(string[] words)
    {
        if (SendAtStart.Value) Send(EventTarget, SoundFinishEvent);
        AudioClip? wordBefore = null;
        foreach (var word in words)
        {
            var waited = 0f;
            while (waited < LongestWord && CheckForPlayingSound(wordBefore))
            {
                yield return null;
                waited += Time.Delta;
            }
            wordBefore = DoPlaySound(word);
            lastSound = true;
            // Each word takes at least one frame, even if it has no sound, for old scenes.
            yield return null;
        }
        Finish();
    }

    /// <summary>Speaks a word. If the word has no sound, the action finishes early, but SoundPlayer still speaks the other words.</summary>
    private AudioClip? DoPlaySound(string word)
    {
        var clip = JW_SoundLoader.GetAudioclip(word);
        if (clip) Audio.PlaySound(clip, group_name: Audio.GroupName_Voice);
        else Finish();
        return clip;
    }

    private static bool CheckForPlayingSound(AudioClip? clip) => clip && PlayingSounds.Named(clip.Name).Any();

    private IEnumerator WaitInKorean()
    {
        var spokeBefore = lastSound;
        lastSound = false;
        // The previous comparison was spoken in another language, and its last word may still be playing.
        if (spokeBefore) yield return Wait.Seconds(2);
        // In Korean, the event is only sent if SendAtStart is off, for old scenes.
        if (!SendAtStart.Value) Send(EventTarget, SoundFinishEvent);
        Finish();
    }
}
