/*
 * Checks the components and helpers that carry remote values into preferences, globals, records
 * and visible texts. A typical test writes the remote file, makes it known through the services or
 * RemoteValues.Read, adds a component with Add and then looks at what it left behind. The order
 * matters, as several components take their values at the moment they start. Other tests call the
 * helpers directly, with the built-in or authored records as their source.
 */
using JollyDishes;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
using RSLoader;
using RemoteData = Kelvo.ToolKit.Remote.RemoteData;

namespace JollyDish.Tests.Remote;

public sealed class RemoteSettingsTests : GameTest
{
    /// <summary>
    /// xUnit builds the class anew for each test, so every one starts in the same country; the
    /// category pages and the subscription check depend on it.
    /// </summary>
    public RemoteSettingsTests() => LocalPrefs.SetBy("userCountry", "US");

    private void StartRemoteConfig()
    {
        RemoteFile.StartServices();
        Host.Step(3);
    }

    /// <summary>
    /// The step after adding lets the component run its start code, so its effects can be checked
    /// on return.
    /// </summary>
    private T Add<T>() where T : Component, new()
    {
        var component = new SceneObject(typeof(T).Name).AddComponent<T>();
        Host.Step();
        return component;
    }

    [Fact]
    public void Preferences_hold_the_defaults_first_and_the_remote_values_as_soon_as_they_arrive()
    {
        // The listener is added before the component, or the pass made at its start would go
        // uncounted.
        var passes = 0;
        RemoteSettingsFill.OnRemoteSettingsAvaiable += () => passes++;
        RemoteFile.Write("""{ "app_poll_skipsToShowReminderWindow": 5, "isStartPreviousCategory": 1 }""");
        Add<RemoteSettingsFill>();
        // The file already says 5 and 1, but the services have not started, so the first pass
        // writes the defaults 3 and 0.
        Assert.Equal((3, 0, "2_5", 1),
            (PlayerPrefs.GetInt("poll_skipsToShowReminderWindow"), PlayerPrefs.GetInt("isStartPreviousCategory"),
                PlayerPrefs.GetString("favourites_crossPlaces"), passes));
        Assert.True(RemoteSettingsFill.RemoteSettingsAreAvailable);

        StartRemoteConfig();
        // The second pass overwrites what the file names. The favourites entry is not in the file
        // and keeps its default.
        Assert.Equal((5, 1, "2_5", 2),
            (PlayerPrefs.GetInt("poll_skipsToShowReminderWindow"), PlayerPrefs.GetInt("isStartPreviousCategory"),
                PlayerPrefs.GetString("favourites_crossPlaces"), passes));

        // The scene is opened anew, and left.
        RemoteSettingsFill.Release();
        // Opening the scene again and changing the file bring the passes from 2 to 4 in all; a
        // listener left over from the earlier scene would push the count higher. The value 7
        // arrives even though Release was called before the file changed.
        Host.Step();
        Add<RemoteSettingsFill>();
        RemoteSettingsFill.Release();
        RemoteFile.Write("""{ "app_poll_skipsToShowReminderWindow": 7 }""");
        Host.Step(240);
        Assert.Equal((7, 4), (PlayerPrefs.GetInt("poll_skipsToShowReminderWindow"), passes));

        Add<PlayerPrefsDefaultSetter>();
        Assert.Equal(6, PlayerPrefs.GetInt("app_cp_iconsCount"));
    }

    /// <summary>
    /// A name of exactly three parts that begins with "app" loses that part in the preferences and
    /// gains the store when it is asked for: app_map_new becomes map_new and app_goo_map_new. A
    /// name without parts, with four parts or with another module stays whole in both places.
    /// </summary>
    [Theory]
    [InlineData("app_map_new", "map_new", "app_goo_map_new")]
    [InlineData("categoryVideos", "categoryVideos", "categoryVideos")]
    [InlineData("app_a_b_c", "app_a_b_c", "app_a_b_c")]
    [InlineData("web_map_new", "web_map_new", "web_map_new")]
    public void Entries_lose_their_module_unless_their_name_is_of_the_old_kind(string full, string inPreferences, string asked)
    {
        var entry = new RemoteEntry { FullKeyName = full };
        Assert.Equal((inPreferences, asked), (entry.GetShortKeyName(), AnalyticsKey.Create(entry.GetAnalyticsKey(setStore: true))));
    }

    [Fact]
    public void Category_pages_follow_the_country()
    {
        Assert.Equal(12, AdsHelper.GetCategoriesOrder().Length);
        Assert.Equal("23S_0C_33H_1C_13S_14H_41L_2C", AdsHelper.GetGamesCategoryForCountryType(AdsHelper.GameCategory.Colors));
        Assert.Equal(["1", "3", "8", "10"], AdsHelper.CrossPromoPositionInCategories(Project.JollyDish, AdsHelper.GameCategory.Favourites));
        Assert.True(AdsHelper.IsSubscriptionCountry());
        // The lists are consulted at each call: moving US from one to the other changes the answer
        // at once.
        JollyDishes.Remote.RemoteData.GetTypeCountries.SubscriptionCountries = "";
        JollyDishes.Remote.RemoteData.GetTypeCountries.DonationCountries = "DE,US";
        Assert.False(AdsHelper.IsSubscriptionCountry());
    }

