/*
 * Checks that what the game knows about letters fits together: the table of each language, the
 * lesson groups, the food pictures, the text of the voice lines and the recorded sounds. Further
 * tests follow the table that is in use when the app's language changes or a file is damaged,
 * write a table and read it back, and run the actions that look up templates and letters. The
 * large test goes from the table outward, using its rows as keys into the voice lines.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.Sounds;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests;

public sealed class AlphabetTests : GameTest
{
    private const CompareOptions SameLetter = CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace;

    /// <summary>No French or Spanish food begins with an X, so this one stands for it by its shape.</summary>
    private const string ShapedAsLetter = "XCRACKER";

    /// <summary>
    /// The Russian row leaves out Ъ, Ы and Ь, so it has 30 letters. The order matters, because the
    /// table is compared with it as written.
    /// </summary>
    [Theory]
    [InlineData(VornAppUILang.en, "ABCDEFGHIJKLMNOPQRSTUVWXYZ")]
    [InlineData(VornAppUILang.ru, "АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЭЮЯ")]
    [InlineData(VornAppUILang.fr, "ABCDEFGHIJKLMNOPQRSTUVWXYZ")]
    [InlineData(VornAppUILang.es, "ABCDEFGHIJKLMNÑOPQRSTUVWXYZ")]
    public void Tables_lessons_pictures_and_voice_lines_agree(VornAppUILang language, string alphabet)
    {
        // The voice lines are keyed by their names without this folder, so "en/APPLE" is found as
        // "APPLE". Two lines of the same name would make ToDictionary throw.
        var folder = $"{language}/";
        // A + marks the stressed vowel.
        var said = SoundBook.Read(Assets.Folder).Recipes.Where(line => line.Name.StartsWith(folder))
            .ToDictionary(line => line.Name[folder.Length..], line => line.Text!.Replace("+", "").Trim('¡', '!').ToLowerInvariant());
        var table = LetterContainer.Shipped($"{language}")!.Letters;
        // The older editions may choose other foods, but they must use the same short name for a
        // letter, since sounds and voice lines are found by it.
        var older = new[] { "JD1", "JD2" }.SelectMany(edition => LetterContainer.Shipped($"{language}", edition)!.Letters);

        Assert.Equal(alphabet, string.Concat(table.Select(row => row.LetterName)));
        // Both sides are sorted, because the groups follow the order of teaching and not the
        // alphabet.
        Assert.Equal(alphabet.Order(), LSController.lsSettings.langCharGroups[language].SelectMany(group => group.chars).Order());
        // Equal numbers rule out a sentence that is left over for a letter the table does not
        // have.
        Assert.Equal(table.Length, said.Keys.Count(name => name.StartsWith("_LETTERS_IS_FOR/")));
        // Variants of a food share one voice line, so a name counts only up to its first
        // underscore. This check comes first, so that the lookups by food below cannot miss.
        Assert.All(Characters.Foods, food => Assert.Contains(food.Split('_')[0], said));
        Assert.All(table.Concat(older), row =>
        {
            Assert.Contains(row.FoodName, Characters.Foods);
            Assert.Equal(row.FoodLangName, said[row.FoodName.Split('_')[0]]);
            Assert.Equal(table.Single(other => other.LetterName == row.LetterName).LetterTranslit, row.LetterTranslit);
        });
        // Case and accents are ignored by the rules of the language, so a French food that begins
        // with É stands for E.
        Assert.All(table.Concat(older).Where(row => row.FoodName != ShapedAsLetter), row =>
            Assert.Equal(0, string.Compare(row.LetterName, row.FoodLangName[..1], CultureInfo.GetCultureInfo($"{language}"), SameLetter)));
        Assert.All(table, row =>
        {
            // The foods that a scene lacks are listed by this enum. A food missing from it could
            // not be excluded anywhere.
            Assert.True(Enum.TryParse<LSSettings.FoodName>(row.FoodName, out _), $"no scene can do without {row.FoodName}");
            var letter = said[$"_LETTERS/{row.LetterTranslit}"].TrimEnd('.');
            // The sentence has to begin with the letter as it is spoken alone, end with the food,
            // and the one about love has to end with the letter; final full stops are dropped
            // where they would get in the way.
            Assert.StartsWith(letter, said[$"_LETTERS_IS_FOR/{row.LetterTranslit}"]);
            if (row.FoodName != ShapedAsLetter) Assert.EndsWith($" {row.FoodLangName}", said[$"_LETTERS_IS_FOR/{row.LetterTranslit}"]);
            Assert.EndsWith($" {letter}", said[$"_LETTERS_LOVE/{row.LetterTranslit}"].TrimEnd('.'));
            Assert.InRange(Assets.Load<AudioClip>($"Sounds/{language}/_LETTERS/{row.LetterTranslit}")!.Length, 0.6f, 1.5f);
        });
    }

    /// <summary>"Aubergine" begins with an A, but a child hears an O. An unstressed Russian О is heard as an А.</summary>
    [Theory]
    [InlineData("en", "^(ch|ge|kn|on|ph|sh|th|ud|wr)")]
    [InlineData("ru", "^о")]
    [InlineData("fr", "^(ai|au|ch|en|eu|in|oi|ou|ud|wr)")]
    [InlineData("es", "^(ce|ch|ci|ge|gi|wr)")]
    public void The_food_of_a_letter_begins_with_its_sound(string language, string otherSounds)
    {
        // The + stays in the text here. A Russian food with a stressed О begins with "+о" and
        // passes the pattern "^о", while an unstressed one is caught.
        var said = SoundBook.Read(Assets.Folder).Recipes.ToDictionary(line => line.Name, line => line.Text);

        Assert.All(LetterContainer.Shipped(language)!.Letters, row =>
            Assert.DoesNotMatch(otherSounds, said[$"{language}/{row.FoodName.Split('_')[0]}"]!.TrimStart('¡').ToLowerInvariant()));
    }

    [Theory]
    [InlineData(VornAppUILang.ja)]
    [InlineData(VornAppUILang.de)]
    [InlineData(VornAppUILang.enGB)]
    public void The_table_follows_the_language_and_is_English_where_there_is_none(VornAppUILang language)
    {
        // Starting from Russian makes the change visible; a table that was English from the
        // beginning would prove nothing.
        AppState.instance.currentLang = VornAppUILang.ru;
        var russian = QX_LoadFoodByLang.foodCollection;
        AppState.instance.currentLang = language;

        // gameLang is read before foodCollection, so it must follow the language without the table
        // being asked for first. Both lookups use small letters, although the tables hold
        // capitals.
        Assert.Equal(("en", "APPLE"), (QX_LoadFoodByLang.gameLang, QX_LoadFoodByLang.foodCollection.Find("a")!.FoodName));
        Assert.Equal("ZH", russian.Find("ж")!.LetterTranslit);
        AssertSilent();
    }

    [Fact]
    public void A_damaged_table_leaves_the_one_before()
    {
        AppState.instance.currentLang = VornAppUILang.en;
        // Reading the English table now loads it, so that there is one to fall back on.
        var english = QX_LoadFoodByLang.foodCollection;
        AppState.instance.currentLang = VornAppUILang.ru;
        // The broken file is written before the table is first asked for in Russian. The failed
        // load must leave table and language name as a pair, both still English.
        Author("streaming/ru_FoodAlphabet.json", "{\"Letters\": [");

        Assert.Same(english, QX_LoadFoodByLang.foodCollection);
        Assert.Equal("en", QX_LoadFoodByLang.gameLang);
        Assert.Contains("ru_FoodAlphabet.json", Assert.Single(Host.Errors));
    }

    [Fact]
    public void A_table_is_written_compactly_and_read_back()
    {
        // The text has no spaces or line breaks, so comparing it with the file also checks that
        // nothing is added in writing.
        const string Text = """{"Letters":[{"LetterName":"A","LetterTranslit":"a","FoodName":"APPLE","FoodLangName":"apple"}]}""";
        var file = Path.Combine(Folders.Persistent, "table.json");
        LetterContainer.LoadFromText(Text).Save(file);

        Assert.Equal(Text, File.ReadAllText(file));
        Assert.Equal("apple", LetterContainer.Load(file).Letters.Single().FoodLangName);
    }

    [Fact]
    public void Templates_and_letters_are_looked_up_by_the_last_match()
    {
        // Both entries have the letter B, so looking up B must give NEW, the later one, while
        // looking up OLD still gives B.
        LetterProp.Language[] entries =
            [new() { templateName = "OLD", letterTranslit = "B" }, new() { templateName = "NEW", letterTranslit = "B" }];
        var asset = new QX_LetterContainer { letterProps = [new() { language = LetterProp.LanguageEnum.en, languages = [.. entries] }] };
        // The asset has entries for English only, so the request for "ja" shows that another
        // language falls back to them.
        var template = new QX_LoadTemplateNameFromTranslit { letterAsset = asset, language = "ja", Translit = "B", storeTemplateName = "" };
        var letter =
            new QX_LoadTranslitFromTemplateName { letterAsset = asset, templateName = "OLD", storeTranslit = "", storeOrigin = "" };
        var food = new SceneObject("PEAR");
        food.AddComponent<FoodLangManager>().Initialize("P", "P", "pear");
        // An object without a FoodLangManager gives an empty string and is not skipped, so the
        // results keep the places of the foods.
        var firsts = new QX_GetAllFirstLettersFood { allFood = new([new SceneObject("bare"), food]), storeFirstLetterFoods = new([]) };
        foreach (var action in new MachineAction[] { template, letter, firsts }) action.Enter();

        Assert.Equal(("NEW", "B", "B"), (template.storeTemplateName.Value, letter.storeTranslit.Value, letter.storeOrigin.Value));
        Assert.Equal(["", "P"], firsts.storeFirstLetterFoods.Cast<string>());
    }
}
