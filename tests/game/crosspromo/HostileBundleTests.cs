using JollyDish.Tests.Remote;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CrossPromo;

namespace JollyDish.Tests.CrossPromo;

/// <summary>These banners would end the game, or make it hang, or take it away from the child.</summary>
public sealed class HostileBundleTests() : GameTest(draw: HeadlessHost.CanDraw)
{
    private const string Name = "google-prefab-evil-banner-a-1-en";

    /// <summary>
    /// What the link button has beside its picture, what lies beside the button, and why the bundle is refused. Without a reason, the
    /// banner is shown. Each banner has an intro of a minute.
    /// </summary>
    public static TheoryData<string, string, string> Bundles => new()
    {
        // Nothing in this banner tells that the game will crash.
        { "BoxCollider: { size: [500, 200, 0.01] }", "", "" },
        // The parental gate moves out of the way of the button that was tapped.
        { "BoxCollider: { size: [Infinity, 200, 0.01] }", "", "" },
        { "BoxCollider: { size: [900, NaN, 0.01] }", "", "" },
        // The letters of all captions have to find room in one texture.
        { "", $"{Caption('一', 1500)}, {Caption('瀀', 1500)}", "too many letters" },
        { "", List(11, i => Caption('一' + 28 * i, 28)), "too many letters" },
        { "", $"{Caption('a', 1, 1001)}, {Caption('b', 1, 1000)}", "too many letters" },
        // A caption writes its letters into a material without a texture.
        { "", "{ name: Text, with: { RichText: { text: a, sharedMaterial: Prefabs/MAP/Colours } } }", "text shader" },
        { "", "{ name: Text, with: { RichText: { text: a, sharedMaterials: [plain] } } }", "text shader" },
        // A copy of a script's object goes into the open scene.
        { "", "{ name: play, with: { ScenarioPlayer: {} }, children: [{ with: { Picture: { file: Pictures/Promo/DINOS } } }] }", "empty" },
        { "", "{ name: play, with: { ScenarioPlayer: {}, Picture: { file: Pictures/Promo/DINOS } } }", "empty" },
        // Long lists keep the game busy.
        { "", "{ name: Many, with: { SpriteRenderer: [{}, {}] } }", "only one" },
        { "", $$"""{ name: Many, with: { SpriteRenderer: { sharedMaterials: [{{List(21, _ => "plain")}}] } } }""", "too long" },
        { "", $$"""{ name: Many, with: { Animation: { clips: { {{List(21, i => $"c{i}: intro")}} } } } }""", "too long" },
    };

    [Theory]
    [MemberData(nameof(Bundles))]
    public void A_banner_is_refused_or_a_child_can_close_it_and_it_ends_the_game_only_once(string link, string beside, string why)
    {
        Cache(link, beside);
        var original = Load();
        if (why != "")
        {
            Assert.Null(original);
            Assert.Contains(Host.Errors, error => error.Contains(why));
            return;
        }
        var banner = original!.CreateBannerCopy("");
        StepOnSlowComputer(seconds: 7);
        Host.Tap(CrossConstants.CloseCompObjName);
        Host.StepSeconds(1);
        Assert.False(banner);

        original.CreateBannerCopy("");
        AppState.instance.parentalGateSvc = new ParentalGateService();
        Host.Tap(512, 384);
        Host.StepSeconds(1);
        var gate = Search.First<ParentalGateControllerUni>()!;
        Host.Tap(gate.Transform.FindDescendant("Close")!.SceneObject);
        Host.StepSeconds(1);
        Assert.False(gate);

        // The game crashes while the banner is new on the screen.
        Host.Restart();
        Assert.Null(Load());
    }

    [Fact]
    public void A_banner_that_was_shown_for_a_while_is_shown_again_although_the_game_crashed_later()
    {
        Cache(link: "", beside: "");
        Load()!.CreateBannerCopy("");
        Host.StepSeconds(20.1f);
        Host.Restart();
        Assert.NotNull(Load());
    }

    private static string Caption(int firstLetter, int different, int letters = 0)
    {
        var text = Enumerable.Range(0, Math.Max(letters, different)).Select(i => (char)(firstLetter + i % different));
        return $$"""{ name: Text, with: { RichText: { text: {{string.Concat(text)}} } } }""";
    }

    private static string List(int count, Func<int, string> item) => string.Join(", ", Enumerable.Range(0, count).Select(item));

    private static void Cache(string link, string beside) =>
        BundleCache.Store(Name, CrossBundleLoader.hashSet, StoreTest.Zip(
            ("intro.clip.yaml", "length: 60"),
            ("background.clip.yaml", "length: 1"),
            ("plain.material.yaml", "shader: SVG/Complex/HSV"),
            ("evil.yaml", $$"""
                children:
                  - name: CTRL
                    children:
                      - name: BANNER_CTRL
                        with: { Animation: { clips: [intro, background] } }
                        children:
                          - { name: button_open_app_link, with: { Picture: { file: Pictures/Promo/DINOS }, {{link}} } }
                          - { name: Beside, children: [{{beside}}] }
                """)));

    /// <summary>Loads the banner as after a start of the game. Returns null when it is refused.</summary>
    private PromoBannerOriginal? Load()
    {
        AddCamera();
        PromoBannerOriginal? original = null;
        var refused = false;
        CrossManager.instance.BundleManager.GetTemplateAsync(Name, Keep, _ => refused = true);
        WaitUntil(() => refused || original is { IsReady: true });
        return original;

        void Keep(PromoTemplateLoadEventArgs loaded)
        {
            var holder = new SceneObject("Banner");
            loaded.template!.Transform.SetParent(holder.Transform);
            original = holder.AddComponent<PromoBannerOriginal>();
        }
    }

    /// <summary>Each frame takes seven times as long as it should.</summary>
    private void StepOnSlowComputer(float seconds)
    {
        for (var end = Time.Real + seconds; Time.Real < end; Host.Step()) Host.Clock.Advance(6 * Time.FrameLength);
    }
}
