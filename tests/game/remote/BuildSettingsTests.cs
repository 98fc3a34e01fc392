/*
 * Checks the AppSettings loaded from authored assets, the defaults that hold when there are none,
 * and the conversion of version texts into four-part versions and whole-number codes. The loading
 * tests go through AppSettings.instance, while the version tests call static methods that need no
 * asset.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class BuildSettingsTests : GameTest
{
    [Fact]
    public void The_authored_settings_of_this_platform_and_store_are_loaded()
    {
        var settings = AppSettings.instance;
        Assert.Equal("AppSettings_android_google", AppSettings.assetFullName);
        Assert.Equal((VornAppType.freemium, "jollydish", "org.jollydish.game"),
            (settings.appInfo.activeAppType, settings.appInfo.appTag, settings.appInfo.bundleIdentifier));
        Assert.Equal((0, 1), (settings.scene.logoIndex, settings.scene.mainIndex));
        Assert.Equal(
            [VornAppUILang.en, VornAppUILang.ru, VornAppUILang.fr, VornAppUILang.es, VornAppUILang.de],
            Enum.GetValues<VornAppUILang>().Where(AppSettings.IsSupportLocalization));
        Assert.True(settings.appInfo.IsCurrentAppProduct("game.lite"));
        Assert.Equal(VornAppBrand.KELVOBRIMO, PrjSettings.instance.Brand);
        Assert.Empty(Host.Console);
    }

    [Fact]
    public void Without_assets_the_defaults_hold()
    {
        // The folder is changed before the settings are read, so the lookup finds no asset and
        // falls back to the defaults.
        Assets.Folder = Folders.Persistent;
        var settings = AppSettings.instance;
        Assert.Equal("AppSettings_android_std", AppSettings.assetFullName);
        Assert.Equal(("dummy", "1.0.0.0", 1000),
            (settings.appInfo.productName, settings.appInfo.bundleVersion, settings.appInfo.assetBundleCode));
        Assert.True(AppSettings.IsSupportLocalization(VornAppUILang.en));
        Assert.False(AppSettings.IsSupportLocalization(VornAppUILang.ru));

        settings.ui.defaultLang = VornAppUILang.ru;
        // While several languages are on, choosing an unsupported one is reported on the console.
        // With isMultiLang off the same choice is accepted without a second message.
        Assert.Contains("'ru' is not suppoerted lang!", Assert.Single(Host.Console).Text);
        settings.ui.isMultiLang = false;
        settings.ui.defaultLang = VornAppUILang.ru;
        Assert.Equal("ru", settings.ui.defaultLangStr);
        settings.ui.clickName = "";
        Assert.Equal("UI/Sounds/SingleClick", settings.ui.uriClick);
    }

    [Fact]
    public void An_edition_without_an_identifier_is_no_product_of_this_app()
    {
        var app = new AppSettings.AppInformation { activeAppType = VornAppType.paid, shortBundleId = "game" };
        Assert.True(app.IsCurrentAppProduct("game"));
        Assert.False(app.IsCurrentAppProduct("game.lite"));
    }

    [Theory]
    [InlineData("1.0", "1.0.0.1", 1_000_001)]
    [InlineData("0.5.3", "1.5.3.1", 1_503_001)]
    [InlineData("1.2.3.4", "1.2.3.4", 1_203_004)]
    [InlineData("2.9.99.1000", "3.0.0.0", 3_000_000)]
    [InlineData("1.2.3.2500", "1.2.4.0", 1_204_000)]
    [InlineData("1.b", "1.0.0.1", 1_000_001)]
    [InlineData("1", "1.0.0.1", 1_000_001)]
    public void Versions_of_the_app_have_four_parts_and_a_code(string text, string version, int code)
    {
        Assert.Equal(version, AppSettings.AppInformation.GetAppVersion(text).ToString());
        Assert.Equal(code, AppSettings.AppInformation.GetAppBundleCode(text));
    }

    /// <summary>
    /// Here the code is major * 1000 + minor * 100 + third, and a fourth part is ignored. Carrying
    /// works as above: 150 turns 1.2 into 1.3 and gives 1300, and a minor of 12 turns 1 into 2 and
    /// gives 2003. Without three readable parts the code is 1000.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", 1203)]
    [InlineData("1.2.3.x", 1203)]
    [InlineData("1.2.150", 1300)]
    [InlineData("1.12.3", 2003)]
    [InlineData("-1.2.3", 1203)]
    [InlineData("1.2", 1000)]
    [InlineData("1.2.x", 1000)]
    public void Versions_of_asset_folders_have_a_shorter_code(string text, int code) =>
        Assert.Equal(code, AppSettings.AppInformation.GetAssetBundleCode(text));
}
