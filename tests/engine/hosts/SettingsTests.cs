/*
 * Checks that settings outlive the game and that a bad file, a strange thing in the file's place
 * or a full refusal of the disk does not stop it. The usual path is to set values or prepare files
 * in Folders.Persistent, call Host.Restart as the end of one run and the start of the next, and
 * read the values again. Two tests use the same restart to see which half-written .part files are
 * cleared away.
 */
using System.Diagnostics;

namespace Kelvo.Engine.Tests;

public sealed class SettingsTests : HeadlessTest
{
    [Fact]
    public void Values_keep_their_type_from_one_run_to_the_next()
    {
        Settings.SetText("name", "Mörchen \"<3>\"");
        Settings.SetInt("stars", 7);
        Settings.SetFloat("best", float.PositiveInfinity);
        Settings.SetInt("changed", 1);
        // A key has one type at a time: the text replaces the number, so GetInt below finds 0 and
        // four keys remain instead of five.
        Settings.SetText("changed", "text");
        Settings.Save();
        Host.Restart();
        Assert.Equal("Mörchen \"<3>\"", Settings.GetText("name"));
        Assert.Equal(7, Settings.GetInt("stars"));
        Assert.Equal(float.PositiveInfinity, Settings.GetFloat("best"));
        // Asking for a value as another type gives that type's default and converts nothing.
        Assert.Equal(("", 0, 0f), (Settings.GetText("stars"), Settings.GetInt("changed"), Settings.GetFloat("stars")));
        Assert.Equal(4, Settings.Keys.Count);
    }

    [Fact]
    public void Pausing_saves()
    {
        Settings.SetInt("stars", 7);
        // Losing the focus has to save by itself, as Save is not called here.
        Host.Focus(false);
        Host.Restart();
        Assert.Equal(7, Settings.GetInt("stars"));
    }

    [Fact]
    public void A_broken_file_is_put_aside_and_reported()
    {
        var file = Path.Combine(Folders.Persistent, "settings.json");
        File.WriteAllText(file, "{ half");
        // The first question to Settings is what meets the broken text; it has to answer no and
        // report one error.
        Assert.False(Settings.HasKey("stars"));
        Assert.Single(Host.Errors);
        // The broken text has to survive word for word under a new name, so that nothing the
        // player had is lost.
        Assert.Equal("{ half", File.ReadAllText(Assert.Single(Directory.GetFiles(Folders.Persistent, "settings.json.damaged-*"))));
    }

    /// <summary>A pipe without a writer would block its reader for ever.</summary>
    [SkippableTheory]
    [InlineData("a folder")]
    [InlineData("a link to a huge file")]
    [InlineData("a link to itself")]
    [InlineData("a pipe")]
    public void What_stands_in_the_place_of_the_file_does_not_keep_the_game_from_saving(string obstacle)
    {
        var file = Path.Combine(Folders.Persistent, "settings.json");
        Skip.If(OperatingSystem.IsWindows() && obstacle != "a folder", "links need a right, and pipes lie elsewhere");
        if (obstacle == "a folder") Directory.CreateDirectory(file);
        if (obstacle == "a link to itself") File.CreateSymbolicLink(file, file);
        // Waiting makes sure that the pipe exists before Settings tries to read it.
        if (obstacle == "a pipe") Process.Start("mkfifo", [file]).WaitForExit();
        if (obstacle == "a link to a huge file")
        {
            var huge = Path.Combine(Folders.Persistent, "huge");
            // One byte more than the largest text that is read; SetLength gives the file its size
            // without writing the content.
            using (var stream = File.Create(huge)) stream.SetLength(Folders.LargestText + 1);
            File.CreateSymbolicLink(file, huge);
        }
        // Reading has to come back with nothing, and Save then has to put a real file in the
        // obstacle's place, which the restart proves.
        Assert.False(Settings.HasKey("stars"));
        Settings.SetInt("stars", 7);
        Settings.Save();
        Host.Restart();
        Assert.Equal(7, Settings.GetInt("stars"));
    }

    [Theory]
    [InlineData("1e30")]
    [InlineData("\"many\"")]
    [InlineData("null")]
    [InlineData("[{}]")]
    [InlineData("""{ "\udc00": 1 }""")]
    public void A_value_that_cannot_be_read_is_absent_and_the_others_stay(string value)
    {
        // With two dollar signs only the doubled braces are filled in, and single ones stay JSON.
        // Floats is a list here, which is the wrong kind as well and must not cost the player the
        // other values.
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"),
            $$"""{ "Texts": { "language": "ru" }, "Ints": { "shown": {{value}}, "stars": 7 }, "Floats": [] }""");
        Assert.Equal((false, 7, "ru"), (Settings.HasKey("shown"), Settings.GetInt("stars"), Settings.GetText("language")));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Half_a_letter_counts_as_an_unknown_one()
    {
        // JSON can escape half of a surrogate pair. A lone half becomes U+FFFD, in keys as in
        // values, a full pair stays one emoji, and an escaped backslash before "ud800" is plain
        // text.
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"),
            """{ "Texts": { "a\ud800": "b", "half": "\udc00!", "whole": "\ud83c\udf4e", "plain": "\\ud800" } }""");
        Assert.Equal(["b", "\ufffd!", "🍎", @"\ud800"], new[] { "a\ufffd", "half", "whole", "plain" }.Select(key => Settings.GetText(key)));
    }

    [Fact]
    public void What_a_crash_left_half_written_goes_at_the_next_start()
    {
        string old = Path.Combine(Folders.Cache, "a.part"), young = Path.Combine(Folders.Persistent, "b.part");
        Directory.CreateDirectory(Folders.Cache);
        File.WriteAllText(old, "half");
        File.WriteAllText(young, "half");
        // Age decides: the file that is set back by a day goes, while the one written a moment ago
        // may still be in use and stays.
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-1));
        Host.Restart();
        Assert.Equal((false, true), (File.Exists(old), File.Exists(young)));
    }

    [SkippableFact]
    public void Files_behind_a_link_belong_to_somebody_else()
    {
        Skip.If(OperatingSystem.IsWindows(), "links need a right");
        var foreign = Directory.CreateTempSubdirectory("foreign-");
        var film = Path.Combine(foreign.FullName, "film.part");
        File.WriteAllText(film, "half");
        File.SetLastWriteTimeUtc(film, DateTime.UtcNow.AddDays(-1));
        // The film is old enough to be cleared away, so only the link protects it. The second link
        // leads back into its own folder, where a search that follows links would go round in
        // circles.
        Directory.CreateSymbolicLink(Path.Combine(Folders.Persistent, "films"), foreign.FullName);
        Directory.CreateSymbolicLink(Path.Combine(Folders.Persistent, "circle"), Folders.Persistent);
        Host.Restart();
        Assert.True(File.Exists(film));
        foreign.Delete(recursive: true);
    }

    [Fact]
    public void A_disk_that_takes_nothing_stops_nobody()
    {
        var folder = Folders.Persistent;
        Directory.Delete(folder, recursive: true);
        // A file where the folder belongs makes it impossible to create anything inside.
        File.WriteAllText(folder, "in the way");
        Settings.SetInt("stars", 7);
        Settings.Save();
        var id = Device.Id;
        Assert.Equal(id, Device.Id);

        File.Delete(folder);
        // No value has changed since the Save that failed, so this one must still know that there
        // is something to write.
        Settings.Save();
        Host.Restart();
        Assert.Equal(7, Settings.GetInt("stars"));
    }
}
