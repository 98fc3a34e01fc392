/*
 * Tests the catalogue that maps app tags to store identifiers, from the built-in list through a
 * downloaded replacement to the copy kept on disk. Updated plays the server: it offers a document,
 * announces a version and runs the host until the answer has had time to arrive. The tests then
 * ask the controller for tags, partly after a restart. The base class StoreTest supplies the
 * simulated host and the stored objects. A last test covers the links that open an app in the
 * store.
 */
using System.Text;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class AppsIdentifiersTests : StoreTest
{
    /// <summary>
    /// The broken entries at the end, one without a tag, one null and one with null fields, must
    /// not stop the others from loading. Two entries share the current tag b2, and the alias c
    /// occurs in two entries as well.
    /// </summary>
    private const string Catalogue = """
        {"_codeVersion":7,"_identifiers":[
          {"_tag":"a","_currentTag":"b","_aliases":["c","","c"],"_googlePackageName":"org.b"},
          {"_tag":"old","_currentTag":"b2","_googlePackageName":"org.old"},
          {"_tag":"new","_currentTag":"b2","_aliases":["c"],"_googlePackageName":"org.new"},
          {"_googlePackageName":"org.nameless"}, null, {"_tag":null,"_aliases":null},
          {"_tag":"x-bundle"}]}
        """;

    private AppsIdentifiersContoller Updated(int version, string document)
    {
        // The document has to be in place before the services start, as they may ask for it at
        // once.
        Objects["app-config/release/appsidentifiersstate-2.json"] = Encoding.UTF8.GetBytes(document);
        var apps = AppsIdentifiersContoller.instance;
        RemoteFile.Write($$"""{ "vnk_ai_configVersion": {{version}} }""");
        RemoteFile.StartServices();
        WaitUntil(() => !Asked.IsEmpty);
        // The request alone does not show that its answer was handled. Without these further
        // steps, a test that expects no change could pass before the document arrives.
        Host.Step(30);
        return apps;
    }

    [Fact]
    public void The_built_in_catalogue_is_there_at_once()
    {
        AppsIdentifiersContoller.AddToInitialization();
        _ = AppState.instance;
        Host.Step();
        // The test looks the controller up without touching its instance, so it has to exist
        // through the registration and the first step alone.
        var apps = Search.First<AppsIdentifiersContoller>()!;
        Assert.True(apps.HasCurrentPlatformEntry("dinos"));
        Assert.Equal(AppSettings.instance.appInfo.appTag, apps.GetAppIdentifierInfoById(AppSettings.instance.appInfo.appId)!.CurrentTag);
        // Asking for the paid version of a paid app gives an empty text and not null.
        Assert.Equal(("cars-paid", ""), (apps.GetTagOfPaidVersionOfTheApp("cars"), apps.GetTagOfPaidVersionOfTheApp("cars-paid")));
        Assert.False(apps.IsInstalled("cars"));
        Assert.False(apps.TryGetAppInfoByTag("", out _));
    }

    [Fact]
    public void An_announced_catalogue_replaces_it_and_outlives_a_restart()
    {
        var apps = Updated(7, Catalogue);
        WaitUntil(() => apps.TryGetAppInfoByTag("b", out _));
        // Current, former and alias tags all lead to an entry, and the tag asked for is the one
        // reported for analytics. Just the current tag counts as the original.
        Assert.Equal(("b", true), Found("b"));
        Assert.Equal(("a", false), Found("a"));
        Assert.Equal(("c", false), Found("c"));
        // Of two entries with the same current tag, the later one wins.
        Assert.Equal("org.new", apps.TryGetAppInfoByTag("b2", out var later) ? later.AppId : "");
        // The entry holds nothing but its tag, so the item type has to come from that.
        Assert.Equal(StoreItemType.Bundle, apps.TryGetAppInfoByTag("x-bundle", out var bundle) ? bundle.ItemType : default);

        // After the restart no new document is offered by the test, so b has to come from the
        // stored copy.
        Host.Restart();
        Assert.True(AppsIdentifiersContoller.instance.HasCurrentPlatformEntry("b"));

        (string, bool) Found(string tag) => apps.TryGetAppInfoByTag(tag, out var app) ? (app.AnalyticsTag, app.IsOriginalTagUsed) : default;
    }

    /// <summary>
    /// The first document is sound but carries version 7 while 8 was announced; the other two are
    /// not JSON objects. In each case the built-in list stays and nothing is stored that a later
    /// start could pick up.
    /// </summary>
    [Theory]
    [InlineData(8, Catalogue)]
    [InlineData(7, "<html>")]
    [InlineData(7, "")]
    public void What_was_not_announced_or_is_no_catalogue_changes_nothing(int version, string document)
    {
        Assert.True(Updated(version, document).HasCurrentPlatformEntry("dinos"));
        Assert.False(File.Exists(AppsIdentifiersState.LocalUri));
    }

    [Fact]
    public void A_stored_catalogue_of_another_layout_or_a_broken_one_is_ignored()
    {
        // This file is complete, but the test has set no format iteration for it, so its layout is
        // not accepted.
        Folders.Replace(AppsIdentifiersState.LocalUri, Catalogue);
        Assert.True(AppsIdentifiersContoller.instance.HasCurrentPlatformEntry("dinos"));
        Host.Restart();
        // Now the iteration is set, and what rules the file out is its text, cut after 50
        // characters.
        LocalPrefs.SetInt("vnk_all_ai_formatIteration", 2);
        Folders.Replace(AppsIdentifiersState.LocalUri, Catalogue[..50]);
        Assert.True(AppsIdentifiersContoller.instance.HasCurrentPlatformEntry("dinos"));
    }

    [Fact]
    public void Only_real_app_names_open_the_store()
    {
        Deployment.storeUrl = "https://store.example.org";
        UriUtil.GetAppInStore("org.b", VornAppReferalsSource.Cross);
        // The name would add a parameter of its own to the link. It opens nothing, and neither
        // does the empty address below, so a single link remains.
        UriUtil.GetAppInStore("org.b&x=/etc/passwd", VornAppReferalsSource.Cross);
        UriUtil.OpenUri("");
        // The inner separators are encoded twice: %2526 decodes to %26 and then to an ampersand,
        // so they survive the first decoding as part of the referrer.
        const string Suffix = "&referrer=utm_source%3DCross%2526utm_medium%253DAPP%2526utm_campaign%253Djollydish";
        Assert.Equal("https://store.example.org/store/apps/details?id=org.b" + Suffix, Assert.Single(Host.OpenedLinks));
        // The address for the app differs from the opened one: it uses the market scheme and
        // ignores storeUrl, with the same suffix.
        Assert.Equal("market://details?id=org.b" + Suffix, UriUtil.GetAppStoreUri("org.b", VornAppReferalsSource.Cross));
    }
}
