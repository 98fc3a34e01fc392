/*
 * These tests check the widgets that change a scene object when the application's language
 * changes: shown children, position, renderers, textures, meshes and text spacing; a last one
 * covers texts that share a size. A test usually attaches a switcher to `home` through a
 * configuring callback, assigns `AppState.instance.currentLang` and reads the scene back. The
 * language is shared state that lives outside the test class, so the constructor sets it to
 * English before a test begins. Many cases turn on what happens when the chosen language has no
 * entry of its own.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

using static VornAppUILang;

public sealed class SwitcherTests : GameTest
{
    private readonly SceneObject home;

    public SwitcherTests()
    {
        RemoteFile.StartServices();
        AppState.instance.currentLang = en;
        home = new("Logo");
    }

    /// <summary>
    /// Names each child after its language, so that `Shown` can report languages simply by reading
    /// names. The same objects serve as values of the returned dictionary, which the switchers take
    /// as their table.
    /// </summary>
    private VornAppUILangAndSceneObjectDictionary Objects(params VornAppUILang[] languages)
    {
        VornAppUILangAndSceneObjectDictionary objects = [];
        foreach (var language in languages)
            objects[language] = Child(home, language.ToString());
        return objects;
    }

    /// <summary>
    /// Joins the names of the active children in child order: one visible child gives "en", two
    /// would give "en ru", none gives an empty string. A comparison with a single name therefore
    /// also proves that the others are hidden.
    /// </summary>
    private string Shown => string.Join(' ', home.Transform.Children.Where(c => c.SceneObject.ActiveSelf).Select(c => c.Name));

    /// <summary>
    /// French has no object in either case. Without `uniMode` the English one is expected to stand
    /// in for it; with `uniMode` it is the one stored under `none`.
    /// </summary>
    [Theory]
    [InlineData(false, "en", "ru", "en")]
    [InlineData(true, "en", "ru", "none")]
    public void One_object_of_several_is_that_of_the_language(bool uniMode, string atFirst, string own, string otherwise)
    {
        home.AddComponent<ObjectLangSwitcher>(s =>
        {
            s.langObjects = Objects(en, ru, none);
            s.uniMode = uniMode;
        });
        Assert.Equal(atFirst, Shown);
        AppState.instance.currentLang = ru;
        Assert.Equal(own, Shown);
        AppState.instance.currentLang = fr;
        Assert.Equal(otherwise, Shown);
    }

    [Fact]
    public void Lists_of_objects_fall_back_to_their_own_default_and_leave_others_in_peace_without_one()
    {
        var objects = Objects(en, ru);
        home.AddComponent<LanguageBasedObjectSwitcher>(s =>
        {
            s.DefaultLanguage = ru;
            // The null beside each real object checks that a gap in a list doesn't stop the rest
            // from being switched.
            foreach (var (language, shown) in objects)
                s.LocalizedObjects[language] = new() { Value = [shown, null] };
        });
        Host.Step();
        Assert.Equal("en", Shown);
        AppState.instance.currentLang = fr;
        Assert.Equal("ru", Shown);

        // With `none` as the default and no list for German, nothing is left to show, so `Shown`
        // becomes empty. The position switcher added afterwards must still move to x = 5 in the
        // same language change, and exactly one error may have been logged by then.
        home.GetComponent<LanguageBasedObjectSwitcher>()!.DefaultLanguage = none;
        var later = new SceneObject("Later").AddComponent<PositionLangSwitcher>(s =>
            s.localPositions = new() { [none] = default, [de] = new(5, 0, 0) });
        AppState.instance.currentLang = de;
        Assert.Equal(("", 5), (Shown, later.Transform.LocalPosition.x));
        Assert.Single(Host.Errors);

        EngineObject.DestroyNow(later);
        // The switcher must recover from having had nothing to show: a language with a list brings
        // its object back.
        AppState.instance.currentLang = en;
        Assert.Equal("en", Shown);
    }

    [Fact]
    public void Places_and_renderers_follow_the_language()
    {
        home.AddComponent<PositionLangSwitcher>(s => s.localPositions = new() { [en] = new(1, 0, 0), [ru] = new(2, 0, 0) });
        var objects = Objects(en, ru);
        foreach (var o in objects.Values)
            o!.AddComponent<MeshRenderer>();
        home.AddComponent<RendererLangSwitcher>(s =>
        {
            s.activateRendererCurrLang = new() { [en] = objects[en] };
            s.deactivateRendererCurrLang = new() { [ru] = objects[ru] };
        });

        // French has no entry in any of the tables. The position is expected at 1, as in the
        // English row before it, while the renderer activated for English goes off and the one
        // deactivated for Russian stays on.
        foreach (var (language, x, english, notRussian) in new[] { (ru, 2f, false, false), (en, 1f, true, true), (fr, 1f, false, true) })
        {
            AppState.instance.currentLang = language;
            Assert.Equal((x, english, notRussian),
                (home.Transform.LocalPosition.x, objects[en]!.GetComponent<MeshRenderer>()!.Enabled,
                    objects[ru]!.GetComponent<MeshRenderer>()!.Enabled));
        }
    }

    [Fact]
    public void Textures_and_meshes_are_the_languages_own_else_those_for_all_else_the_default_languages()
    {
        // The files must exist before the switchers look for them. Logo has French, English and
        // `uni` variants, Sign only an English one, and Store only a `uni` one in the platform's
        // folder, which is why its switcher gets `splitPlatform`.
        foreach (var name in new[]
        {
            "Textures/Logo_fr", "Textures/Logo_uni", "Textures/Logo_uni_Alpha", "Textures/Logo_en", "Textures/Sign_en"
        })
            Author($"resources/UI/{name}.png", new Texture(1, 1).EncodePng());
        Author("resources/android/google/UI/Textures/Store_uni.png", new Texture(1, 1).EncodePng());
        Author("resources/UI/Meshes/Logo_uni_mesh.mesh.yaml", "quad: [7, 7]");
        Author("resources/Settings/PrjSettings.data.yaml", "{ type: PrjSettings, platformSettings: { android: { AppStore: google } } }");

        var logo = Dress(home);
        var sign = Dress(new("Sign"));
        var store = Dress(new("Store"));
        var both = Dress(new("Logo"));
        home.AddComponent<TextureLangSwitcher>();
        sign.SceneObject.AddComponent<TextureLangSwitcher>();
        store.SceneObject.AddComponent<TextureLangSwitcher>(s => s.splitPlatform = true);
        both.SceneObject.AddComponent<MeshLangSwitcher>();
        // Cloned once the switcher is in place, because the copy has to follow later changes of
        // language by itself.
        var copy = EngineObject.Clone(logo);

        // German has no Logo texture, so `Logo_uni` is expected there, while Sign, without a `uni`
        // variant, keeps `Sign_en` throughout. English comes after German on purpose: `_AlphaMap`,
        // filled by `Logo_uni_Alpha`, must be empty again by then.
        foreach (var (language, expected) in new[] { (fr, "Logo_fr"), (de, "Logo_uni"), (en, "Logo_en") })
        {
            AppState.instance.currentLang = language;
            Assert.Equal([expected, expected, "Sign_en", "Store_uni", "Logo_uni"],
                new[] { logo, copy, sign, store, both }.Select(r => r.Material!.MainTexture!.Name));
            Assert.Equal(expected == "Logo_uni" ? "Logo_uni_Alpha" : null, logo.Material!.GetTexture("_AlphaMap")?.Name);
        }
        // Seven is the width written into the mesh file above, so this shows that the authored
        // mesh was really loaded.
        Assert.Equal(7, both.GetComponent<MeshFilter>()!.SharedMesh!.Bounds.Size.x);
        Assert.Empty(Host.Errors);

        static MeshRenderer Dress(SceneObject o)
        {
            var renderer = o.AddComponent<MeshRenderer>();
            renderer.SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha");
            return renderer;
        }
    }

    [Theory]
    [InlineData(zh, 4, 4)]
    [InlineData(en, -8, 0)]
    public void Asian_texts_are_set_wider(VornAppUILang language, float line, float character)
    {
        AppState.instance.currentLang = language;
        var text = home.AddComponent<RichText>();
        home.AddComponent<AsianLanguagesText>(a => a.text = text).TryApplyAsianSpacing();
        Assert.Equal((line, character), (text.LineSpacing, text.CharacterSpacing));
    }

    [Fact]
    public void Texts_that_shrink_share_the_smallest_size()
    {
        // The short text would fit its box at a larger size, so equal sizes can only come from the
        // widget. The list it receives also holds a null and an object without text, which it must
        // pass over.
        RichText[] texts = [ShrinkingText("a"), ShrinkingText("a much longer text that must shrink a lot")];
        home.AddComponent<UniversalTextAdaptiveSize>(s =>
            s.textObjects = [null, Child(home, "Picture"), .. texts.Select(t => t.SceneObject)]);
        Host.Step();
        // A size of at most 70 lies below the `MaxSize` of 80 and proves that the long text did
        // shrink.
        Assert.InRange(texts[1].RenderedSize, 10, 70);
        Assert.Equal(texts[1].RenderedSize, texts[0].RenderedSize, 0.5f);
    }

    private RichText ShrinkingText(string text) => Child(home, "Text").AddComponent<RichText>(t =>
    {
        t.Text = text;
        t.BoxSize = new(300, 100);
        t.AutoSize = true;
        t.MaxSize = 80;
    });
}
