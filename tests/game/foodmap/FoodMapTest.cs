using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests.FoodMap;

/// <summary>The real app and map, offline. Two galleries stand in for games; the ten games after them have no scene.</summary>
public abstract class FoodMapTest : GameTest
{
    protected const string Map = "DefaultMap", First = "TEXT", Second = "ROUNDRECTS";

    private int eventsRead;

    protected FoodMapTest() : base(1280, 720)
    {
        Network.Setting = Reach.None;
        var order = GamesOrder.Instance;
        order.games = [];
        order.vs = [];
        order.audioClips = [];
        order.Add(new() { Scene = First, Music = "CAKE", Category = "COUNTING" });
        order.Add(new() { Scene = Second });
        for (var i = 3; i <= 12; i++) order.Add(new() { Scene = "GAME_" + i });
        Scenes.Loaded += (scene, _) =>
        {
            Opened.Add(scene.Name);
            if (GamesReportReady) GameFlow.Ready();
        };
    }

    protected List<string> Opened { get; } = [];
    protected bool GamesReportReady { get; set; } = true;

    protected void Begin(string scene)
    {
        StartGame(scene);
        Arrive(scene);
    }

    /// <summary>Steps until the scene is uncovered and its buttons are down.</summary>
    protected void Arrive(string scene)
    {
        Host.StepUntil(() => Scenes.Active?.Name == scene && !SceneManager.IsLoading);
        Host.StepSeconds(1);
    }

    protected void Go(string by, string to)
    {
        Host.Tap(by);
        Arrive(to);
    }

    protected string[] ButtonsInView() =>
        [
            .. Search.All<NavigationButton>().Where(button => Host.PixelOf(button.SceneObject).y < Screen.Height)
                .Select(button => button.Name)
        ];

    /// <summary>The game-play events since it was last asked, without their times.</summary>
    protected string[] Reports(string kind = "_gp_game")
    {
        var told = EventLog.Events.Skip(eventsRead).Where(e => e.Name.Contains(kind)).ToArray();
        eventsRead = EventLog.Events.Length;
        return
        [
            .. told.Select(e =>
                string.Join(' ', e.Parameters.Where(p => p.Key != "time").Select(p => $"{p.Key}={p.Value}").Prepend(e.Name)))
        ];
    }
}
