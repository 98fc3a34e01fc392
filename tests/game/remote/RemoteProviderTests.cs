/*
 * Runs the real providers on a remote file: Start writes it, starts the services and steps the
 * host until the values are in. After that the tests read through RemoteConfig. A later change to
 * the file is picked up either by an explicit RemoteValues.Read or by the running game while the
 * host steps.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class RemoteProviderTests : GameTest
{
    private static readonly AnalyticsKey Size = new VnkAnalyticsKey("ui", "size");

    private void Start(string? json)
    {
        // Null means that no file is written, which is the case the defaults are for.
        if (json != null) RemoteFile.Write(json);
        RemoteFile.StartServices();
        Host.Step(3);
    }

    [Fact]
    public void Values_come_from_the_file_and_stay_when_it_is_gone()
    {
        // Texts are converted on reading: "yes" counts as true and "1.5" as a float.
        Start("""{ "vnk_ui_size": 7, "vnk_ui_on": "yes", "vnk_ui_scale": "1.5" }""");
        Assert.True(RemoteConfig.IsInitialized);
        Assert.Equal(7, RemoteConfig.GetInteger(Size, out var source));
        Assert.Equal(Source.CloudRemoteConfig, source);
        Assert.True(RemoteConfig.GetBool(new VnkAnalyticsKey("ui", "on")));
        Assert.Equal(1.5f, RemoteConfig.GetFloat(new VnkAnalyticsKey("ui", "scale")));
        Assert.Equal(1f, RemoteConfig.GetFloat(new VnkAnalyticsKey("ui", "none")));
        // Reading again without a file keeps the earlier values, so 7 is returned and not the
        // default 3.
        RemoteFile.Delete();
        RemoteValues.Read();
        Assert.Equal(7, RemoteConfig.GetInteger(Size, 3));
    }

    [Fact]
    public void Without_a_file_every_value_has_its_default()
    {
        Start(null);
        Assert.True(RemoteConfig.IsInitialized);
        Assert.Equal((3, "x"), (RemoteConfig.GetInteger(Size, 3), RemoteConfig.GetString(Size, "x")));
        Assert.Empty(Host.Errors);
    }

    /// <summary>
    /// 4294967297 is 2^32 + 1 and would turn into 1 if it were cut down to 32 bits, so it has to be
    /// refused like a word.
    /// </summary>
    [Theory]
    [InlineData("big")]
    [InlineData("4294967297")]
    public void A_value_that_does_not_fit_leaves_the_last_good_one_and_is_not_stored(string size)
    {
        Start($$"""{ "vnk_ui_size": "{{size}}" }""");
        Assert.Equal(3, RemoteConfig.GetInteger(Size, 3));
        // Asking again with another default shows that the first default was not kept as if it
        // were a value.
        Assert.Equal(4, RemoteConfig.GetInteger(Size, 4));
    }

    [Fact]
    public void A_changed_file_reaches_the_running_game()
    {
        Start("""{ "vnk_ui_size": 1 }""");
        List<Source> updated = [];
        // Subscribing after the start leaves the first completion out of the list, so one change
        // to the file gives exactly one entry per provider.
        foreach (var provider in RemoteConfigServiceLocator.All) provider.Updated += p => updated.Add(p.Source);
        Assert.Equal(2, AfterWriting("""{ "vnk_ui_size": 2 }"""));
        Assert.Equal([Source.CloudRemoteConfig, Source.EngineConfig], updated);

        // Half a file, as an editor may leave it for a moment, changes nothing.
        Assert.Equal(2, AfterWriting("""{ "vnk_ui_si"""));
        Assert.Equal(2, updated.Count);
        Assert.Equal(3, AfterWriting("""{ "vnk_ui_size": 3 }"""));
    }

    private int AfterWriting(string json)
    {
        RemoteFile.Write(json);
        // The file is not read by hand here; the steps give the running game time to notice the
        // change by itself.
        Host.Step(240);
        return RemoteConfig.GetInteger(Size);
    }
}
