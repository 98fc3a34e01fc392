/*
 * Checks how sound descriptions are read, how they are compared with the sound files, and how
 * spoken lines are joined into sentences. Two tests read the descriptions that the game has; the
 * others write small ones through Book, which puts a shared and a game's text in place and reads
 * them back together. Most of them build on the text in Shared, so a change there alters several
 * expected values.
 */
using Kelvo.Engine;
using Kelvo.Sounds;

namespace JollyDish.Tests;

public sealed class SoundBookTests : GameTest
{
    private const string Shared = "speaker \"en\" voice=a\n  shh: sh\nphrase \"up\"\n  C4 E4\nen/HELLO \"Hello!\"\n";

    [Fact]
    public void Every_described_sound_has_its_file_and_every_file_its_description()
    {
        var book = SoundBook.Read(Assets.Folder);
        string[] faults = [.. book.OutOfDate().Select(r => $"{r.Place}: {r.Name}"), .. book.Strays().Select(n => $"{n} is not described")];
        Assert.True(faults.Length == 0, $"Run \"dotnet run --project tools/sounds\" and commit the files:\n{string.Join('\n', faults)}");
    }

    [Fact]
    public void A_game_describes_its_own_sounds_with_the_shared_speakers_and_phrases()
    {
        var book = Book(Shared, "GAMES/PAIRS/FLIP\n  wood: $up G4\nen/PAIRS/GO \"Go!\" speed=2");

        Assert.Equal(["Sounds/en/HELLO", "Sounds/GAMES/PAIRS/FLIP", "Sounds/en/PAIRS/GO"], book.OutOfDate().Select(r => r.Path));
        // The phrase $up is replaced by its notes C4 E4, and the game's own G4 follows.
        Assert.Equal(["wood: C4 E4 G4"], book.Recipes[1].Lines);
        // The voice comes from the shared speaker "en", the speed from the line itself.
        Assert.Equal(("a", "2"), (book.Recipes[2].Options["voice"], book.Recipes[2].Options["speed"]));
    }

    [Theory]
    [InlineData("Hello!", "Hi!", true)]
    [InlineData("voice=a", "voice=a pitch=2", true)]
    [InlineData("\"Hello!\"", "\"Hello!\" heard=\"_ LEMON\"", false)]
    [InlineData("shh: sh", "hello: hh ah l ow", true)]
    [InlineData("shh: sh", "hmm: hh m", false)]
    [InlineData("shh: sh", "hell: hh eh l", false)]
    public void A_file_goes_out_of_date_only_with_what_it_was_made_from(string before, string after, bool outOfDate)
    {
        // The file carries the stamp of the unchanged recipe, so the book read below differs from
        // it only by the replacement. A pronunciation matters only if the text has that whole
        // word: "hello" does, "hell" does not.
        Author("resources/Sounds/en/HELLO.ogg", $"OggS recipe={Book(Shared, "").Recipes[0].Stamp}");

        Assert.Equal(outOfDate, Book(Shared.Replace(before, after), "").OutOfDate().Any());
    }

    [Theory]
    [InlineData("en/hello \"Hi!\"", "already described at sounds.txt:5")]
    [InlineData("de/HALLO \"Hallo!\"", "no speaker")]
    [InlineData("TUNE\n  wood: $down", "no phrase $down")]
    public void A_fault_is_told_with_its_place(string game, string fault)
    {
        var message = Assert.Throws<FormatException>(() => Book(Shared, "# Pairs\n" + game)).Message;

        Assert.Contains(Path.Combine("PAIRS", "sounds.txt:2"), message);
        Assert.Contains(fault, message);
    }

    [Theory]
    [InlineData("en", "Lemon! I want one.")]
    [InlineData("fr", "Citron! J'en veux un.")]
    public void A_line_is_read_with_the_lines_that_games_say_beside_it(string language, string sentence)
    {
        const string English = "en/PAIRS/WANT \"I | want\" heard=\"LEMON _ 1\"\nen/LEMON \"Lemon!\"\nen/1 \"one.\"";
        const string French = "speaker \"fr\" voice=b\nfr/PAIRS/WANT \"J'en veux\"\nfr/LEMON \"Citron!\"\nfr/1 \"un.\"";
        var book = Book(Shared, $"{English}\n{French}");

        Assert.Equal([sentence], new Sentences(book).With(book.Recipes.Single(line => line.Name == $"{language}/PAIRS/WANT")));
    }

    [Fact]
    public void Every_unfinished_line_tells_what_completes_it_and_all_languages_have_those_lines()
    {
        var book = SoundBook.Read(Assets.Folder);
        var sentences = new Sentences(book);
        var spoken = book.Recipes.Where(line => line.Text is not null).ToArray();
        var unfinished = spoken.Where(line => line.Name.StartsWith("en/") && char.IsLetterOrDigit(line.Text![^1]));

        // Something must follow the underscore, so "LEMON _" fails, and so does a line without the
        // option.
        Assert.All(unfinished, line => Assert.Matches("_ .", line.Options.GetValueOrDefault(Recipe.Heard, "")));
        Assert.All(spoken, line => Assert.NotEmpty(sentences.With(line)));
    }

    /// <summary>
    /// Both files are written anew on each call, so a later book replaces the earlier one on disk.
    /// </summary>
    private static SoundBook Book(string shared, string game)
    {
        Author("sounds.txt", shared);
        Author("scenes/Games/PAIRS/sounds.txt", game);
        return SoundBook.Read(Assets.Folder);
    }
}
