/*
 * Checks components that adapt a caption, a sign or a bubble to the language of the app or to new
 * words. Most tests put components on one shared caption with Add, choose the language with Speak,
 * which changes a global state, and read the caption back. A language set before the first step
 * tests how a component starts; one set later tests how it reacts to a change, often without a
 * further step, so the reaction must be immediate. The later tests cover filters, which change a
 * caption either when applied directly or through RichTextPostProcessing, which decides when a
 * pass is due.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.RichTextFilters;
using static Kelvo.ToolKit.Enums.VornAppUILang;

namespace JollyDish.Tests.Look;

public sealed class TextsByLanguageTests : GameTest
{
    /// <summary>
    /// The test framework creates a new instance for each case, so changes to the caption do not
    /// carry over.
    /// </summary>
    private readonly RichText caption;

    public TextsByLanguageTests() => caption = new SceneObject("Caption").AddComponent<RichText>();

    private static void Speak(VornAppUILang language) => AppState.instance.currentLang = language;

    /// <summary>
    /// Fields that prepare sets are filled during AddComponent; those set on the returned component
    /// come later, but still before the next step.
    /// </summary>
    private T Add<T>(Action<T>? prepare = null) where T : Component => caption.SceneObject.AddComponent<T>(c => prepare?.Invoke(c));

    /// <summary>
    /// Gender belongs to the word in its language: Banana is HE in Russian and SHE in German. Null
    /// stands for a language without genders, where tag and name must stay untouched.
    /// </summary>
    [Theory]
    [InlineData(ru, "Apple", "IT")]
    [InlineData(ru, "Carrot", "SHE")]
    [InlineData(ru, "Banana", "HE")]
    [InlineData(de, "Banana", "SHE")]
    [InlineData(es, "Mushroom", "HE")]
    [InlineData(en, "Apple", null)]
    [InlineData(ptBR, "Apple", null)]
    public void Both_editions_know_the_gender(VornAppUILang language, string food, string? gender)
    {
        Speak(language);
        Add<JD1_SexTagger>().thisGameElement = Enum.Parse<JD1_GameElements>(food);
        // With useOwnerName this edition writes to the name of the object and the other one to its
        // tag, so both results can be checked on one caption.
        Add<JD2_SexTagger>(t => t.useOwnerName = true).thisGameElement = Enum.Parse<JD2_GameElements>(food);
        Host.Step();
        Assert.Equal((gender ?? "Untagged", gender ?? "Caption"), (caption.SceneObject.Tag, caption.Name));

        var analyzer = new Kelvo.ToolKit.Actions.WJ_SpecificTagAnalyzer { goWithSex = caption.SceneObject, storeTag = "" };
        analyzer.Enter();
        // The analyzer has to answer something even for an untagged object, and falls back to HE.
        Assert.Equal(gender ?? "HE", analyzer.storeTag.Value);
    }

    [Theory]
    [InlineData(ru, "RU")]
    [InlineData(tr, "en")]
    public void The_child_of_the_language_is_shown(VornAppUILang language, string shown)
    {
        Speak(language);
        // RU starts hidden and en shown, so the Russian row needs both switched. Turkish has no
        // child and falls back to en. Single fails if both or neither are shown.
        SceneObject[] children = [Child(caption.SceneObject, "RU", active: false), Child(caption.SceneObject, "en")];
        Add<Omnix_SwitchLangOnObject>();
        Host.Step();
        Assert.Equal(shown, children.Single(child => child.ActiveSelf).Name);
    }

    [Theory]
    [InlineData(ru, "ru", 100)]
    [InlineData(ja, "", 30)]
    public void A_title_shows_the_letter_of_its_language_and_is_smaller_where_letters_are_large(
        VornAppUILang language, string shown, float size)
    {
        Speak(language);
        SceneObject[] letters = [Child(caption.SceneObject, "en"), Child(caption.SceneObject, "ru", active: false)];
        // German is listed with null, which must not break the switching. Unlike the children
        // above, letters have no fallback: in Japanese none is shown and the joined names are
        // empty.
        Add<Omnix_LetterSwitch>(s => s.langLetters = new() { [en] = letters[0], [ru] = letters[1], [de] = null });
        Add<Omnix_CKJgameName>();
        Host.Step();
        Assert.Equal((shown, size),
            (string.Concat(letters.Where(letter => letter.ActiveSelf).Select(letter => letter.Name)), caption.FontSize));
    }

    [Fact]
    public void In_the_fourth_edition_a_language_without_a_record_keeps_the_sizes_of_the_one_before()
    {
        Add<JD4_QV_SetRichTextParams>(sizes => sizes.parameters = [new(ru) { fontSize = 60, line = 5 }]);
        Host.Step();
        // English comes first with the original 100 and 0, and again after Russian, where it must
        // keep 60 and 5. The language before decides, not a stored original.
        foreach (var (language, size, line) in ((VornAppUILang, float, float)[])[(en, 100, 0), (ru, 60, 5), (en, 60, 5)])
        {
            Speak(language);
            Assert.Equal((size, line), (caption.FontSize, caption.LineSpacing));
        }
    }

    [Fact]
    public void A_record_can_change_the_line_spacing_alone_and_ends_automatic_sizing_for_good()
    {
        caption.AutoSize = true;
        Add<QV_SetRichTextParams>(sizes =>
        {
            // With onlyLine the size 60 and the interval 3 of the record are ignored, so 100 and 0
            // stay throughout.
            sizes.onlyLine = true;
            sizes.parameters = [new() { language = ru, fontSize = 60, line = 5, characterInterval = 3, DisableAutoSize = "YES" }];
        });
        Host.Step();
        // Back in English the line spacing returns to 0, but automatic sizing stays off: that part
        // of the record is not undone.
        foreach (var (language, line, autoSize) in ((VornAppUILang, float, bool)[])[(en, 0, true), (ru, 5, false), (en, 0, false)])
        {
            Speak(language);
            Assert.Equal((100, line, 0, autoSize), (caption.FontSize, caption.LineSpacing, caption.CharacterSpacing, caption.AutoSize));
        }
    }

    [Fact]
    public void Records_are_found_for_regional_codes_and_others_fall_back()
    {
        var sizes = Add<QV_SetRichTextParams>();
        sizes.parameters =
        [
            new() { language = zhTW, fontSize = 40 }, new() { language = ptBR, fontSize = 50, line = 5 }, new() { language = de, line = 7 },
        ];
        Host.Step();
        (VornAppUILang, float, float)[] expected = [(zhTW, 40, 0), (ptBR, 50, 5), (de, 50, 7), (enGB, 100, 0)];
        foreach (var (language, size, line) in expected)
        {
            Speak(language);
            Assert.Equal((size, line), (caption.FontSize, caption.LineSpacing));
        }
        // Once destroyed, the component must no longer listen: Chinese would otherwise set 40.
        EngineObject.DestroyNow(sizes);
        Speak(zhTW);
        Assert.Equal(100, caption.FontSize);
    }

    [Fact]
    public void Without_a_preset_for_the_language_a_caption_keeps_its_look()
    {
        Add<LocalizedText>(text => text.Term = "MENU");
        Add<RichTextLocalize>(l =>
        {
            l.presets = [new() { name = "small", richTextData = """{"fontSize": 60}""" }];
            l.langRichTexts = [new() { lang = ru, presetName = "small" }];
        });
        // The preset is taken on for Russian and not taken back for English, so the last size
        // stays at 60.
        foreach (var (language, size) in ((VornAppUILang, float)[])[(en, 100), (ru, 60), (en, 60)])
        {
            Speak(language);
            Assert.Equal(size, caption.FontSize);
        }
    }

    [Fact]
    public void Presets_and_materials_follow_the_language_in_the_gallery()
    {
        Host.Load("LANGUAGES");
        var preset = Host.Find("Preset").GetComponent<RichText>()!;
        var dressed = Host.Find("Material by language").GetComponent<RichText>()!;
        Assert.Equal((130f, "Colors", "Rounded Shadow"), (preset.FontSize, preset.Text, dressed.SharedFontMaterial.Name));
        // The scene is not loaded again and no step follows, so objects already on show must
        // change at once.
        Speak(ru);
        Assert.Equal((160f, "Цвета", "Rounded Outline"), (preset.FontSize, preset.Text, dressed.SharedFontMaterial.Name));
        Assert.Equal("Rounded Shadow", Host.Find("Material by font").GetComponent<RichText>()!.SharedFontMaterial.Name);
        AssertSilent();
    }

    [Fact]
    public void A_sign_with_a_material_for_one_language_wears_its_own_in_the_others()
    {
        var sign = Card("Sign", 0, 0, 100, 100).GetComponent<MeshRenderer>()!;
        var own = sign.SharedMaterial!;
        var russian = new Material(Shaders.Picture);
        sign.SceneObject.AddComponent<SetMaterialByLanguage>(s => s.languageMaterials = new() { [ru] = russian });
        // Russian comes twice and is followed each time by a language without an entry. The sign
        // must remember the material it wore at first, and must not take the Russian one for its
        // own.
        foreach (var (language, material) in ((VornAppUILang, Material)[])[(ru, russian), (en, own), (ru, russian), (de, own)])
        {
            Speak(language);
            Assert.Same(material, sign.SharedMaterial);
        }
    }

    [Theory]
    [InlineData("Material by font", "Rounded Shadow")]
    [InlineData("Material by language", "Rounded Outline")]
    public void A_caption_that_chooses_its_material_can_fade(string name, string material)
    {
        Host.Load("LANGUAGES");
        var chooser = Host.Find(name);
        // The fade to 0 comes before the change of language. Whatever material is worn afterwards
        // has to take over the alpha, or the invisible caption would reappear.
        Fading.FadeColor(chooser, 0);
        Speak(ru);
        Host.Step(2);
        var worn = chooser.GetComponent<RichText>()!.SharedFontMaterial;
        Assert.Equal((material, 0f), (worn.SourceName(), worn.Color.a));
    }

    [Fact]
    public void A_material_that_is_named_like_the_usual_one_is_worn_too()
    {
        var usual = caption.SharedFontMaterial;
        // The copy carries the same name as the material already worn, so the two can be told
        // apart only by reference, not by name.
        var own = new Material(usual);
        Add<JollyDishes.SetRichTextMaterial>(m => m.materials = [own]);
        Host.Step(2);
        Assert.Same(own, caption.SharedFontMaterial);
    }

    [Fact]
    public void A_title_that_is_hidden_for_its_fade_in_does_not_appear_with_its_first_material()
    {
        Add<JollyDishes.SetRichTextMaterial>(m => m.materials = [Assets.Load<Material>("Fonts/Rounded Shadow")]);
        // The caption is made invisible before the first step, when the component has not yet put
        // on its material. The alpha of 0 has to survive that first change.
        Fading.FadeColor(caption.SceneObject, 0);
        Host.Step(2);
        Assert.Equal(("Rounded Shadow", 0f), (caption.SharedFontMaterial.SourceName(), caption.SharedFontMaterial.Color.a));
    }

    [Fact]
    public void The_bubble_shows_new_words_for_five_seconds_or_until_the_gate()
    {
        Host.Load("LANGUAGES");
        Host.Find("Clock").SetActive(false);
        var bubble = Host.Find("Bubble").GetComponent<Image>()!;
        var watched = Host.Find("Watched").GetComponent<RichText>()!;
        watched.Text = "A message that is much too long for one line of this bubble";
        // The two waits add up to 5.1 seconds and so enclose the limit of five.
        Host.StepSeconds(4.9f);
        // The message is too long for the bubble, whose width stops at 900.
        Assert.Equal((true, 900f), (bubble.Enabled, bubble.Area.width));
        Host.StepSeconds(0.2f);
        Assert.False(bubble.Enabled);

        watched.Text = "Oh";
        Host.Step(3);
        Assert.True(bubble.Enabled && bubble.Area.width < 300);
        // Only a few steps have passed since the new words, so it is the message that hides the
        // bubble here and not the five seconds.
        Messenger.Dispatch(AMEvents.pgShowUIView, true);
        Host.Step(3);
        Assert.False(bubble.Enabled);
    }

    /// <summary>
    /// Both rows start with a padding of 80: 300 - 220 with a fixed width for the words, and 80 - 0
    /// where the words size themselves.
    /// </summary>
    [Theory]
    [InlineData(300, 220, FitMode.Unconstrained)]
    [InlineData(80, 0, FitMode.PreferredSize)]
    public void A_bubble_keeps_its_padding_around_words_that_are_not_anchored_to_it(float width, float wordsWidth, FitMode wordsFit)
    {
        var bubble = Child(new SceneObject("Interface").AddComponent<Canvas>().SceneObject, "Bubble").AddComponent<Image>();
        var words = Child(bubble.SceneObject, "Words").AddComponent<RichTextUI>();
        ((Rectangle)bubble.Transform).SizeDelta = new(width, 130);
        ((Rectangle)words.Transform).SizeDelta = new(wordsWidth, 100);
        words.SceneObject.AddComponent<SizeFitter>().Horizontal = wordsFit;
        bubble.SceneObject.AddComponent<SizeFitter>().Horizontal = FitMode.PreferredSize;
        bubble.SceneObject.AddComponent<QV_SetErrorText>(b => b.text = caption.SceneObject);
        // Short, long and short again, so the bubble must shrink as well as grow, and the padding
        // must not add up from one message to the next.
        foreach (var message in (string[])["Oh", "No connection", "Oh"])
        {
            caption.Text = message;
            Host.Step(3);
            Assert.Equal(words.PreferredWidth, words.Area.width, 0.1f);
            Assert.Equal(words.PreferredWidth + 80, bubble.Area.width, 0.1f);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Two_captions_are_centred_on_their_button_also_when_it_grows_from_nothing(float firstSize)
    {
        var button = new SceneObject("Button");
        caption.Transform.SetParent(button.Transform);
        var lower = Child(caption.SceneObject, "Lower").AddComponent<RichText>();
        caption.Text = "H";
        lower.Text = "H";
        lower.Transform.LocalPosition = new(0, -200);
        button.Transform.Position = new(50, 300);
        button.AddComponent<BoxCollider2D>().Offset = new(0, 20);
        // At size 0 the button has no extent to centre on, so a place worked out only at the start
        // would be wrong once it has grown. The captions have to be centred again.
        button.Transform.LocalScale = new(firstSize, firstSize, 1);
        Add<QJ_SetTextOnCenter>(c => c.TextControl = button.Transform);
        Host.Step(2);
        button.Transform.LocalScale = Vector3.One;
        Host.Step(2);
        // The centre is that of the collider, 300 + 20 = 320. It must lie midway between the top
        // of the upper caption and the bottom of the lower one, so the pair is centred as one
        // block.
        Assert.Equal(320, (caption.Bounds.Max.y + lower.Bounds.Min.y) / 2, 1f);
        Assert.Equal(0, caption.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Single ignores the language. PerLanguage takes the entry for none when the language is
    /// missing, as for German. CustomSet takes the first set that contains the language, so French
    /// gets 50 and not 60, and otherwise the set with none.
    /// </summary>
    [Theory]
    [InlineData(Mode.Single, fr, 10)]
    [InlineData(Mode.PerLanguage, hi, 30)]
    [InlineData(Mode.PerLanguage, de, 20)]
    [InlineData(Mode.CustomSet, fr, 50)]
    [InlineData(Mode.CustomSet, ru, 40)]
    public void A_filter_chooses_its_data(Mode mode, VornAppUILang language, float size)
    {
        Speak(language);
        var filter = Add<FontSizeFilter>();
        filter.mode = mode;
        filter.singleData = Size(10);
        filter.langDataDictionary = new() { [none] = Size(20), [hi] = Size(30) };
        filter.languageSetData = [Set(40, none), Set(50, de, fr), Set(60, fr)];
        // A clone is applied instead of the filter itself, so the dictionary and the sets must
        // survive cloning.
        EngineObject.Clone(filter).Apply(caption);
        Assert.Equal(size, caption.FontSize);

        static FontSizeFilter.Data Size(float size) => new() { FontSize = size };
        static FontSizeFilter.LanguageSetData Set(float size, params VornAppUILang[] set) =>
            new() { LanguageSet = set, FilterData = Size(size) };
    }

    [Theory]
    [InlineData(Mode.PerLanguage)]
    [InlineData(Mode.CustomSet)]
    public void A_filter_without_data_for_the_language_changes_nothing(Mode mode)
    {
        Speak(en);
        var russian = new FontSizeFilter.Data { FontSize = 40 };
        var filter = Add<FontSizeFilter>();
        filter.mode = mode;
        // Neither collection has an entry for none, so English finds no fallback and the size
        // stays at 100.
        filter.langDataDictionary = new() { [ru] = russian };
        filter.languageSetData = [new() { LanguageSet = [ru], FilterData = russian }];
        filter.Apply(caption);
        Assert.Equal(100, caption.FontSize);
    }

    [Fact]
    public void A_caption_that_the_game_has_moved_gets_its_place_back_with_new_words_only()
    {
        var filter = Add<PositionFilter>(f => f.singleData = new() { Position = new(0, -20) });
        Add<RichTextPostProcessing>(p => p.filters = [filter]);
        Host.Step();
        caption.Transform.LocalPosition = new(100, 200);
        // A new colour changes the caption but not its words, so it must not trigger a pass that
        // would pull the caption back.
        caption.Color = Color.Red;
        Host.Step();
        Assert.Equal(new Vector3(100, 200), caption.Transform.LocalPosition);
        caption.Text = "New";
        Host.Step();
        Assert.Equal(new Vector3(0, -20), caption.Transform.LocalPosition);
    }

    [Fact]
    public void An_outline_stays_when_the_caption_gets_the_material_for_its_font()
    {
        var filter = Add<TextOutlineFilter>(f => f.singleData = new() { Color = Color.Red, Size = 0.2f });
        Add<RichTextPostProcessing>(p => p.filters = [filter]);
        Add<SetRichTextMaterial>(m => m.materials = [Assets.Load<Material>("Fonts/Rounded Shadow")]);
        // The filter and the choice of material both act within these steps. Whichever comes last,
        // the red outline must be on the material that is finally worn.
        Host.Step(2);
        var worn = caption.SharedFontMaterial;
        Assert.Equal(("Rounded Shadow", Color.Red), (worn.SourceName(), worn.GetColor("_OutlineColor")));
    }

    [Fact]
    public void A_change_gives_one_pass_also_after_a_filter_has_failed()
    {
        var counter = Add<CountingFilter>();
        var strike = Add<StrikeColorInTagFilter>(f => f.singleData = new() { color = new(0.2f, 0.4f, 0.6f) });
        // The empty place in the list must be skipped.
        var driver = Add<RichTextPostProcessing>(p => p.filters = [counter, null, strike]);
        Host.Step();
        counter.Fails = true;
        // The exception has to reach the caller, and the pass it cut short must not stop later
        // changes from being handled.
        Assert.Throws<InvalidOperationException>(driver.ApplyFilters);
        counter.Fails = false;
        counter.Passes = 0;
        caption.Text = "<s>old</s> 1 < 2";
        Host.Step(3);
        // The second filter rewrites the text itself, which must not count as a new change: one
        // pass in three steps. The colour parts 0.2, 0.4 and 0.6 of 255 are 51, 102 and 153, or
        // 33, 66 and 99 in hex.
        Assert.Equal((1, "<s color=#336699>old</s> 1 < 2"), (counter.Passes, caption.Text));
        Add<RemoveTagsFilter>().Apply(caption);
        // A lone < does not open a tag and must be left in the text.
        Assert.Equal("old 1 < 2", caption.Text);
    }

    [Fact]
    public void Filters_follow_the_language_even_when_the_words_stay_the_same()
    {
        Add<LocalizedText>(text => text.Term = "CATEGORIES/PUZZLES");
        var filter = Add<CountingFilter>();
        Add<RichTextPostProcessing>(p => p.filters = [filter]);
        Host.Step(2);
        var words = caption.Text;
        var passes = filter.Passes;
        Speak(de);
        Host.Step(2);
        // The term reads the same in both languages, so a comparison of words would miss the
        // change. Exactly one more pass is expected.
        Assert.Equal((words, passes + 1), (caption.Text, filter.Passes));
    }

    [Fact]
    public void The_warp_lifts_the_middle_and_tilts_the_rising_half()
    {
        caption.Text = "HH H HH";
        // The positions are copied, since Apply moves the vertices of the caption.
        var flat = caption.Vertices.ToArray();
        Add<WarpTextFilter>(f => f.singleData = new()).Apply(caption);
        // Each visible letter has four vertices and spaces have none, so 8 begins the middle H and
        // 16 the last one.
        Assert.Equal(70, caption.Vertices[8].y - flat[8].y, 0.5f);
        // In the first letter the right side must be higher than the left, in the last one lower,
        // as on an arch.
        Assert.True(caption.Vertices[3].y > caption.Vertices[0].y + 5);
        Assert.True(caption.Vertices[19].y < caption.Vertices[16].y - 5);
    }

    private sealed class CountingFilter : RichTextFilter
    {
        public int Passes;
        public bool Fails;

        public override string FilterTitle => "";
        /// <summary>
        /// A failing call throws before anything is added, so Passes counts completed calls only.
        /// </summary>
        public override void Apply(RichTextBase caption) => Passes += Fails ? throw new InvalidOperationException() : 1;
    }
}
