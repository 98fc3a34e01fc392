using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>A point behind a cover, from which one food at a time looks out.</summary>
public sealed class Hideout : Script
{
    /// <summary>A side code of <see cref="QZ_AMBAR_SetDeltaPosToMove"/>, and the degrees by which the food leans.</summary>
    public string side = "TS";
    public float lean;

    internal SceneObject? Guest;
}

/// <summary>Shares the hideouts below it among the foods: a few look out at a time, and the one that has waited longest is next.</summary>
[Needs(typeof(QZ_AMBAR_LookingOutCounter))]
public sealed class Hideouts : Script
{
    private const float HintedSeconds = 4, BallReach = 320, DuckDepth = 185, RustleSeconds = 0.6f;
    private static readonly Vector3 OutOfSight = new(0, -4000, 0);

    /// <summary>The parents of the right and of the wrong foods.</summary>
    public SceneObject right = null!, wrong = null!;

    /// <summary>Runs on each food.</summary>
    public Graph? graph;
    public int mostAtOnce = 4;

    private readonly Dictionary<SceneObject, Hideout> homes = [];
    private readonly List<SceneObject> queue = [];
    private Hideout[] places = [];
    private Var<float> wait = new();
    private float usualWait, hintLeft, rustleLeft;
    private bool roaming;

    /// <summary>The food that the hand pointed at last, and one that a ball has startled, which may look out before its turn.</summary>
    private SceneObject? hinted, startled;

    private QZ_AMBAR_LookingOutCounter Looking => field ??= GetComponent<QZ_AMBAR_LookingOutCounter>()!;

    /// <summary>
    /// How many may look out at once now. A bonus that shortens the wait lets more of them out: with many in the queue, the shorter wait
    /// alone would not show.
    /// </summary>
    private int Room => wait.Value > 0 ? (int)MathF.Round(mostAtOnce * usualWait / wait.Value) : mostAtOnce;

    /// <summary>Gives each new food a home and sets it going.</summary>
    public void HideAll()
    {
        places = Rng.Shuffled(GetComponentsInChildren<Hideout>());
        homes.Clear();
        wait = Globals.Find<float>(BarnGlobals.WaitTo)!;
        usualWait = wait.Value;
        roaming = Globals.Get<bool>(BarnGlobals.Roaming);
        foreach (var (i, food) in Children.Of(right).Concat(Children.Of(wrong)).Index())
        {
            homes[food] = places[i % places.Length];
            food.Transform.FindDescendant("SHADOW")?.SceneObject.SetActive(false);
            // The circle is wider than a thin food, which would be hard to catch otherwise.
            food.AddComponent<CircleCollider2D>().Radius = 250;
            food.AddComponent<StateMachine>().Graph = graph;
        }
        Hints.Next(PointAtOne);
    }

    /// <summary>The foods that nobody wanted duck and shrink away.</summary>
    public void Dismiss()
    {
        foreach (var food in Children.Of(wrong))
        {
            food.GetComponent<StateMachine>()?.Enabled = false;
            Leave(food);
            food.Transform.MoveLocalTo(food.Transform.LocalPosition - new Vector3(0, DuckDepth, 0), 0.25f);
            food.Transform.ScaleTo(0, 0.25f).Then(() => Destroy(food));
        }
    }

    /// <summary>Frees the food's hideout.</summary>
    public void Leave(SceneObject food)
    {
        if (!IsOut(food)) return;
        homes[food].Guest = null;
        Looking.counterOfLookingObjects--;
        if (roaming) homes[food] = Rng.Pick(places);
    }

    public void Conceal(SceneObject food)
    {
        Leave(food);
        food.Transform.Position = OutOfSight;
    }

    /// <summary>Has a right food look out at once from the free hideout nearest to a ball.</summary>
    public void Startle(SceneObject ball)
    {
        var place = places.Where(each => !each.Guest && Away(each) < BallReach).MinBy(Away);
        var food = Children.Of(right).FirstOrDefault(each => homes.ContainsKey(each) && !IsOut(each));
        if (!place || !food) return;
        homes[food] = place;
        startled = food;
        place.Transform.Parent?.Wobble();
        StateMachine.Send(food, "Barn/Startled");

        float Away(Hideout each) => Vector2.Distance(each.Transform.Position, ball.Transform.Position);
    }

    internal void Join(SceneObject food) => queue.Add(food);
    internal void Quit(SceneObject food) => queue.Remove(food);

    /// <summary>The food that the hand points at stays out, so that a slow child can still catch it.</summary>
    internal bool Holds(SceneObject food) => food == hinted && hintLeft > 0;

    /// <summary>Null until it is the food's turn.</summary>
    internal Hideout? Take(SceneObject food)
    {
        var home = homes[food];
        if (home.Guest) return null;
        var isItsTurn = food == startled || (Looking.counterOfLookingObjects < Room && NextInLine() == food);
        if (!isItsTurn) return null;
        if (food == startled) startled = null;
        home.Guest = food;
        Looking.counterOfLookingObjects++;
        return home;
    }

    protected override void OnUpdate()
    {
        hintLeft -= Time.Delta;
        rustleLeft -= Time.Delta;
        if (rustleLeft <= 0 && Looking.counterOfLookingObjects == 0) Rustle();
    }

    /// <summary>While nobody looks out, a cover shakes and gives a wanted food away.</summary>
    private void Rustle()
    {
        if (Children.At(right, 0) is not { } food || !homes.TryGetValue(food, out var home)) return;
        rustleLeft = RustleSeconds;
        home.Transform.Parent?.Wobble();
    }

    private bool IsOut(SceneObject food) => homes.TryGetValue(food, out var home) && home.Guest == food;

    private SceneObject? NextInLine()
    {
        foreach (var food in queue)
            if (!homes[food].Guest) return food;
        return null;
    }

    private Hint? PointAtOne()
    {
        hinted = Children.Of(right).FirstOrDefault(food => StateMachine.On(food)?.ActiveState == "Look");
        hintLeft = HintedSeconds;
        return hinted ? Hint.Tap(hinted) : null;
    }
}