    [Fact]
    public void A_missing_or_broken_record_has_a_built_in_one_in_its_place()
    {
        // The record is cut off in the middle, so it cannot be parsed. The built-in record gives
        // the same kind of answer, and the console names the resource that failed.
        Author("resources/RemoteSettingsJson/FreeLevels.json", """{"Game":{"JollyDish":""");
        Assert.Equal("11", AdsHelper.GetCategoriesOrder()[0]);
        Assert.StartsWith("23S", AdsHelper.GetGamesCategoryForCountryType(AdsHelper.GameCategory.Colors));
        Assert.StartsWith("RemoteSettingsJson/FreeLevels: ", Host.Console[0].Text);
    }

    [Fact]
    public void The_texts_of_records_read_back_as_they_were()
    {
        var test = Add<RemoteDataTest>();
        // The serialising calls come first, because the deserialising ones read back the texts
        // these leave in the component.
        test.SerializationTypeCountries();
        test.SerializationCrossPromo();
        test.SerializationBrimoFreeLevels();
        test.SerializationCategoriesOrder();
        test.DeserializationTypeCountries();
        test.DeserializationCrossPromo();
        test.DeserializationBrimoFreeLevels();
        test.DeserializationCategoriesOrder();
        Assert.Equal(11, test._freeLevels!.Game[Project.JollyDish][CountryType.Donation].Category.Count);
        // The range [..2] takes the first two characters, enough to recognise the start of each
        // list.
        Assert.Equal(("1,3,8,10", "US", "11"),
            (test.crossPromo!.Positions![Project.JollyDish]["Favourites"], test.typeCountries!.SubscriptionCountries[..2],
                test.categoriesOrder!.Game[Project.JollyDish].Category[..2]));
    }

    /// <summary>
    /// The first case carries a record as JSON inside a JSON text, and its "2" replaces the
    /// default. The second breaks off inside that inner text, and the third has no meeting
    /// settings. Both fall back to the built-in records, with "1,7,15" for the letters.
    /// </summary>
    [Theory]
    [InlineData("""{ "vnk_cp_Position": "{\"Positions\":{\"DrawingBrimora\":{\"Letters\":\"2\"}}}" }""", "2")]
    [InlineData("""{ "vnk_cp_Position": "{\"Positions\":" }""", "1,7,15")]
    [InlineData("""{ "app_pu_Meeting": { "meetingSettings": null } }""", "1,7,15")]
    public void Records_come_from_afar_or_from_the_default(string remote, string letters)
    {
        RemoteFile.Write(remote);
        StartRemoteConfig();
        // The defaults are handed over after the services have started, so the records are built
        // with the remote values at hand.
        RemoteData.Initialize(Kelvo.ToolKit.Remote.RemoteDataDefaultValues.CrossPromoDefault);
        Assert.Equal(Unit.Questionnaire, Assert.Single(RemoteData.GetMeeting.GetSettings(ShowType.Start)!.Units));
        Assert.Equal(letters, RemoteData.GetCrossPromo!.Positions![Project.DrawingBrimora]["Letters"]);
        // An error names the value as the file does, so that it can be found there.
        Assert.All(Host.Errors, error => Assert.Contains($"\"{error.Split(':')[0]}\"", remote));
    }

    [Fact]
    public void The_player_keeps_the_order_of_games_and_finds_new_ones_at_its_end()
    {
        RemoteFile.Write("""{ "ANDROID_GAMES_ORDER": "WHS_PNE", "ANDROID_RATE_US_PG": 0 }""");
        RemoteValues.Read();
        Add<Omnix_RemoteSettings>();
        // With nothing saved yet the remote order is taken as it is. The absent RateUsFirstShow
        // gets its default 2, while the 0 given for RateUsPG is a real value and is kept.
        Assert.Equal(("WHS_PNE", "True", 2, 0),
            (PlayerPrefs.GetString("Omnix/GamesOrder"), PlayerPrefs.GetString("Omnix/FirstLaunch"),
                Globals.Get<int>("Omnix/RateUsFirstShow"), Globals.Get<int>("Omnix/RateUsPG")));

        RemoteFile.Write("""{ "ANDROID_GAMES_ORDER": "TEF_PNE" }""");
        RemoteValues.Read();
        Add<Omnix_RemoteSettings>();
        // The saved order WHS_PNE goes first. Of the remote TEF_PNE only TEF is new and is added
        // at the end, and WHS stays although the remote list no longer has it.
        Assert.Equal(("WHS_PNE_TEF", "False", true),
            (Globals.Get<string>("Omnix/GamesOrder"), PlayerPrefs.GetString("Omnix/FirstLaunch"), Globals.Get<bool>("Omnix/FirstLaunch")));
        Assert.Equal(["True", "False"], Host.Console.Select(line => line.Text));
    }

