using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Says the letter that an object shows, or the letter in a variable. While one action waits for the end of its letter, all other actions
/// of this kind stay silent.
/// </summary>
public sealed class ZJ_PlayLetter : MachineAction
{
    /// <summary>Named like the folders of the clips.</summary>
    public enum TypeSound { _LETTERS, _LETTERS_IS_FOR, _LETTERS_LOVE, Show_letter }

    /// <summary>The action that waits for the end of its letter. Null when no action waits.</summary>
    private static ZJ_PlayLetter? speaker;

    public OwnerVar letterGo = new();
    public Var<bool> inChildren = false;
    public Var<string> letter = "";
    public Var<float> volume = 1f;
    public Var<float> speed = 1f;
    public Var<bool> loop = false;
    public Var<bool> waitForEnd = false;
    public TypeSound type;

    /// <summary>The letters of the current language. Each visit fetches them anew.</summary>
    public LetterContainer letterContainer = new();

    private AudioSource? source;
    private Routine? twoClips;

    static ZJ_PlayLetter() => Statics.OnReset(() => speaker = null);

    public static bool isPlaying => speaker is { IsSpeaking: true };

    private bool IsHeard => source && source.Playing;
    private bool IsSpeaking => IsHeard || twoClips is { Done: false };

    /// <summary>The language of the letter table, so that a child hears the letter that it sees.</summary>
    private static string Language => QX_LoadFoodByLang.gameLang;

    public static void SetIsPlayingFalse(Scene scene, LoadMode mode) => speaker = null;

    public override void Enter()
    {
        letterContainer = QX_LoadFoodByLang.foodCollection;

        // Removing the handler first keeps it from being added twice.
        Scenes.Loaded -= SetIsPlayingFalse;
        Scenes.Loaded += SetIsPlayingFalse;
        if (isPlaying)
        {
            EngineConsole.Log("ZJ_PlayLetter: Some ZJ_PlayLetter is stil  playing");
            Finish();
            return;
        }

        // A line can consist of two clips. If an earlier visit did not wait for the end of its line, its second clip is given up, and its
        // first clip no longer counts as playing.
        twoClips?.Stop();
        source = null;
        if (letterContainer.Find(ShownLetter()) is { } row) DoPlaySound(row.LetterTranslit);
        speaker = waitForEnd.Value ? this : null;
        if (!waitForEnd.Value || !IsSpeaking) Finish();
    }

    public override void Update()
    {
        if (!IsSpeaking) Finish();
    }

    public void DoPlaySound(string translit)
    {
        if (Play($"{type}/{translit.ToUpperInvariant()}")) return;

        // If no clip holds the whole line, the line is put together from two clips.
        if (type == TypeSound.Show_letter) twoClips = StartRoutine(IPlayShowLetter(translit));
        else Log.Warning("Missing Audio Clip!");
    }

    /// <summary>Says the phrase without a letter, for example the clip "Show_letter" and not "Show_letter/A".</summary>
    public void PlayTypeSound() => Play($"{type}");

    public void PlayLetterSound(string translit) => Play($"{TypeSound._LETTERS}/{translit.ToUpperInvariant()}");

    /// <summary>Says the phrase and then the letter. In Turkish the letter comes first.</summary>
    public IEnumerator IPlayShowLetter(string translit)
    {
        Action[] clips = [PlayTypeSound, () => PlayLetterSound(translit)];
        if (Language == "tr") Array.Reverse(clips);
        clips[0]();

        // A clip that is repeated for ever would keep the second clip from being heard.
        if (source) source.Loop = false;
        while (IsHeard) yield return null;
        clips[1]();
    }

    private string ShownLetter()
    {
        var shown = letterGo.Value;
        var text = inChildren.Value ? shown?.GetComponentInChildren<RichTextBase>(true) : shown?.GetComponent<RichTextBase>();
        if (text)
        {
            letter.Value = text.Text;
            return text.Text;
        }
        if (letter.Value == "") Log.Error($"{letterGo} has no text component, and the letter field is empty");
        return letter.Value;
    }

    private bool Play(string line)
    {
        var clip = JW_SoundLoader.GetAudioclip($"{Language}/{line}");
        source = Audio.PlaySound(clip, volume.Value, speed.Value, loop: loop.Value, group_name: Audio.GroupName_Voice)?.source;
        // The voice comes from the camera.
        if (source && SceneCamera.GetMainCamera() is { } camera) source.Transform.Position = camera.Transform.Position;
        return clip;
    }
}
