/*
 * Checks how maps, lists, text records and settings objects are turned into JSON and back. The
 * nested classes are small owners for the types under test: Names and Owner for a stored map, Menu
 * for copying, MenuSettings and OvenSettings for loading by key. Faulty input matters most here,
 * because the types react differently: a map repairs what it can, while a text record empties
 * itself and reports an error, or throws.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using SingleKey = Kelvo.ToolKit.Core.SaveableSettings<Kelvo.ToolKit.Core.GlobalSettingsEnum>.Single;

namespace JollyDish.Tests.Core;

public sealed class SerializationTests : GameTest
{
    private sealed class Names : SerializableDictionaryBase<string, int>;

    private sealed class Owner
    {
        /// <summary>
        /// The entry present beforehand shows whether reading replaced the content or left it
        /// alone.
        /// </summary>
        public Names names = new() { ["old"] = 1 };
    }

    private sealed class Menu : Script
    {
        public Names prices = new();
        public SerializableList<int> days = new([1, 2]);
    }

    private sealed class MenuSettings() : GlobalSaveableSettings
    {
        public int columns = 3;
    }

    private sealed class OvenSettings() : SaveableSettings<SingleKey>(SingleKey.single)
    {
        public int trays = 1;
    }

    [Theory]
    [InlineData("""{"keys": ["A", "B", "C"], "values": [1, 2]}""", "A1 B2 C0")]
    [InlineData("""{"keys": ["A", "B"], "values": [1, 2, 3]}""", "A1 B2")]
    [InlineData("""{"keys": ["A", "A"], "values": [1, 2]}""", "A2")]
    [InlineData("""{"_keys": ["A"], "_values": [1]}""", "A1")]
    [InlineData("""{"keys": ["A", null, "C"], "values": [1, 2, 3]}""", "A1 C3")]
    [InlineData("""{"keys": ["A"]}""", "old1")]
    [InlineData("""{"keys": [], "values": []}""", "")]
    public void A_stored_map_is_rebuilt_from_its_arrays(string json, string expected)
    {
        // A missing value becomes 0, a surplus one is dropped, a repeated key keeps its last
        // value, and a null key is skipped together with its value. The names with underscores are
        // read as well. If one array is missing altogether, the map keeps what it had; two empty
        // arrays clear it.
        var owner = RecordJson.Read<Owner>($$"""{"names": {{json}}}""")!;
        Assert.Equal(expected, string.Join(' ', owner.names.Select(entry => entry.Key + entry.Value)));
        // Writing the repaired map and reading it again must give the same entries.
        Assert.Equal(expected,
            string.Join(' ', RecordJson.Read<Owner>(RecordJson.Write(owner))!.names.Select(entry => entry.Key + entry.Value)));
    }

    [Fact]
    public void A_copied_object_has_its_own_map_and_list()
    {
        var menu = new SceneObject("menu").AddComponent<Menu>();
        menu.prices["soup"] = 3;
        var copy = EngineObject.Clone(menu);
        // These changes come after the copy was made, so a shared map or list would show them
        // there.
        menu.prices["soup"] = 4;
        menu.days.Clear();
        Assert.Equal(3, copy.prices["soup"]);
        Assert.Equal([1, 2], copy.days);
    }

    [Fact]
    public void A_list_travels_as_text()
    {
        var list = new SerializableList<VornAppUILang>([VornAppUILang.ru, VornAppUILang.en]);
        // Enum values are written as numbers, here ru as 2 and en as 1.
        Assert.Equal("""{"List":[2,1]}""", list.ToJson());
        list.FromJson("""{"List":[5]}""");
        // Reading empty text leaves the list from the call before unchanged.
        list.FromJson("");
        Assert.Equal([VornAppUILang.es], list);
    }

    [Fact]
    public void A_text_record_reports_what_it_cannot_read()
    {
        var file = Path.Combine(Folders.Persistent, "x.json");
        var record = new StringDictionaryData { data = { ["a"] = "1", ["b"] = "2" } };
        Assert.True(record.SaveToFile(file));
        Assert.Equal(record.data, StringDictionaryData.CreateFromFile(file)!.data);
        Assert.Empty(Host.Console);

        Assert.False(record.LoadFromString("no json"));
        Assert.Empty(record.data);
        // The console was empty until now, so the one failed read accounts for all four error
        // lines.
        Assert.Equal(4, Host.Console.Count(line => line.Kind == LineKind.Error));
        // This entry is planted so that the next failed read has something to clear.
        record.data["old"] = "1";
        Assert.False(record.LoadFromFile(file + "x"));
        Assert.Empty(record.data);
        Assert.Null(StringDictionaryData.CreateFromFile(file + "x"));
        Assert.False(record.SaveToFile(Path.Combine(Folders.Persistent, "missing", "x.json")));
        // Arrays of unequal length throw instead of returning false, and only after the complete
        // pairs were added, so "a" remains.
        Assert.ThrowsAny<Exception>(() => record.LoadFromString("""{"_rawKey": ["a", "b"], "_rawVal": ["1"]}"""));
        Assert.Equal(["a"], record.data.Keys);
    }

    [Fact]
    public void Settings_are_read_anew_from_their_resource()
    {
        // The resource is named after the class and its key, joined by an underscore.
        Author("resources/Settings/MenuSettings_global.json", """{"columns": 5}""");
        var read = GlobalSaveableSettings.Load<MenuSettings>()!;
        Assert.Equal(5, read.columns);
        // Loading gives a new object each time, so changing one result does not alter the next.
        Assert.NotSame(read, GlobalSaveableSettings.Load<MenuSettings>());

        File.Delete(Path.Combine(Assets.Folder, "resources/Settings/MenuSettings_global.json"));
        Assets.Folder = Folders.Persistent;
        Assert.Null(GlobalSaveableSettings.Load<MenuSettings>());
        // A missing resource gives null and a logged path, not an exception.
        Assert.Equal("SaveableSettings: Can not load settings at path: Settings/MenuSettings_global", Host.Console[^1].Text);
    }

    [Fact]
    public void Settings_with_the_older_key_have_a_file_of_their_own()
    {
        Author("resources/Settings/OvenSettings_single.json", """{"trays": 4}""");
        // The key's name is the last part of the file name here too, so it must match the enum
        // member.
        Assert.Equal(4, SaveableSettings<SingleKey>.Load<OvenSettings>(SingleKey.single)!.trays);
    }
}
