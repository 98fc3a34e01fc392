/*
 * Actions that depend on outside services, such as review requests, ads and cross promotion, are
 * run in graphs and judged by the state they lead to. State Go means an action is still waiting,
 * Finished that it ended without a named event, and A to D that it sent one. A nested fake answers
 * review requests once it is installed in the project context, and the promo test starts the real
 * services on copied game files.
 */
using Autofac;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Remote;
using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace JollyDish.Tests;

public sealed class ServiceActionTests : FlowTest
{
    private readonly Services services = new();

    /// <summary>
    /// With nothing installed or loaded, an action must not leave its graph stuck in Go.
    /// Omnix_ShowSystemRW is the exception in how it ends: it sends its shown event instead of just
    /// finishing.
    /// </summary>
    [Theory]
    [InlineData("Omnix_RateThisApp: { IsShoved: A, IsRated: B }", "Finished")]
    [InlineData("Omnix_ShowSystemRW: { RateAppShown: A }", "A")]
    [InlineData("RateUsAction: { Actions: TryShow }", "Finished")]
    [InlineData("Omnix_CrossLoader: { crossLoaded: A }", "Finished")]
    [InlineData("Omnix_CrossIcoLoader: {}, Omnix_CrossPlayAnimation: { finishEvent: A }, ZJ_DestroyCrossPromoIcon: {}", "Finished")]
    [InlineData("Omnix_CrossIsPlayingAnimation: { isPlaying: A, vaitForEnd: true }", "Finished")]
    [InlineData("Omnix_GetSoundFromBandle: { soundName: Hello }", "Finished")]
    public void Without_its_service_an_action_goes_on_at_once(string action, string state)
    {
        Assert.Equal(state, Run(action).ActiveState);
        AssertSilent();
    }

    /// <summary>
    /// TooManyCalls sends neither event, so the graph simply finishes, and the flag is set for
    /// IsRated alone.
    /// </summary>
    [Theory]
    [InlineData(RequestResult.Showed, "A", false)]
    [InlineData(RequestResult.IsRated, "B", true)]
    [InlineData(RequestResult.TooManyCalls, "Finished", false)]
    public void A_request_for_a_review_branches_on_the_answer(RequestResult answer, string state, bool rated)
    {
        Context.InstallProject(services);
        services.Answer = answer;
        var machine = Run("Omnix_RateThisApp: { IsShoved: A, IsRated: B, isRated: $flag }");
        Assert.Equal((state, rated), (machine.ActiveState, machine.Get<bool>("flag")));
    }

    [Fact]
    public void A_review_is_asked_for_at_the_stored_counts_until_the_app_is_rated()
    {
        Context.InstallProject(services);
        // The first request is due on visit 3 and the next two visits later, on visit 5. Visit 7
        // would follow, but the second answer reports the app as rated, which ends the requests.
        PlayerPrefs.SetInt("RateApp_FirstShowCount", 3);
        PlayerPrefs.SetInt("RateApp_NextShowCount", 2);
        var asked = new List<int>();
        for (var visit = 1; visit <= 8; visit++)
        {
            var machine = Run("Omnix_ShowSystemRW: { RateAppShown: A }");
            // Still being in Go means the review was requested and the action is waiting for its
            // callback. On other visits it has already moved on to A.
            if (machine.ActiveState == "Go")
            {
                asked.Add(visit);
                var rated = asked.Count == 2;
                // Closed was filled in by RequestReview during Run; calling it plays the part of
                // the player closing the dialog.
                services.Closed!(rated);
                Host.Step();
            }
            Assert.Equal("A", machine.ActiveState);
        }
        Assert.Equal([3, 5], asked);
    }

