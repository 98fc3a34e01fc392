/*
 * A fake store plug-in stands in for the real one here, so a test decides what referrer link comes
 * back, how long it takes and whether a field throws. The tests set the static Plugin before
 * calling Init, let simulated time pass, then read ReferrerInfo from the shared service instance.
 * The install time of 5 is expected back as seconds after the Unix epoch.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.App;

public sealed class InstallReferrerTests : GameTest
{
    /// <summary>
    /// In the first row the campaign comes out as b=c, so a pair is split at its first equals sign,
    /// and the trailing key without a value does no harm.
    /// </summary>
    [Theory]
    [InlineData("utm_source=a&utm_campaign=b=c&x=y&utm_term", "a", "b=c")]
    [InlineData("utm_source=google-play&utm_medium=organic", null, null)]
    public void The_stores_answer_is_asked_for_once_and_kept(string link, string? source, string? campaign)
    {
        var store = new Store(link);
        AndroidInstallReferrerService.Plugin = store;
        AndroidInstallReferrerService.instance.Init();
        Host.StepSeconds(3);
        var info = AndroidInstallReferrerService.instance.ReferrerInfo;
        Assert.Equal((source, campaign, info == null ? null : DateTime.UnixEpoch.AddSeconds(5)),
            (info?.Source, info?.Campaign, info?.InstallTime));

        // Init runs again after the scene object is gone; Asked staying at 1 shows that the second
        // answer did not come from the store.
        EngineObject.DestroyNow(AndroidInstallReferrerService.instance.SceneObject);
        AndroidInstallReferrerService.instance.Init();
        Host.StepSeconds(3);
        info = AndroidInstallReferrerService.instance.ReferrerInfo;
        Assert.Equal((source, campaign, 1), (info?.Source, info?.Campaign, store.Asked));
    }

    [Fact]
    public void A_field_that_fails_does_not_spoil_the_others()
    {
        AndroidInstallReferrerService.Plugin = new Store("utm_source=a") { ClickTimeFails = true };
        AndroidInstallReferrerService.instance.Init();
        Host.StepSeconds(3);
        var info = AndroidInstallReferrerService.instance.ReferrerInfo;
        Assert.Equal(("a", null), (info?.Source, info?.ClickTime));
        // The exception from ReferrerClickTime surfaces as one logged error, while Source still
        // gets its value.
        Assert.Single(Host.Errors);
    }

    private sealed class Store(string link) : IInstallReferrerPlugin
    {
        private double from;
        public int Asked { get; private set; }
        /// <summary>
        /// The answer is ready 1.5 seconds after ConnectToService, well within the 3 seconds the
        /// tests step.
        /// </summary>
        public bool IsDone => Time.Now > from + 1.5;
        public string? FailReason => null;
        public string? ReferrerLink => link;
        public bool ClickTimeFails { get; init; }
        public long ReferrerClickTime => ClickTimeFails ? throw new InvalidOperationException("as planned") : 0;
        public long ReferrerInstallTime => 5;
        public void ConnectToService()
        {
            from = Time.Now;
            Asked += 1;
        }
    }
}
