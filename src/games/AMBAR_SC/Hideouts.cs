using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>A point behind a cover, from which one food at a time looks out.</summary>
public sealed class Hideout : Script
{
    private const float RestSeconds = 0.6f;

    /// <summary>The side to which the food looks out, as a code of <see cref="QZ_AMBAR_SetDeltaPosToMove"/>.</summary>
    public string side = "TS";

    /// <summary>The food leans by this many degrees.</summary>
    public float lean;

    private float freeFrom;

    internal SceneObject? Guest { get; private set; }

    internal bool IsFree => !Guest && Time.Seconds >= freeFrom;
    internal Transform? Cover => Transform.Parent;

    internal void Take(SceneObject food) => Guest = food;

    /// <summary>The next food cannot come at once. It would catch the second tap of a child who taps twice.</summary>
    internal void Leave()
    {
        Guest = null;
        freeFrom = Time.Seconds + RestSeconds;
    }
}

/// <summary>
/// Lets the foods take turns at looking out from the hideouts below this object. Only a few foods look out at the same time. The next food
/// is the one that has waited longest, but there should always be a right food to see.
/// </summary>
[Needs(typeof(QZ_AMBAR_LookingOutCounter))]
public sealed class Hideouts : Script
{
    private const float HintedSeconds = 4, HeardSeconds = 2.5f, BallReach = 320, DuckDepth = 185, RustleSeconds = 0.6f;
    private static readonly Vector3 OutOfSight = new(0, -4000, 0);

    /// <summary>The parent of the foods that the child has to find.</summary>
    public SceneObject right = null!;

    /// <summary>The parent of all other foods.</summary>
    public SceneObject wrong = null!;

    /// <summary>Each food gets a state machine with this graph.</summary>
    public Graph? graph;
    public int mostAtOnce = 4;

    private readonly Dictionary<SceneObject, Hideout> homes = [];

    /// <summary>The foods that wait for their turn. Each food joins and quits by the action <see cref="TakeHideout"/>.</summary>
    private readonly List<SceneObject> queue = [];
    private Hideout[] places = [];
    private Var<float> wait = new();
    private float usualWait, hintLeft, rustleLeft, heardLeft;
    private bool roaming;

    /// <summary>The last food at which the hint hand has pointed.</summary>
    private SceneObject? hinted;

    /// <summary>A food that a ball has startled. It may look out before its turn.</summary>
    private SceneObject? startled;

    private QZ_AMBAR_LookingOutCounter Looking => field ??= GetComponent<QZ_AMBAR_LookingOutCounter>()!;

    /// <summary>
    /// The number of foods that may look out at the same time. A bonus can shorten the foods' wait. While the wait is half as long as
    /// usual, twice as many foods may look out, so that the child notices the bonus.
    /// </summary>
    private int Room => wait.Value > 0 ? (int)MathF.Round(mostAtOnce * usualWait / wait.Value) : mostAtOnce;

    /// <summary>Gives each new food a hideout and starts its state machine.</summary>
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
            // The circle is wider than a thin food. Without it, a thin food would be hard to tap.
            food.AddComponent<CircleCollider2D>().Radius = 250;
            food.AddComponent<StateMachine>().Graph = graph;
        }
        Hints.Next(PointAtOne);
    }

    /// <summary>Removes the wrong foods. They duck and shrink until they are gone.</summary>
    public void Dismiss()
    {
        foreach (var food in Children.Of(wrong))
        {
            // When the state machine is disabled, it leaves TakeHideout, and this action removes the food from the queue.
            food.GetComponent<StateMachine>()?.Enabled = false;
            Leave(food);
            food.Transform.MoveLocalTo(food.Transform.LocalPosition - new Vector3(0, DuckDepth, 0), 0.25f);
            food.Transform.ScaleTo(0, 0.25f).Then(() => Destroy(food));
        }
    }

    /// <summary>Frees the hideout from which the food was looking out.</summary>
    public void Leave(SceneObject food)
    {
        if (!IsOut(food)) return;
        homes[food].Leave();
        Looking.counterOfLookingObjects--;
        if (roaming) homes[food] = Rng.Pick(places);
    }

    public void Conceal(SceneObject food)
    {
        Leave(food);
        food.Transform.Position = OutOfSight;
    }

    /// <summary>Lets a right food look out at once from the free hideout that is nearest to the ball.</summary>
    public void Startle(SceneObject ball)
    {
        var place = places.Where(each => each.IsFree && DistanceToBall(each) < BallReach).MinBy(DistanceToBall);
        var food = Children.Of(right).FirstOrDefault(each => homes.ContainsKey(each) && !IsOut(each));
        if (!place || !food) return;
        homes[food] = place;
        startled = food;
        place.Cover?.Wobble();
        StateMachine.Send(food, "Barn/Startled");

        float DistanceToBall(Hideout each) => Vector2.Distance(each.Transform.Position, ball.Transform.Position);
    }

    internal void Join(SceneObject food) => queue.Add(food);
    internal void Quit(SceneObject food) => queue.Remove(food);

    /// <summary>
    /// True while the food must not hide yet, because the voice has just asked for it or the hint hand has just pointed at it. A slow child
    /// needs time to tap it.
    /// </summary>
    internal bool IsNeeded(SceneObject food)
    {
        var isAskedFor = heardLeft > 0 && IsRight(food);
        var isHinted = hintLeft > 0 && food == hinted;
        return isAskedFor || isHinted;
    }

    /// <summary>Returns the hideout from which the food may look out now, or null if it is not the food's turn yet.</summary>
    internal Hideout? Take(SceneObject food)
    {
        var home = homes[food];
        if (!home.IsFree) return null;
        var isItsTurn = food == startled || (Looking.counterOfLookingObjects < Room && NextInLine() == food);
        if (!isItsTurn) return null;
        if (food == startled) startled = null;
        home.Take(food);
        Looking.counterOfLookingObjects++;
        return home;
    }

    protected override void OnUpdate()
    {
        heardLeft -= Time.Delta;
        if (Narrator.IsSpeaking) heardLeft = HeardSeconds;
        hintLeft -= Time.Delta;
        rustleLeft -= Time.Delta;
        if (rustleLeft <= 0 && Looking.counterOfLookingObjects == 0) Rustle();
    }

    /// <summary>
    /// Shakes the cover of a hidden right food. This happens while no food looks out, so that the child knows where to wait.
    /// </summary>
    private void Rustle()
    {
        if (Children.At(right, 0) is not { } food || !homes.TryGetValue(food, out var home)) return;
        rustleLeft = RustleSeconds;
        home.Cover?.Wobble();
    }

    private bool IsOut(SceneObject food) => homes.TryGetValue(food, out var home) && home.Guest == food;

    private bool IsRight(SceneObject food) => food.Transform.Parent == right.Transform;

    /// <summary>As long as no right food looks out, the right foods go before all others.</summary>
    private SceneObject? NextInLine()
    {
        var rightFirst = !Array.Exists(places, place => place.Guest && IsRight(place.Guest));
        SceneObject? next = null;
        foreach (var food in queue)
        {
            if (!homes[food].IsFree) continue;
            if (!rightFirst || IsRight(food)) return food;
            next ??= food;
        }
        return next;
    }

    private Hint? PointAtOne()
    {
        hinted = Children.Of(right).FirstOrDefault(food => StateMachine.On(food)?.ActiveState == "Look");
        hintLeft = HintedSeconds;
        return hinted ? Hint.Tap(hinted) : null;
    }
}