    [Theory]
    [InlineData("0", "A")]
    [InlineData("1", "D")]
    [InlineData("2", "C")]
    [InlineData("3", "B")]
    [InlineData("4", "D")]
    [InlineData("5", "D")]
    [InlineData("-1", "D")]
    [InlineData("none", "D")]
    public void A_place_shows_its_kind_of_ad(string place, string state)
    {
        // Places are separated by underscores and counted from 0; the letter picks the kind of ad
        // and the digit turns it on. Place 1 is R0, a reward ad turned off, so it gives D, while
        // place 3 is R1 and gives B. The unknown letter X, an index outside the list and a text
        // that is no number also give D.
        PlayerPrefs.SetString("map_placeADS", "I1_R0_A1_R1_X1");
        const string Events = "OnInterstitialEvent: A, OnRewardEvent: B, OnAutoEvent: C, OnAdsNotShownEvent: D";
        Assert.Equal(state, Run($"Omnix_CheckAdsAvailability: {{ PlaceIndex: {place}, {Events} }}").ActiveState);
    }

    [Fact]
    public void Promo_icons_are_awaited_for_a_while_and_placed_in_front_of_their_container()
    {
        // The promo services read their settings and pictures from the test's own folder, so these
        // have to be copied before the services start.
        foreach (var folder in (string[])["streaming/object-store", "resources/svc-dynamic-links", "resources/Settings",
            "resources/Pictures/Promo"])
            foreach (var file in Directory.GetFiles(Path.Combine(GameAssets, folder), "*", SearchOption.AllDirectories))
                Author(Path.GetRelativePath(GameAssets, file), File.ReadAllBytes(file));
        SamplePromos.SwitchOn();
        RemoteFile.StartServices();
        Host.Step(4);
        WaitUntil(() => CrossManager.instance.Initialized && CrossPromoStateController.instance.HasCatalogue);
        var inVain = Run("Omnix_CrossLoader: { crossCount: 0, crossLoaded: A }");
        // Stepping past 30 seconds makes the first loader give up and finish without its event,
        // while the one started afterwards is still waiting.
        Host.StepSeconds(31);
        var loader = Run("Omnix_CrossLoader: { crossCount: 1, crossLoaded: A }");
        Assert.Equal(("Finished", "Go"), (inVain.ActiveState, loader.ActiveState));
        WaitUntil(() => loader.ActiveState == "A");

        var container = Run("Omnix_CrossIcoLoader: { icoIndex: 0 }", "Omnix_CrossIcoLoader: { icoIndex: 1 }").Transform;
        // Two loads into the same container leave one icon, not two, and the negative z puts it in
        // front.
        Assert.Equal((1, new Vector3(0, 0, -25)), (container.ChildCount, container.GetChild(0).LocalPosition));

        // A container that is still growing does not make its icon too large.
        var growing = new SceneObject("Growing");
        growing.Transform.LocalScale = new(0.1f, 0.1f, 1);
        new Omnix_CrossIcoLoader { icoContainer = growing }.Enter();
        Assert.Equal(Vector3.One, growing.Transform.GetChild(0).LocalScale);
        // With vaitForEnd the action holds the graph in Go while the icon is active; removing the
        // icons releases it through isNotPlaying.
        var animation = Run("Omnix_CrossIsPlayingAnimation: { isNotPlaying: A, vaitForEnd: true }");
        Assert.Equal("Go", animation.ActiveState);
        CrossManager.instance.RemoveAllActiveIcons();
        Host.Step(2);
        Assert.Equal("A", animation.ActiveState);
    }

    private sealed class Services : IInstaller, IReviewRequests
    {
        public RequestResult Answer { get; set; }
        public Action<bool>? Closed { get; private set; }
        public int ShowsCount => 0;
        public int RequestCount => 0;
        public bool IsRated => false;
        public int MaxShowCount => 3;
        public bool IsParentalGateEnabled => true;
        public bool IsAlwaysStoreEnabled => false;

        /// <summary>
        /// This very instance is registered, so the Answer a test sets and the Closed it reads are
        /// those the action works with.
        /// </summary>
        public void Install(ContainerBuilder bindings) => bindings.RegisterInstance(this).As<IReviewRequests>();

        public RequestResult RequestReview(Action<bool>? closed = null, bool force = false)
        {
            // The callback is kept rather than called, which lets a test choose when the dialog
            // closes and with what result.
            Closed = closed;
            return Answer;
        }
    }
}
