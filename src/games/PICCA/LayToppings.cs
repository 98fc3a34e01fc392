using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Meshes;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The pizza shows pale places for one kind of topping after another. The child fills each place by hand, and hears how many toppings lie
/// on the pizza.
/// </summary>
public sealed class LayToppings : KitchenStep
{
    private const string Drawing = "Games/PICCA/TOPPINGS", Sweet = "CANDY";
    private const float Ring = 200, DegreesPerSecond = 10, TrayRadius = 290, DishRadius = 102, LargestDish = 2.2f;

    /// <summary>The scale of a food on the pizza. While the child carries a food, it is a little larger.</summary>
    private const float Size = 1.3f, CarriedSize = 1.5f;

    public SceneObject dishes = null!, topping = null!, place = null!;
    public List<string> kinds = [];
    public Var<SceneObject?> layer = new();

    /// <summary>The number of kinds of toppings, and the number of places for each kind.</summary>
    public Var<int> foodCount = 1, clonesCount = 1;

    /// <summary>The number of dishes on the tray. If the dishes come successively, there is only one at a time.</summary>
    public Var<int> dishCount = 1;

    /// <summary>If there are unwanted foods, one of several dishes holds sweets, which do not belong on a pizza.</summary>
    public Var<int> unwanted = 0;
    public Var<float> startAngle = 0f;
    public Var<BludoMovingType> moving = new();
    public Var<bool> blink = false;

    private Transform[] tray = [];
    private List<Transform> places = [];
    private int laid;

    /// <summary>The dish on which the finger has come down. It gives one food, as soon as a food is wanted.</summary>
    private Transform? touched;

    public override void Update()
    {
        if (moving.Value == BludoMovingType.LoopMove && wanted) dishes.Transform.Rotate(0, 0, DegreesPerSecond * Time.Delta);
        // Blinking places grow and shrink about once a second.
        var size = blink.Value ? Size + 0.1f * MathF.Sin(Time.SinceSceneLoad * 6) : Size;
        foreach (var each in places)
            if (each && !Tweens.Any(each)) each.LocalScale = new(size, size, 1);
        if (!InputMT.GetMouseButton(0)) touched = null;
        if (Pressed?.Transform.IsChildOf(dishes.Transform) == true) TouchNearest();
        base.Update();
    }

    protected override Hint HintFor(SceneObject thing) => Hint.Drag(thing, places[0].Position);

    protected override IEnumerator Steps()
    {
        tray = Stock();
        laid = 0;
        touched = null;
        var dish = tray[0];
        for (var food = 0; food < foodCount.Value; food++)
        {
            dish = DishOf(kinds[food]) ?? Refill(dish, kinds[food]);
            // A dish that was pressed too early counts only if it is the one that is asked for now. Any other is no mistake.
            if (touched != dish) touched = null;
            // After each kind of topping the pizza looks finished, so the voice asks for more.
            if (food > 0) Narrator.SayNext("PICCA/TOP");
            places = [];
            // Each sector of the pizza gets one place for this kind of topping.
            for (var sector = 0; sector < clonesCount.Value; sector++) places.Add(Put(place, kinds[food], Spot(food, sector)));
            foreach (var each in places) GrowIn(each, Size);
            while (places.Count > 0) yield return StartRoutine(Fetch(dish));
            // The dish leaves before it comes back with the next kind.
            var isLast = food == foodCount.Value - 1;
            if (!isLast && !DishOf(kinds[food + 1])) ShrinkAway(dish);
            yield return Wait.Seconds(0.3f);
        }
    }

    /// <summary>Any place on the tray counts for the nearest dish, because moving dishes are hard to hit.</summary>
    private void TouchNearest()
    {
        touched = tray.MinBy(dish => Vector2.Distance(dish.Position, Finger.Point))!;
        if (!wanted) touched.Bounce();
    }

    private Transform? DishOf(string kind) => Array.Find(tray, dish => dish.Name == kind);

    /// <summary>Fills the dishes and puts them on the tray. The first dish holds the kind of topping that is asked for first.</summary>
    private Transform[] Stock()
    {
        Rng.Shuffle(kinds);
        List<string> fillings = [.. kinds.Take(foodCount.Value)];
        if (unwanted.Value > 0) fillings.Insert(1, Sweet);
        var count = moving.Value == BludoMovingType.Successively ? 1 : Math.Min(dishCount.Value, fillings.Count);
        var seats = Rng.Shuffled(Enumerable.Range(0, count));
        foreach (var (i, dish) in dishes.Transform.Children.Index())
        {
            dish.SceneObject.SetActive(i < count);
            if (i >= count) continue;
            Fill(dish, fillings[i]);
            Arrange(dish, seats[i], count);
        }
        return [.. dishes.Transform.Children.Take(count)];
    }

