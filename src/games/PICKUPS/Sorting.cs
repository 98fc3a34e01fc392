using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>The colours of the lorries. Each colour has a voice line, and foods that nobody would take for another colour.</summary>
public static class SortedColours
{
    private static readonly Dictionary<string, (string line, string[] foods)> All = new()
    {
        ["RED"] = ("COLORS/RED", ["STRAWBERRY", "TOMATO", "CHILIPEPPER", "POMEGRANATE", "APPLE"]),
        ["YEL"] = ("COLORS/YELLOW", ["BANANA", "APPLE_YELLOW", "LEMON", "CHEESE", "QUINCE"]),
        ["GRE"] = ("COLORS/GREEN", ["WATERMELON", "CUCUMBER", "CABBAGE_GREEN", "BROKKOLI", "APPLE_GREEN", "GRAPES_GREEN"]),
        ["BLU"] = ("COLORS/BLUE", ["JELLY_BLUE", "BLUEBERRY", "LOLLIPOP", "GRAPES_BLUE"]),
    };

    public static string LineOf(string colour) => All[colour].line;

    public static IEnumerable<string> Draw(string colour, int count) => Rng.Shuffled(All[colour].foods).Take(count);
}

/// <summary>
/// Paints the lorries below an object in the next colours of a list. For the seats of each lorry, chooses different foods at random.
/// </summary>
public sealed class PaintLorries : InstantAction
{
    public OwnerVar lorries = new();
    public ArrayVar<string> colours = new(), storeFoods = new();

    /// <summary>The index of the next colour. Each run goes on in the list where the previous run ended.</summary>
    private int next;

    protected override void Work()
    {
        storeFoods.Items.Clear();
        foreach (var lorry in lorries.Value?.GetComponentsInChildren<Pickup>(includeInactive: true) ?? [])
        {
            var colour = colours.Items[next % colours.Items.Count];
            next++;
            lorry.Paint(colour);
            storeFoods.Items.AddRange(SortedColours.Draw(colour, lorry.Capacity));
        }
    }
}

/// <summary>
/// Gives a food a sign to hold. The sign stands for the food's colour, so that colour-blind children find the right lorry.
/// </summary>
public sealed class HoldColourSign : InstantAction
{
    public Var<SceneObject?> template = new(), store = new();

    /// <summary>Receives the voice line that names the colour.</summary>
    public Var<string> storeLine = "";

    protected override void Work()
    {
        if (template.Value is not { } blank) return;
        var held = EngineObject.Clone(blank, Owner.Transform);
        held.Transform.LocalPosition = blank.Transform.LocalPosition;
        if (held.FirstShownPart<Picture>() is { } sign) sign.Show(sign.File, "SIGN_" + Owner.Tag);
        store.Value = held;
        storeLine.Value = SortedColours.LineOf(Owner.Tag);
    }
}

/// <summary>While its state lasts, the hint hand carries a waiting food to the lorry of its colour.</summary>
public sealed class HintSorting : MachineAction
{
    public Var<SceneObject?> row = new(), lorries = new();

    public override void Enter() => Hints.Next(NextMove);

    public override void Exit() => Hints.Clear();

    private Hint? NextMove()
    {
        if (row.Value?.GetComponentInChildren<Character>()?.SceneObject is not { } food) return null;
        var lorry = lorries.Value?.Transform.Children.FirstOrDefault(each => each.SceneObject.Tag == food.Tag);
        return lorry ? Hint.Drag(food, lorry.SceneObject) : null;
    }
}