    [Fact]
    public void The_icons_of_other_apps_wait_for_the_remote_values()
    {
        SamplePromos.SwitchOn();
        var starter = Add<ZX_InitRemoteSettings>();
        Host.Step(10);
        // Ten steps without the services must not start the manager, or the icons would appear
        // before their remote settings are known.
        Assert.Null(Kelvo.ToolKit.CrossPromo.CrossManager.IfRunning);
        StartRemoteConfig();
        WaitUntil(() => Kelvo.ToolKit.CrossPromo.CrossPromoHelper.Count == 2);
        Assert.True(Kelvo.ToolKit.CrossPromo.PromoIconOriginal.enableMultipleCopies);
        // The starter is gone once its work is done; a component that no longer exists counts as
        // false.
        Assert.False(starter);
    }

    /// <summary>
    /// German is found by its code. French is not in the text, so the label keeps its own words.
    /// The Italian part lacks its parentheses and closing bracket and is still read, and zh-CN is
    /// served by the entry for zh.
    /// </summary>
    [Theory]
    [InlineData("de", "Hallo")]
    [InlineData("fr", "as authored")]
    [InlineData("it", "Ciao")]
    [InlineData("zh-CN", "你好")]
    public void A_remote_text_is_shown_in_the_current_language_alone(string language, string shown)
    {
        RemoteFile.Write("""{ "text": "(en)[Hello](de)[Hallo](zh)[你好]it[Ciao" }""");
        RemoteValues.Read();
        Localization.Declare([new("German", "de"), new("French", "fr"), new("Italian", "it"), new("Chinese", "zh-CN")]);
        // The language and the label's own text are set before the control is added, because the
        // control makes its choice when it starts.
        Localization.CurrentCode = language;
        var label = new SceneObject("Label").AddComponent<RichText>();
        label.Text = "as authored";
        label.SceneObject.AddComponent<Omnix_RemoteTextControl>().variableName = "text";
        Host.Step();
        Assert.Equal(shown, label.Text);
    }

    [Fact]
    public void Remote_variables_reach_the_state_machines()
    {
        RemoteFile.Write("""{ "ANDROID_speed": 1.5, "ANDROID_name": "x" }""");
        RemoteValues.Read();
        // The part before the first underscore gives way to "RemoteSettings/" in the global's
        // name, so ANDROID_speed becomes RemoteSettings/speed. The third variable has no value in
        // the file and must not disturb the other two.
        new LoadRemoteSettings().SetGlobalValue([
            new() { RemoteVariableName = "ANDROID_speed", VarType = VariableTypeRS.FloatType },
            new() { RemoteVariableName = "ANDROID_name", VarType = VariableTypeRS.StringType },
            new() { RemoteVariableName = "vnk_all_a_b" },
        ]);
        Assert.Equal((1.5f, "x"), (Globals.Get<float>("RemoteSettings/speed"), Globals.Get<string>("RemoteSettings/name")));
    }

    /// <summary>
    /// A path may name a member or an index, as "Item.2" does for the third coordinate. An unknown
    /// member and a read-only one each lead to an exception whose text names the culprit.
    /// </summary>
    [Theory]
    [InlineData("LocalPosition.y", "(0, 5, 0)")]
    [InlineData("LocalPosition.Item.2", "(0, 0, 5)")]
    [InlineData("LocalPosition.q", "Member 'q' on target (0, 0, 0) is neither a field nor property")]
    [InlineData("ChildCount", "Property 'ChildCount' on target Thing (Transform) is readonly")]
    public void An_authored_path_leads_to_the_member_that_is_set(string path, string outcome)
    {
        var thing = new SceneObject("Thing").Transform;
        var binding = new DriveableProperty_v2.FieldWithRemoteSettingsKey_v2 { target = thing, fieldPath = path };
        // ChildCount gets a whole number, so that the failure is about the property being
        // read-only and not about the type of the value.
        object value = path == "ChildCount" ? 5 : 5f;
        var error = Record.Exception(() => binding.SetValue(value));
        // Record.Exception returns null when nothing was thrown, so the outcome is either the
        // message or the new position, read back from the transform itself.
        Assert.Equal(outcome, error?.Message ?? thing.LocalPosition.ToString());
    }

    [Fact]
    public void Values_of_the_older_preference_file_carry_over()
    {
        var older = Kelvo.ToolKit.Remote.Legacy.LocalPrefs.Instance;
        older.SetInt("launches", 5);
        // The value set before Load must still be there after it.
        older.Load();
        var flag = false;
        // Asking for the number as a flag returns false and leaves a console line instead of
        // throwing.
        Assert.False(older.GetValue("launches", ref flag));
        Assert.Equal("LocalPrefs invalid cast GetValue 5", Host.Console[^1].Text);
        Assert.True(older.Save());
        Host.Restart();
        // After the restart the value is read through the newer LocalPrefs under the same name,
        // which shows that it was carried over by way of the saved file.
        Assert.Equal(5, LocalPrefs.GetInt("launches"));
    }
}
