using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.DevTools;
using Kelvo.ToolKit.Widgets;
// The checker has a field with the name LetterContainer, so the class LetterContainer needs another name here.
using LetterList = Kelvo.ToolKit.Content.LetterContainer;

namespace JollyDishes;

/// <summary>
/// Lets a tester choose a language and a kind of sound, and shows a thing to tap for each sound. Letters and lines without a clip are not
/// shown.
/// </summary>
[AlsoNamed("VoiceChecker")]
public sealed class Omnix_CheckerFoodSound : Script
{
    /// <summary>
    /// FOOD_FROM_ALPHABET shows the foods, the kinds from _LETTERS to Show_letter show the letters, and the last three kinds show spoken
    /// lines.
    /// </summary>
    public enum TypeSound { FOOD_FROM_ALPHABET, _LETTERS, _LETTERS_IS_FOR, _LETTERS_LOVE, Show_letter, _LEVELS, _INSTRUCTIONS, _COMPLIMENT }

    private const string LanguageGlobal = "Omnix/GameLang";
    private const float Gap = 50, LineHeight = 90;

    public SceneObject FOOD_Container = null!, LetterContainer = null!, OtherSoundContainer = null!;

    /// <summary>
    /// An object that fills FOOD_Container each time it is activated. If a scene has no such object, the checker shows the foods itself.
    /// </summary>
    public SceneObject? FOOD_Loader;

    /// <summary>Both templates have a caption. A template with a 2D box collider can be tapped.</summary>
    public SceneObject TextTemplate = null!, OtherSoundTemplate = null!;

    [Authored] private Dropdown _dropdownTypeSounds = null!;
    private Dropdown dropdownLanguages = null!;
    private TypeSound typeSound;

    private static string LanguageCode => Globals.Get<string>(LanguageGlobal);
    private static Letter[] Alphabet => LetterList.Shipped(LanguageCode)?.Letters ?? [];

    /// <summary>The letters that the scene has listed in a global variable, or else the whole alphabet.</summary>
    private static IEnumerable<Letter> ShownLetters =>
        Globals.Find("Omnix/OriginalAlphabet") is ArrayVar { Length: > 0 } listed
            ? listed.Join(Alphabet, letter => $"{letter}", row => row.LetterName, (_, row) => row)
            : Alphabet;

    /// <summary>The folder with the clips of a kind, in the chosen language.</summary>
    public static string Folder(TypeSound kind)
    {
        var inner = kind switch
        {
            TypeSound.FOOD_FROM_ALPHABET or TypeSound._COMPLIMENT => "",
            TypeSound._LEVELS => "_GAMES/",
            // In the games, "Show me the letter A" is two clips. The checker plays only the second one, which is _LETTERS/A.
            TypeSound.Show_letter => "_LETTERS/",
            _ => $"{kind}/",
        };
        return $"Sounds/{LanguageCode}/{inner}";
    }

    public static List<string> SetListSoundsNames(string path, IEnumerable<string> names) =>
        [.. names.Where(name => Assets.Load<AudioClip>(path + name))];

    public IReadOnlyList<Language> GetLanguage() => Localization.Languages;

    public void SetDropdownOption()
    {
        dropdownLanguages.Options = [.. GetLanguage().Select(language => language.Name)];
        dropdownLanguages.Refresh();
    }

    public void OnValueChanged()
    {
        var index = dropdownLanguages.Value;
        Globals.Set(LanguageGlobal, Localization.Languages[index].Code);
        // The line tells testers the number of the chosen language, how many languages there are, and the name of the chosen one.
        EngineConsole.Log($"{index} {dropdownLanguages.Options.Count} {dropdownLanguages.Chosen}");
        OnValueChsngeTypeSound();
    }

    public void OnValueChsngeTypeSound()
    {
        if (!Enum.TryParse(_dropdownTypeSounds.Chosen, out typeSound))
        {
            EngineConsole.Warning($"\"{_dropdownTypeSounds.Chosen}\" is no kind of sound", this);
            return;
        }
        if (typeSound == TypeSound.FOOD_FROM_ALPHABET) FoodLoader();
        else if (typeSound >= TypeSound._LEVELS) Levels();
        else
        {
            // A scene can have a letter test of its own, which plays the kind in this global variable.
            Globals.Set("Test/TypeSound", $"{typeSound}");
            Letters();
        }
    }

