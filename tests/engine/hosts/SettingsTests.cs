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
        Settings.SetText("changed", "text");
        Settings.Save();
        Host.Restart();
        Assert.Equal("Mörchen \"<3>\"", Settings.GetText("name"));
        Assert.Equal(7, Settings.GetInt("stars"));
        Assert.Equal(float.PositiveInfinity, Settings.GetFloat("best"));
        Assert.Equal(("", 0, 0f), (Settings.GetText("stars"), Settings.GetInt("changed"), Settings.GetFloat("stars")));
        Assert.Equal(4, Settings.Keys.Count);
    }

    [Fact]
    public void Pausing_saves()
    {
        Settings.SetInt("stars", 7);
        Host.Focus(false);
        Host.Restart();
        Assert.Equal(7, Settings.GetInt("stars"));
    }

    [Fact]
    public void A_broken_file_is_put_aside_and_reported()
    {
        var file = Path.Combine(Folders.Persistent, "settings.json");
        File.WriteAllText(file, "{ half");
        Assert.False(Settings.HasKey("stars"));
        Assert.Single(Host.Errors);
        Assert.Equal("{ half", File.ReadAllText(file + ".broken"));
    }

    [Theory]
    [InlineData("1e30")]
    [InlineData("\"many\"")]
    [InlineData("null")]
    [InlineData("[{}]")]
    [InlineData("""{ "\udc00": 1 }""")]
    public void A_value_that_cannot_be_read_is_absent_and_the_others_stay(string value)
    {
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"),
            $$"""{ "Texts": { "language": "ru" }, "Ints": { "shown": {{value}}, "stars": 7 }, "Floats": [] }""");
        Assert.Equal((false, 7, "ru"), (Settings.HasKey("shown"), Settings.GetInt("stars"), Settings.GetText("language")));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Half_a_letter_counts_as_an_unknown_one()
    {
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"),
            """{ "Texts": { "a\ud800": "b", "half": "\udc00!", "whole": "\ud83c\udf4e", "plain": "\\ud800" } }""");
        Assert.Equal(["b", "\ufffd!", "🍎", @"\ud800"], new[] { "a\ufffd", "half", "whole", "plain" }.Select(key => Settings.GetText(key)));
    }

    [Fact]
    public void What_a_crash_left_half_written_goes_at_the_next_start()
    {
        string old = Path.Combine(Folders.Cache, "a.part"), young = Path.Combine(Folders.Persistent, "b.part");
        File.WriteAllText(old, "half");
        File.WriteAllText(young, "half");
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-1));
        Host.Restart();
        Assert.Equal((false, true), (File.Exists(old), File.Exists(young)));
    }

    [Fact]
    public void A_disk_that_takes_nothing_stops_nobody()
    {
        var folder = Folders.Persistent;
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "in the way");
        Settings.SetInt("stars", 7);
        Settings.Save();
        var id = Device.Id;
        Assert.Equal(id, Device.Id);

        File.Delete(folder);
        Settings.Save();
        Host.Restart();
        Assert.Equal(7, Settings.GetInt("stars"));
    }
}
