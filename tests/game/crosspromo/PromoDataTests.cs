/*
 * Checks the data behind the promotion and the measuring of its pictures: the catalogue, country
 * lists, bundle names and remote settings, then the places of icons, banners and close buttons.
 * The data tests feed in a short text and compare the result written as one line. The layout tests
 * build a small tree of objects, add the component under test last or clone a template, and step
 * the Host until it has done its work. Remote settings must be written before the services start,
 * and are read a few frames later.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.CrossPromo;

public sealed class PromoDataTests : GameTest
{
    [Theory]
    [InlineData(VornAppUILang.en, "sea dinos")]
    [InlineData(VornAppUILang.ru, "")]
    [InlineData(VornAppUILang.none, "")]
    public void The_catalogue_promotes_each_usable_app_once_in_its_order(VornAppUILang language, string apps)
    {
        // Only sea and dinos survive for English, in the order of the tags and not of the bundles.
        // The tags jollydish and unknown fall out although their bundles are formed like that of
        // dinos; cars and cats fail by their icon code, music by its languages. The repeated sea
        // and the null add nothing.
        var state = CrossPromoState.CreateFromServerResponce($$"""
            { "_priorities": [
                { "_lang": 950, "_tags": ["sea"] },
                { "_lang": 0, "_tags": ["sea", "jollydish", "unknown", "cars", "cats", "music", "space", "dinos", "sea", null] },
                { "_lang": 2, "_tags": null }],
              "_bundles": [null, {{App("dinos")}}, {{App("sea")}}, {{App("jollydish")}}, {{App("unknown")}}, {{App("cars", "a-3")}},
                {{App("cats", "../a-1")}}, {{App("music", languages: "8")}}] }
            """)!;
        Assert.Equal(apps, string.Join(' ', state.GetPromoTagsListForLanguage(language).Select(app => app.AppTag)));

        static string App(string tag, string code = "a-1", string languages = "1, 2") =>
            $$"""{ "_appTag": "{{tag}}", "_icoBundleCode": "{{code}}", "_bannerBundleCode": "a-1", "_languages": [{{languages}}] }""";
    }

    /// <summary>
    /// An empty list allows every country tried here. A list without UN allows the countries it
    /// names, and UN as well: 276 is read as DE. With UN in it the list excludes the others it
    /// names, so UN and US leave UN and DE, while UN alone or with 0 leaves nothing. An entry like
    /// "US, UN" counts as no country.
    /// </summary>
    [Theory]
    [InlineData("", "UN US DE")]
    [InlineData("'UN'", "")]
    [InlineData("'UN', 'US'", "UN DE")]
    [InlineData("'276', 'nowhere'", "UN DE")]
    [InlineData("'US, UN'", "UN")]
    [InlineData("'UN', '0'", "")]
    public void A_list_of_countries_limits_or_excludes(string list, string available)
    {
        // The rows use single quotes to stay readable, and these become the double quotes of JSON
        // here.
        var app = RecordJson.Read<AppCountriesInfo>($"{{ '_google': [{list}] }}".Replace('\'', '"'))!;
        VornAppCountryCode[] countries = [VornAppCountryCode.UN, VornAppCountryCode.US, VornAppCountryCode.DE];
        Assert.Equal(available, string.Join(' ', countries.Where(app.IsAvailableInCountry)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_close_button_is_hidden_only_until_its_animation_plays(bool isAnimated)
    {
        new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        var banner = EngineObject.Clone(Assets.Load<SceneObject>(CrossConstants.CloseCtrlTemplatePath)!);
        var button = banner.GetComponentInChildren<PromoBannerCloseBtn>(includeInactive: true)!;
        // The animation has to be gone before Refresh runs, since Refresh decides by it whether
        // the button starts at scale 0 or 1.
        if (!isAnimated) EngineObject.DestroyNow(button.GetComponent<Animation>());
        button.Refresh(bannerTop: -1, bannerHeight: -1);
        Assert.Equal(isAnimated ? 0 : 1, button.Transform.GetChild(0).LocalScale.x);
    }

    [Fact]
    public void In_an_upright_window_the_close_button_stands_on_the_banner_if_there_is_room()
    {
        Host.Resize(600, 1100);
        var camera = AddCamera();
        var banner = EngineObject.Clone(Assets.Load<SceneObject>(CrossConstants.CloseCtrlTemplatePath)!);
        var button = banner.GetComponentInChildren<PromoBannerCloseBtn>(includeInactive: true)!;
        EngineObject.DestroyNow(button.GetComponent<Animation>());
        var place = Host.Find(CrossConstants.CloseWidgetObjName).GetComponent<Renderer>()!;
        // There is room above this banner, so the lower edge of the button rests on the banner's
        // top at 100.
        button.Refresh(bannerTop: 100, bannerHeight: 1000);
        Assert.Equal(100, place.Bounds.Min.y, 0.1f);
        // This banner reaches from the upper to the lower edge of the view. Nothing is free above
        // it, so the button moves down until its own top meets the edge.
        button.Refresh(bannerTop: camera.Size, bannerHeight: 2 * camera.Size);
        Assert.Equal(camera.Size, place.Bounds.Max.y, 0.1f);
        var usualHeight = place.Bounds.Size.y;
        // Beside a banner one unit high the button shrinks to a third of the height it had before.
        button.Refresh(bannerTop: 0, bannerHeight: 1);
        Assert.Equal(usualHeight / 3, place.Bounds.Size.y, 0.1f);
    }

    [Fact]
    public void A_default_banner_whose_content_begins_hidden_shows_it_once_it_fits()
    {
        AddCamera();
        var banner = EngineObject.Clone(Assets.Load<SceneObject>(CrossConstants.DefaultBannerUri)!);
        var content = banner.Transform.Find("Content")!.SceneObject;
        // Hidden before the first frame, the content can be turned on by nothing but the banner's
        // own work in the step that follows.
        content.SetActive(false);
        Host.Step();
        Assert.True(content.ActiveInHierarchy);
    }

    [Fact]
    public void An_icon_fills_its_place_whatever_place_and_scale_its_container_had()
    {
        var holder = new SceneObject("Icon");
        var container = Child(Child(holder, "dinos"), "CTRL").Transform;
        container.LocalPosition = new(30, 20, 0);
        container.LocalScale = new(0.5f, 0.5f, 1);
        var anchors = Child(container.SceneObject, "Bounds");
        var leftTop = Child(anchors, "left_top").Transform;
        var rightBottom = Child(anchors, "right_bottom").Transform;
        // The corners lie 400 by 200 apart. The icon is enlarged twice to 800 by 400 and centred
        // on the origin, so the container's offset of 30, 20 and its scale of 0.5 leave no trace
        // in the result.
        leftTop.LocalPosition = new(100, 200, 0);
        rightBottom.LocalPosition = new(500, 0, 0);
        var original = holder.AddComponent<PromoIconOriginal>();
        Host.StepUntil(() => original.IsReady);
        Assert.Equal((new Vector3(-400, 200, 0), new Vector3(400, -200, 0)), (leftTop.Position, rightBottom.Position));
    }

    /// <summary>
    /// The card reaches from 150 down to -150. The link's picture is 40 high around -100, so its
    /// lower edge is at -120 and the height is 150 + 120 = 270, whether the picture is on the
    /// button or on its child. Without a picture the full 300 of the card count. The container's
    /// scale of 0.5 does not enter the size.
    /// </summary>
    [Theory]
    [InlineData("Look", 270)]
    [InlineData(CrossConstants.BannerOpenAppLinkName, 270)]
    [InlineData(null, 300)]
    public void A_banner_is_measured_down_to_the_picture_of_its_link_button(string? picture, float height)
    {
        var holder = new SceneObject("Banner");
        var art = Child(Child(holder, "dinos"), "CTRL");
        art.Transform.LocalPosition = new(30, 20, 0);
        art.Transform.LocalScale = new(0.5f, 0.5f, 1);
        AddLook(Child(art, "Card"), 400, 300);
        var link = Child(art, CrossConstants.BannerOpenAppLinkName);
        link.Transform.LocalPosition = new(0, -100, 0);
        Child(link, "Look");
        if (picture != null) AddLook(Host.Find(picture), 100, 40);
        var original = holder.AddComponent<PromoBannerOriginal>();
        Host.StepUntil(() => original.IsReady);
        Assert.Equal((400, height), (original.size.x, original.size.y));

        static void AddLook(SceneObject thing, float width, float height)
        {
            thing.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(width, height);
            thing.AddComponent<MeshRenderer>();
        }
    }

    /// <summary>
    /// The last ico or banner in the name ends the app's tag, so my-banner stays whole. The
    /// revision is the part behind the dash of the version: 2 for x-2, 0 when it is no number as in
    /// x-y, and -1 when there is none. The loader's name drops the extension, the name without the
    /// tag keeps it.
    /// </summary>
    [Theory]
    [InlineData("google-prefab-abc-ico-x-2-en", "abc x-2 2 cp_loader_abc-ico-en google-prefab-#-ico-x-2-en")]
    [InlineData("google-prefab-unicorn-banner-x-engb.bundle",
        "unicorn x -1 cp_loader_unicorn-banner-engb google-prefab-#-banner-x-engb.bundle")]
    [InlineData("google-prefab-my-banner-ico-x-y-ru", "my-banner x-y 0 cp_loader_my-banner-ico-ru google-prefab-#-ico-x-y-ru")]
    public void A_bundle_name_comes_apart(string name, string pieces) => Assert.Equal(pieces, string.Join(' ',
        StringUtils.GetAppTag(name), StringUtils.GetBundleVersion(name), StringUtils.GetBundleRevisionFromBundleName(name),
        StringUtils.GetBundleLoaderSceneObjectName(name), StringUtils.GetBundleNameWithoutAppTag(name)));

    /// <summary>
    /// The last row shows the defaults. Bounds of a delay may come in either order, so 5-2 is read
    /// as 2 to 5, but the three numbers of 1-2-3 leave the default. So do a switchDelay of 3 and
    /// the broken pair intro=0=1. A share of 0 percent is raised to 1, and with
    /// tieToVisibility=false the 50 percent are not taken over.
    /// </summary>
    [Theory]
    [InlineData("intro=0, bckg = 1 ,bckgDelay=5-2,switchDelay=3", "False [0.5, 0.5] [2, 5] 20")]
    [InlineData("switchDelay=1.5,bckgDelay=1-2-3,percents=0,intro=0=1", "True [1.5, 1.5] [1, 3] 1")]
    [InlineData("tieToVisibility=false,percents=50", "True [0.5, 0.5] [1, 3] 20")]
    public void Remote_pairs_tune_the_animation(string pairs, string read)
    {
        RemoteFile.Write($$"""{ "vnk_cp_iconAnimation": "{{pairs}}" }""");
        RemoteFile.StartServices();
        Host.Step(4);
        var icon = CPAnimRemoteSettings.iconSettings;
        Assert.Equal(read, $"{icon.useIntro} {icon.switchDelay} {icon.bckgDelay} {CPAnimRemoteSettings.visibilityProportion * 100:0}");
    }

    [Fact]
    public void Testers_give_the_storages_colours_as_in_HTML()
    {
        // Names are read without regard to case and in both spellings of grey. An unknown name
        // drops its storage from the list, so f is missing from the result.
        RemoteFile.Write("""{ "test_vnk_goo_cp_showBundleStorage": "a=#ff8000, b=Lime, c=grey, d=lightgray, e=LightGrey, f=nocolour" }""");
        RemoteFile.StartServices();
        Host.Step(4);
        var colors = new SceneObject("Bundles").AddComponent<CrossBundleManager>().BundleStorageMarkersColors;
        Assert.Equal("a #FF8000, b #00FF00, c #808080, d #D3D3D3, e #D3D3D3", string.Join(", ", colors.Select(Written)));

        static string Written(KeyValuePair<string, Color> storage)
        {
            Color32 color = storage.Value;
            return $"{storage.Key} #{color.r:X2}{color.g:X2}{color.b:X2}";
        }
    }
}