    private static void Fill(Transform dish, string kind)
    {
        dish.Name = kind;
        foreach (var heaped in dish.Children) heaped.GetComponent<Picture>()!.Show(Drawing, kind);
    }

    private static Transform Refill(Transform dish, string kind)
    {
        // A dish that still shrinks away gets its own size back at the end.
        Tweens.Complete(dish);
        Fill(dish, kind);
        GrowIn(dish, dish.LocalScale.x);
        return dish;
    }

    /// <summary>
    /// Puts a dish on the tray. The dishes form a ring, and are as large as they can be without overlapping. A single dish stands in the
    /// middle.
    /// </summary>
    private static void Arrange(Transform dish, int seat, int count)
    {
        // Neighbouring dishes touch each other if their radius is this share of the ring's radius.
        var share = MathF.Sin(MathF.PI / count);
        var ring = count == 1 ? 0 : TrayRadius / (1 + share);
        var size = count == 1 ? LargestDish : ring * share / DishRadius;
        var place = ZQ_MeshGen.RotateV2(Vector2.Up, 360f * seat / count) * ring;
        // The dishes lie in front of the tray's own collider.
        dish.LocalPosition = new(place.x, place.y, -1);
        dish.LocalScale = new(size, size, 1);
    }

    /// <summary>
    /// The place of a food on the pizza. The places lie on a ring. Each sector has one place for each kind of topping: with two sectors and
    /// the kinds A, B and C, the places lie on the ring as A B C A B C.
    /// </summary>
    private Vector2 Spot(int food, int sector)
    {
        var sectorAngle = 360f / clonesCount.Value;
        var angle = startAngle.Value + sectorAngle * (sector + (float)food / foodCount.Value);
        return ZQ_MeshGen.RotateV2(Vector2.Up, angle) * Ring;
    }

    private Transform Put(SceneObject template, string kind, Vector2 at)
    {
        var thing = EngineObject.Clone(template, layer.Value!).Transform;
        // A topping has one picture, the food. A place has two pictures, a ring and then the food.
        var food = thing.GetComponentsInChildren<Picture>()[^1];
        food.Show(Drawing, kind);
        thing.Position = new(at.x, at.y, thing.Position.z);
        if (template == place) Tint(food.Transform, Color.White.WithAlpha(0.7f));
        return thing;
    }

    private IEnumerator Fetch(Transform asked)
    {
        Want(asked.SceneObject);
        yield return Wait.Until(() => touched && !IsTappedAgain(touched));
        var dish = touched!;
        touched = null;
        wanted = null;
        var food = Put(topping, dish.Name, dish.Position);
        // Put gives the food the depth of the toppings on the pizza, and Carry brings it nearer.
        var depthOnPizza = food.Position.z;
        food.LocalScale = new(CarriedSize, CarriedSize, 1);
        yield return Carry(food);
        if (!Finger.IsBrokenOff)
        {
            Remember(dish);
            if (dish == asked)
            {
                Lay(food, depthOnPizza);
                yield break;
            }
            Answers.Wrong(dish.SceneObject);
        }
        food.MoveTo(dish.Position with { z = food.Position.z }, 0.2f).Then(() => EngineObject.Destroy(food.SceneObject));
    }

    /// <summary>Sends a food to the nearest free place. The child can already fetch the next food meanwhile.</summary>
    private void Lay(Transform food, float depthOnPizza)
    {
        var spot = places.MinBy(each => Vector2.Distance(each.Position, food.Position))!;
        places.Remove(spot);
        laid++;
        Hints.Success();
        Narrator.TakeBack();
        Narrator.Count($"{laid}");
        food.Rotate(0, 0, Rng.Range(-40f, 40f));
        Resize(food, Size, 0.2f);
        food.MoveTo(spot.Position with { z = food.Position.z }, 0.2f).Then(() =>
        {
            food.Position = spot.Position with { z = depthOnPizza };
            food.Bounce();
            Audio.PlaySound("POP");
            EngineObject.Destroy(spot.SceneObject);
        });
    }
}
