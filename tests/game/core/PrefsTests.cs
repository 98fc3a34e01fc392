/*
 * Checks that the local preferences survive restarts, bad files and failed saves. The store keeps
 * its values in one file under Folders.Persistent: Base64 text around JSON with two parallel
 * arrays, keys and values. Tests change values, call Save or let frames pass, and then use
 * Host.Restart to make the store read from disk again. Some put older, damaged or blocked files in
 * place first, which has to happen before the store is first used.
 */
using System.Text;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class PrefsTests : GameTest
{
    private static string FilePath(string name = "vnlocalprefs.bytes") => Path.Combine(Folders.Persistent, name);

    /// <summary>
    /// Writes a file in the store's own format, so that a test can choose the JSON inside it.
    /// </summary>
    private static void Store(string name, string json) =>
        File.WriteAllText(FilePath(name), Convert.ToBase64String(Encoding.UTF8.GetBytes(json)));

    [Fact]
    public void Values_of_every_kind_survive_a_restart()
    {
        LocalPrefs.SetBy("text", "Суп");
        LocalPrefs.SetInt("int", -7);
        LocalPrefs.SetFloat("float", 0.5f);
        LocalPrefs.SetValue("bool", true);
        // An empty key is not stored, as the list of keys below shows.
        LocalPrefs.SetBy("", "ignored");
        Assert.True(LocalPrefs.Save());
        Host.Restart();

        var flag = false;
        Assert.True(LocalPrefs.GetValue("bool", ref flag) && flag);
        // Asking for text as an int quietly gives the default 3, whereas GetValue with the wrong
        // type returns false and logs the failed cast.
        Assert.Equal(("Суп", -7, 0.5f, 3),
            (LocalPrefs.GetBy("text"), LocalPrefs.GetInt("int"), LocalPrefs.GetFloat("float"), LocalPrefs.GetInt("text", 3)));
        Assert.False(LocalPrefs.GetValue("text", ref flag));
        Assert.Contains("Invalid cast GetValue Суп", Host.Console[^1].Text);
        Assert.Equal(["bool", "float", "int", "text"], LocalPrefs.Keys().Order());

        var json = Encoding.UTF8.GetString(Convert.FromBase64String(File.ReadAllText(FilePath())));
        // Whatever their type, values are written as strings, with a point as decimal separator,
        // in the order in which they were set.
        Assert.Matches("""^\{\s*"_rawKey": \[\s*"text"[^]]*\],\s*"_rawVal": \[\s*"Суп",\s*"-7",\s*"0.5",\s*"True"\s*\]""", json);
    }

    [Theory]
    [InlineData("12.5", 0, 12.5)]
    [InlineData("1,000", 0, 0)]
    [InlineData(" -2.5e3 ", 0, -2500)]
    [InlineData(" +4 ", 4, 4)]
    public void Numbers_are_read_strictly(string text, int whole, float real)
    {
        LocalPrefs.SetBy("n", text);
        // Spaces around a number, a sign and an exponent are accepted, but a thousands separator
        // is not. A fraction read as an int gives 0 rather than being cut to 12.
        Assert.Equal((whole, real), (LocalPrefs.GetInt("n"), LocalPrefs.GetFloat("n")));
    }

    [Fact]
    public void Nothing_is_written_without_a_change()
    {
        Assert.True(LocalPrefs.Save());
        Assert.False(File.Exists(FilePath()));
        LocalPrefs.SetBy("k", "v");
        LocalPrefs.Save();
        File.Delete(FilePath());

        // Setting an equal value through SetBy or deleting an unknown key is no change, so Save
        // succeeds without writing. SetValue below marks the store as changed even for an equal
        // value.
        LocalPrefs.SetBy("k", "v");
        LocalPrefs.DeleteKey("unknown");
        Assert.True(LocalPrefs.Save() && !File.Exists(FilePath()));
        LocalPrefs.SetValue("k", "v");
        Assert.True(LocalPrefs.Save() && File.Exists(FilePath()));
    }

    [Fact]
    public void Older_files_are_taken_over_once_and_left_alone()
    {
        Store("vnlocalprefs.bytes", """{"_rawKey": ["a"], "_rawVal": ["now"]}""");
        Store("kelvo.legacy.localprefs.localprefs.bytes ", """{"_rawKey": ["a", "b", "c"], "_rawVal": ["old", "old", "old"]}""");
        Store("kelvo.toolkit.preferences.local.localprefs.bytes", """{"_rawKey": ["c", "d"], "_rawVal": ["older", "older", "surplus"]}""");
        // For a key found in several files the first one wins, in the order they are stored above:
        // "a" comes from the current file, "c" from the second. The value without a key is
        // dropped.
        Assert.Equal("now old old older", string.Join(' ', "abcd".Select(key => LocalPrefs.GetBy($"{key}"))));

        LocalPrefs.DeleteKey("b");
        LocalPrefs.Save();
        Host.Restart();
        // The deleted "b" does not come back, although an older file still holds it, because older
        // files are read only once.
        Assert.Equal(["a", "c", "d"], LocalPrefs.Keys().Order());
        LocalPrefs.Reset();
        Host.Restart();
        Assert.Empty(LocalPrefs.Keys());
        Assert.Equal(3, Directory.GetFiles(Folders.Persistent).Length);
    }

    [Theory]
    [InlineData("not base64 at all!")]
    [InlineData("")]
    [InlineData("eyJfcmF3S2V5IjpbImEiXX0=")] // keys without values
    public void A_damaged_file_is_set_aside_and_never_overwritten(string content)
    {
        File.WriteAllText(FilePath(), content);
        Assert.Empty(LocalPrefs.Keys());
        LocalPrefs.SetBy("k", "v");
        Assert.True(LocalPrefs.Save());
        // The damaged file keeps its content under a new name, which frees the path for the save.
        var rescued = Assert.Single(Directory.GetFiles(Folders.Persistent, "*.damaged-*"));
        Assert.Equal(content, File.ReadAllText(rescued));
        Host.Restart();
        Assert.Equal("v", LocalPrefs.GetBy("k"));
    }

    /// <summary>What stands in the file's place can no longer be set aside, because there is a folder of that name already.</summary>
    private static void KeepFromRenaming() => Directory.CreateDirectory($"{FilePath()}.damaged-{Time.UtcNow:yyyyMMddHHmmssfff}");

    [Fact]
    public void When_someone_removes_a_damaged_file_that_could_not_be_renamed_saving_works_again()
    {
        File.WriteAllText(FilePath(), "not base64 at all!");
        // The folder's name contains the time to the millisecond, so it blocks the renaming only
        // while Time.UtcNow stands still; no Host.Step may come before Save.
        KeepFromRenaming();
        LocalPrefs.SetBy("k", "v");
        // Save refuses rather than overwrite a file it could not set aside. The value stays in
        // memory and is written once the path is free.
        Assert.False(LocalPrefs.Save());
        File.Delete(FilePath());
        Assert.True(LocalPrefs.Save());
        Host.Restart();
        Assert.Equal("v", LocalPrefs.GetBy("k"));
    }

    [Fact]
    public void The_file_is_replaced_whole_and_never_written_into()
    {
        LocalPrefs.SetBy("k", "old");
        LocalPrefs.Save();
        var old = File.ReadAllText(FilePath());
        // Sharing for deletion lets the file be replaced while it is open. The reader still sees
        // the old text to its end, which it would not if the store wrote into the same file.
        using var opened = new StreamReader(File.Open(FilePath(), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        LocalPrefs.SetBy("k", "new");
        Assert.True(LocalPrefs.Save());
        Assert.Equal(old, opened.ReadToEnd());
        Assert.NotEqual(old, File.ReadAllText(FilePath()));
    }

    [Fact]
    public void A_save_that_fails_is_tried_again()
    {
        LocalPrefs.SetBy("k", "new");
        // A folder in the file's place makes the save fail.
        Directory.CreateDirectory(FilePath());
        KeepFromRenaming();
        Assert.False(LocalPrefs.Save());
        Directory.Delete(FilePath());
        // Nothing has changed since the failure, so this works only if the failed save left the
        // store marked as changed.
        Assert.True(LocalPrefs.Save());
        // Only files are counted, not the blocking folder, so a leftover temporary file would show
        // up here.
        Assert.Single(Directory.GetFiles(Folders.Persistent));
        Host.Restart();
        Assert.Equal("new", LocalPrefs.GetBy("k"));
    }

    [Fact]
    public void Both_stores_save_by_themselves_within_two_seconds_also_while_changes_go_on_and_game_time_stands()
    {
        Time.Scale = 0;
        // A change in every frame would postpone the save forever if each one restarted the wait,
        // and with Time.Scale at 0 a wait in game time would never end.
        for (var frame = 1; frame <= 100; frame++)
        {
            LocalPrefs.SetInt("hearts", frame);
            Settings.SetInt("stars", frame);
            Host.Step();
        }
        Host.Restart();
        // The last changes may still have been waiting at the restart, so only some saved value is
        // required, not 100.
        Assert.True(LocalPrefs.GetInt("hearts") > 0 && Settings.GetInt("stars") > 0);
    }

    [Fact]
    public void Ending_the_game_saves()
    {
        LocalPrefs.SetInt("hearts", 3);
        Game.Quit();
        Host.Step();
        Host.Restart();
        Assert.Equal(3, LocalPrefs.GetInt("hearts"));
    }
}
