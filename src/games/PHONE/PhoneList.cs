using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves letters and their foods into the rows of a list: the letters to the left of its middle, the foods to the right.</summary>
[AlsoNamed("ListFoodsAndLetters")]
public sealed class QY_SET_FOOD_IN_SCROLL : InstantAction
{
    public Var<SceneObject?> foodParent = new(), letterParent = new(), parent = new();
    public Var<float> sizeYfsm = 150f;

    protected override void Work()
    {
        if (parent.Value?.Transform is not { } list) return;
        Transform[] foods = [.. foodParent.Value?.Transform.Children ?? []];
        Transform[] letters = [.. letterParent.Value?.Transform.Children ?? []];
        if (foods.Length != letters.Length) Log.Info($"{foods.Length} foods, but {letters.Length} letters");
        // The list is as wide as the camera's picture in pixels. Half of an odd width is rounded down, for old scenes.
        var middle = MathF.Floor((Camera.Main?.PixelRect.width ?? 0) / 2);
        // Each letter and each food gets a square of this size.
        var size = sizeYfsm.Value;
        for (var row = 0; row < foods.Length; row++)
        {
            Put(foods[row], middle + size / 2, row);
            if (row < letters.Length) Put(letters[row], middle - size / 2, row);
        }
        (list as Rectangle)?.SizeDelta = new(0, foods.Length * size);

        void Put(Transform item, float x, int row)
        {
            item.SetParent(list);
            item.LocalPosition = new(x, -size / 2 - size * row, 0);
        }
    }
}

/// <summary>Gives each row of the list a letter and its food, and names the row after the letter.</summary>
public sealed class FillPhoneBook : InstantAction
{
    /// <summary>
    /// The children of the list come in pairs: a row and the label of this row. The first child of a row is the seat for its food.
    /// </summary>
    public OwnerVar list = new();
    public ArrayVar<string> letters = new();

    protected override void Work()
    {
        foreach (var (pair, letter) in (list.Value?.Transform.Children ?? []).Chunk(2).Zip(letters.Items))
        {
            if (pair is not [var row, var label] || row.Children.FirstOrDefault() is not { } seat) continue;
            row.SceneObject.Name = letter;
            label.GetComponent<RichText>()?.Text = letter;
            seat.DiscardChildren();
            if (QX_LoadFoodByLang.foodCollection.Find(letter) is { } entry) Characters.Create(entry.FoodName, seat);
        }
    }
}

/// <summary>Moves the list up and down with the finger, until the finger lifts.</summary>
[AlsoNamed("ScrollList")]
public sealed class QY_PHONE_SCROLL_VI : MachineAction
{
    public Var<SceneObject?> swapGoFSM = new();
    public Var<float> inertia = new();

    /// <summary>
    /// The greatest distance, up or down, that the finger had from its start. Coming back does not lower it. After a press that was broken
    /// off, it is endless.
    /// </summary>
    public Var<float> farthest = new();

    private float first, last;

    private static float PointerY => Camera.Main?.ScreenToWorld(InputMT.mousePosition).y ?? 0;

    public override void Enter()
    {
        first = last = PointerY;
        farthest.Value = 0;
    }

    public override void Update()
    {
        if (!Finger.IsDown)
        {
            // The graph takes a short way for a tap, but a press that is broken off, for example by the other hand, is none.
            if (Finger.IsBrokenOff) farthest.Value = float.MaxValue;
            Finish();
            return;
        }
        Finger.Keep();
        var step = PointerY - last;
        inertia.Value = step;
        last = PointerY;
        farthest.Value = MathF.Max(farthest.Value, MathF.Abs(last - first));
        swapGoFSM.Value?.Transform.Position += new Vector3(0, step, 0);
    }
}

/// <summary>Keeps a point within the bounds that the graph gives. If a minimum is above its maximum, the maximum counts.</summary>
[AlsoNamed("KeepPointInBounds")]
public sealed class QY_PHONE_minmaxXY : InstantAction
{
    public Var<float> minX = float.MinValue, maxX = float.MaxValue, minY = float.MinValue, maxY = float.MaxValue;
    public Var<float> resultX = new(), resultY = new();

    protected override void Work()
    {
        resultX.Value = MathF.Min(MathF.Max(resultX.Value, minX.Value), maxX.Value);
        resultY.Value = MathF.Min(MathF.Max(resultY.Value, minY.Value), maxY.Value);
    }
}
