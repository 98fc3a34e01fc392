using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Makes <see cref="winCount"/> windows out of the ship's only window. Then all windows are lined up, and tagged "Big" or "Little". The
/// copies are hidden and have no size yet.
/// </summary>
[AlsoNamed("MakeShipWindows")]
public sealed class JW_SPA_WindowPositioning : InstantAction
{
    public OwnerVar windowsControl = new();

    /// <summary>Without a number, the present windows are lined up.</summary>
    public Var<int> winCount = new();

    protected override void Work()
    {
        if (windowsControl.Value?.Transform is not { } holder) return;
        if (holder.FirstBelow() is not { } window || window.FirstBelow() is not { } pane) return;
        if (winCount.Value > 0)
        {
            // Further windows, and the copy in a single window's pane, are left from an earlier round.
            foreach (var leftover in holder.Children.Skip(1)) leftover.Discard();
            pane.Find($"{pane.Name}(Clone)")?.Discard();
        }
        for (var number = 2; number <= winCount.Value; number++)
        {
            var copy = ShrunkCopy(window, holder);
            copy.Name = $"{number}";
            copy.ActiveSelf = false;
        }
        // The pane of a single window has a copy of itself as its child, for old scenes.
        if (winCount.Value == 1) ShrunkCopy(pane, pane).Transform.Position = window.Position;
        DoConstruct(holder, winCount.Or(holder.ChildCount));
    }

    private static SceneObject ShrunkCopy(Transform template, Transform parent)
    {
        var copy = Templates.CopyBelow(template, parent);
        copy.Transform.LocalScale = new(0, 0, 1);
        return copy;
    }

    private static void DoConstruct(Transform holder, int count)
    {
        var rows = new PortholeRows(holder);
        var big = count <= 4;
        var top = count / 2;
        var step = rows.Size.x * (big ? 0.8f : 0.6f);
        foreach (var window in holder.Children) window.SceneObject.Tag = big ? "Big" : "Little";
        // The row stands a little to the right of the middle, for old scenes.
        if (count <= 5) rows.Lay(.., step, 0, OnlyArc(count), arcScale: big ? 0.75f : 0.55f, centring: 2.1f);
        else
        {
            rows.Lay(..top, step, rows.First.y, UpperArc(top));
            // The lower row lies between the origin of the holder and the place directly below the upper row.
            var directlyBelow = rows.First.y - rows.Size.y;
            var lowerY = Mathf.Lerp(0, directlyBelow, 0.45f);
            rows.Lay(top.., step, lowerY, LowerArc(count - top));
        }
    }

    /// <summary>How far each window of a single row is raised, so that the row follows the curve of the ship.</summary>
    private static float[] OnlyArc(int count) => count switch { 5 => [65, 22, 8, 22, 65], 4 => [14, 0, 0, 14], 3 => [14, 0, 14], _ => [] };
    private static float[] UpperArc(int count) =>
        count switch { 5 => [50, 30, 15, 30, 50], 4 => [50, 30, 30, 50], 3 => [38, 28, 38], _ => [] };
    private static float[] LowerArc(int count) =>
        count switch { 5 => [45, 12, 8, 12, 45], 4 => [35, 15, 15, 35], 3 => [30, 10, 30], _ => [] };
}

/// <summary>Compares the number of foods in a group with the number of the ship's windows. Stores the foods that get a window.</summary>
[AlsoNamed("MatchFoodsToWindows")]
public sealed class JW_SPA_FoodToTarelka : InstantAction
{
    public OwnerVar FoodGroup = new();
    public Var<int> windowsCount = 0;
    public Var<bool> trueCount = new();
    /// <summary>Gets the foods that get a window. They are taken from <see cref="originalArray"/>.</summary>
    public ArrayVar<SceneObject?> vectorArray = new();

    /// <summary>The foods of the group. The action remembers them here even if the graph binds no variable to this field.</summary>
    public ArrayVar<SceneObject?> originalArray = new([]);
    public string? moreChild, lessChild, equelChild;

    /// <summary>
    /// When set, <see cref="originalArray"/> gets the present foods of the group. If the flag is a variable, it then becomes false. Without
    /// a value, the array gets the foods whenever the group has some.
    /// </summary>
    public Var<bool> resize = new();

    protected override void Work()
    {
        if (FoodGroup.Value?.Transform is not { ChildCount: var count } group) return;
        if (resize.Or(count > 0)) originalArray.Set(group.Children.Select(food => food.SceneObject));
        resize.SetIfNamed(false);
        if (count == 0)
        {
            // The foods have left the group, so all of them are on board. There is nothing left to compare.
            vectorArray.Set(originalArray.Items.ToList());
            return;
        }
        var seats = windowsCount.Value;
        var seated = Math.Min(count, seats);
        vectorArray.Set(originalArray.Items.Take(seated).ToList());
        trueCount.Value = count == seats;
        if (count > seats) Send(moreChild);
        else if (count < seats) Send(lessChild);
        else Send(equelChild);
    }
}
