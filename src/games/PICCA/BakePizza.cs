using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>The child brings the pizza to the oven. The baked pizza comes back as a single picture, which can be cut.</summary>
public sealed class BakePizza : KitchenStep
{
    private const int Bounces = 3;
    private const float Flight = 0.6f, OvenTouchRadius = 240;

    /// <summary>The scale of the pizza in the oven, where it is seen from the side and looks flat.</summary>
    private static readonly Vector3 Lying = new(0.4f, 0.17f, 1);

    public SceneObject oven = null!, mouth = null!;
    public Var<SceneObject?> raw = new(), template = new(), store = new();

    protected override bool TakesBoard => true;

    protected override Hint HintFor(SceneObject thing) => Hint.Drag(thing, mouth);

    protected override IEnumerator Steps()
    {
        var dough = raw.Value!.Transform;
        var home = dough.Position;
        var inside = mouth.Transform.Position with { z = dough.Position.z };
        // The crust appears in the oven. Its picture is already drawn now, on another thread, so that no frame has to wait for it.
        var crust = dough.Find("Crust")!.SceneObject;
        crust.GetComponent<Picture>()!.Sharpen();
        yield return StartRoutine(Bring(dough));
        // From now on, neither the voice nor a touched guest asks the child to bake.
        Narrator.TakeBack();
        Hints.Clear();
        Audio.PlaySound("WHOOSH");
        dough.ScaleTo(Lying, Flight).As(Wiggles.Resizing);
        yield return dough.JumpTo(inside, height: 120, count: 1, Flight);
        crust.SetActive(true);
        Audio.PlaySound("GAMES/PICCA/BAKE");
        for (var i = 0; i < Bounces; i++)
        {
            oven.Transform.Bounce();
            dough.Bounce();
            yield return Wait.Seconds(0.5f);
        }
        var pizza = Baked(dough).Transform;
        pizza.Position = inside;
        pizza.LocalScale = Lying;
        Sparkles.At(mouth);
        Resize(pizza, 1, Flight).With(Ease.OutBack);
        yield return pizza.JumpTo(home, height: 160, count: 1, Flight);
        // The next stage needs the pizza at its full size.
        Tweens.Complete(pizza);
    }

    /// <summary>
    /// The pizza lies at the origin of the world. A child who taps the oven also means the pizza, which then goes into the oven by itself.
    /// </summary>
    private bool IsOnPizzaOrOven =>
        Finger.Point.Magnitude < PizzaRadius || Vector2.Distance(Finger.Point, mouth.Transform.Position) < OvenTouchRadius;

    private IEnumerator Bring(Transform dough)
    {
        Want(dough.SceneObject);
        yield return Wait.Until(() => InputMT.GetMouseButtonDown(0) && IsOnPizzaOrOven);
        wanted = null;
        Tweens.Complete(dough);
        yield return Carry(dough);
    }

    private SceneObject Baked(Transform dough)
    {
        Tweens.Complete(dough);
        dough.Position = Vector3.Zero;
        dough.LocalScale = Vector3.One;
        foreach (var part in Subtree.Of(dough.SceneObject)) part.Layer = Snapshot.Layer;
        var size = Vector2.One * (2 * PizzaRadius);
        var picture = Snapshot.Draw(new(Vector3.Zero, size), "Pizza")!;
        EngineObject.Destroy(dough.SceneObject);

        var pizza = EngineObject.Clone(template.Value!, Owner);
        store.Value = pizza;
        pizza.Name = "Pizza";
        Snapshot.Show(pizza, picture, Snapshot.Quad(size, Vector3.Zero, pizza.Name), new(Shaders.Picture));
        return pizza;
    }
}