    public void FoodLoader()
    {
        ShowOnly(FOOD_Container);
        if (FOOD_Loader)
        {
            FOOD_Loader.SetActive(true);
            return;
        }
        foreach (var row in Alphabet)
        {
            if (Characters.Create(row.FoodName, FOOD_Container.Transform) is not { } food) continue;
            var withoutColour = row.FoodName.Split('_')[0];
            Speaks(food, withoutColour);
        }
        FOOD_Container.GetOrAddComponent<Test_SetPositionFood>().SetPositionFood();
    }

    public void Letters()
    {
        ShowOnly(LetterContainer);
        var spoken = ShownLetters.Where(row => Assets.Load<AudioClip>(Folder(typeSound) + row.LetterTranslit)).ToArray();
        WarnIfEmpty(spoken);
        foreach (var (row, place) in spoken.Zip(ScreenRows.Places(new(200, 250), rightMargin: 200)))
            AddItem(TextTemplate, LetterContainer, row.LetterTranslit, row.LetterName).Transform.Position = place;
    }

    public void Levels()
    {
        ShowOnly(OtherSoundContainer);
        var folder = Folder(typeSound);
        var wanted = typeSound == TypeSound._COMPLIMENT
            ? Narrator.PraiseLines.Concat(Narrator.TryAgainLines)
            : Assets.PathsIn(folder).Select(path => path[folder.Length..]);
        var names = SetListSoundsNames(folder, wanted);
        WarnIfEmpty(names);
        var half = ScreenRows.HalfView;
        var x = Gap - half.x;
        var y = half.y - ScreenRows.Margin;
        foreach (var name in names)
        {
            // The slash separates the caption from the next one in the row.
            var item = AddItem(OtherSoundTemplate, OtherSoundContainer, name, $"{name}/");
            if (x + item.PreferredWidth > half.x - Gap)
            {
                x = Gap - half.x;
                y -= LineHeight;
            }
            item.Transform.Position = new(x + item.PreferredWidth / 2, y, ScreenRows.Depth);
            x += item.PreferredWidth + Gap;
        }
    }

    protected override void OnStart()
    {
        dropdownLanguages = GetComponent<Dropdown>()!;
        SetDropdownOption();
        OnValueChanged();
    }

    private static void WarnIfEmpty<T>(IReadOnlyCollection<T> found)
    {
        // The message means that the sound files are missing or have wrong names.
        if (found.Count == 0) EngineConsole.Warning("Звковые файлы Уровней отсутствуют , либо не правильно проименованны");
    }

    /// <summary>Empties all containers, and hides all but the given one.</summary>
    private void ShowOnly(SceneObject shown)
    {
        // A loader that is still at work would fill its container again.
        FOOD_Loader?.SetActive(false);
        foreach (var container in (SceneObject[])[FOOD_Container, LetterContainer, OtherSoundContainer])
        {
            container.Transform.DiscardChildren();
            container.SetActive(container == shown);
        }
    }

    private RichTextBase AddItem(SceneObject template, SceneObject container, string clip, string text)
    {
        var item = Clone(template, container);
        // A template that stands in the scene itself is hidden there.
        item.SetActive(true);
        Speaks(item, clip);
        var caption = item.GetComponent<RichTextBase>()!;
        caption.Text = text;
        item.GetComponent<BoxCollider2D>()?.Size = new(caption.PreferredWidth, caption.PreferredHeight);
        return caption;
    }

    private void Speaks(SceneObject item, string clip)
    {
        item.Name = clip;
        item.GetOrAddComponent<Test_PlayOtherSoun>().typeSound = typeSound;
    }
}

/// <summary>A press plays the line that its object is named after.</summary>
[AlsoNamed("SpeakingLabel")]
public sealed class Test_PlayOtherSoun : Script
{
    public Omnix_CheckerFoodSound.TypeSound typeSound;
    public string name = "";

    protected override void OnStart() => name = SceneObject.Name;

    private void OnMouseDownMT()
    {
        var path = Omnix_CheckerFoodSound.Folder(typeSound) + name;
        if (Audio.PlaySound(Assets.Load<AudioClip>(path)) == null) EngineConsole.Log($"Clip by Path ({path}) is not faund");
    }
}
