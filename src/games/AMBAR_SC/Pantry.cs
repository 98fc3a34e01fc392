using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Helps the actions that take foods from the pantry. The pantry is an object whose children are groups, one for each colour. The children
/// of a group are the templates of the foods with this colour.
/// </summary>
internal static class Pantry
{
    public static SceneObject? AnyChild(SceneObject? parent) => Children.At(parent, Rng.Range(0, Children.Count(parent)));

    public static void Copy(SceneObject template, int count, SceneObject? bucket)
    {
        for (var i = 0; i < count; i++) Characters.Copy(template, bucket?.Transform);
    }

    /// <summary>Divides a total at random among some kinds. Each kind gets at least one, if the total is large enough for that.</summary>
    public static IEnumerable<int> Shares(int total, int kinds)
    {
        for (var kindsAfter = kinds - 1; kindsAfter >= 0 && total > 0; kindsAfter--)
        {
            var most = Math.Max(1, total - kindsAfter);
            var share = kindsAfter == 0 ? total : Rng.Range(1, most + 1);
            total -= share;
            yield return share;
        }
    }
}

/// <summary>
/// Creates the right foods of the level, the samples for the cart, and the wrong foods. The owner of this action is the pantry.
/// </summary>
[AlsoNamed("MakeBarnFoods")]
public sealed class QZ_AMBAR_CreateFoodForGame : InstantAction
{
    /// <summary>The number of foods of each right kind. One of the rows that fit the level is chosen at random.</summary>
    private static readonly int[][] CopyCounts = [[1, 2, 3], [1, 3, 4], [1, 4, 5], [2, 3, 4], [2, 4, 5], [3, 4, 5], [1, 2, 4], [1, 2, 5]];

    public Var<SceneObject?> rightBucket = new(), wrongBucket = new();

    /// <summary>Templates and groups that were used are moved here, so that they are not chosen a second time.</summary>
    public Var<SceneObject?> trash = new();

    /// <summary>The parent of the samples.</summary>
    public Var<SceneObject?> telegaNeedsFood = new();

    /// <summary>This number always counts three kinds of right foods, even if the level has fewer, for old scenes.</summary>
    public Var<int> storeRightFoodCount = new();
    public Var<int> storeWrongFoodCount = new();

    protected override void Work()
    {
        var kinds = Globals.Get<int>(BarnGlobals.RightKinds);
        var counts = Rng.Pick(RowsFor(kinds));
        var wrongTotal = Rng.Range(Globals.Get<int>(BarnGlobals.WrongFrom), Globals.Get<int>(BarnGlobals.WrongTo) + 1);
        storeRightFoodCount.Value = counts.Sum();
        storeWrongFoodCount.Value = wrongTotal;
        MakeRight(counts.Take(kinds));
        // If the wrong foods must look similar to the right foods, AddLookalikes creates them.
        if (!Globals.Get<bool>(BarnGlobals.SimilarColor)) MakeWrong(wrongTotal);
    }

    /// <summary>Returns the rows with as many foods as the level allows, or all rows if the level sets no limits.</summary>
    private static int[][] RowsFor(int kinds)
    {
        var fewest = Globals.Get<int>(BarnGlobals.RightFrom);
        var most = Globals.Get<int>(BarnGlobals.RightTo);
        int[][] fitting = [.. CopyCounts.Where(Fits)];
        return fitting.Length > 0 ? fitting : CopyCounts;

        bool Fits(int[] counts)
        {
            var total = counts.Take(kinds).Sum();
            return total >= fewest && total <= most;
        }
    }

    private void MakeRight(IEnumerable<int> counts)
    {
        var shared = Globals.Get<bool>(BarnGlobals.SameColor) ? Pantry.AnyChild(Owner) : null;
        foreach (var (kind, count) in counts.Index())
        {
            var group = shared ?? Pantry.AnyChild(Owner);
            if (Pantry.AnyChild(group) is { } template)
            {
                Pantry.Copy(template, count, rightBucket.Value);
                MakeSample(template, kind);
                Discard(template);
            }
            // A shared group is still needed for the next kinds, so it is discarded after the loop.
            if (!shared) Discard(group);
        }
        Discard(shared);
    }

    private void MakeSample(SceneObject template, int kind)
    {
        var sample = Characters.Copy(template, telegaNeedsFood.Value?.Transform);
        if (Children.At(sample, 0) is { } figure)
        {
            // State machines tell the kinds apart by the number at the beginning of this name.
            figure.Name = $"{kind}_{figure.Name}";
            // The log lists the kinds that the child has to find.
            Log.Info(figure.Name);
        }
        foreach (var machine in sample.GetComponents<StateMachine>()) EngineObject.Destroy(machine);
        EngineObject.Destroy(sample.GetComponent<Animation>());
        // The sample appears when Cart puts it on the sign of a wagon.
        sample.SetActive(false);
    }

    private void MakeWrong(int total)
    {
        foreach (var count in Pantry.Shares(total, Globals.Get<int>(BarnGlobals.WrongKinds)))
        {
            var group = Pantry.AnyChild(Owner);
            if (Pantry.AnyChild(group) is { } template) Pantry.Copy(template, count, wrongBucket.Value);
            Discard(group);
        }
    }

    private void Discard(SceneObject? used) => used?.Transform.SetParent(trash.Value?.Transform);
}

/// <summary>
/// Creates the wrong foods on levels where they look similar to the right foods. They are copies of the templates that are left in the
/// groups of the right foods.
/// </summary>
public sealed class AddLookalikes : InstantAction
{
    public Var<SceneObject?> trash = new(), wrongBucket = new();
    public Var<int> total = 0;

    protected override void Work()
    {
        if (!Globals.Get<bool>(BarnGlobals.SimilarColor)) return;
        // The trash contains the used templates and the used groups. Only templates have a Character.
        var groups = Children.Of(trash.Value).Where(used => !used.GetComponent<Character>());
        var left = Rng.Shuffled(groups.SelectMany(Children.Of));
        var shares = Pantry.Shares(total.Value, Globals.Get<int>(BarnGlobals.WrongKinds));
        foreach (var (template, count) in left.Zip(shares)) Pantry.Copy(template, count, wrongBucket.Value);
    }
}

/// <summary>
/// Moves everything from the trash back into the pantry, which is the owner of this action. The groups go back first. Then each food goes
/// back into its group: the group's name is the tag of the food.
/// </summary>
public sealed class RestockPantry : InstantAction
{
    public Var<SceneObject?> trash = new();

    protected override void Work()
    {
        foreach (var used in Children.Of(trash.Value))
            if (!used.GetComponent<Character>()) used.Transform.SetParent(Owner.Transform);
        foreach (var food in Children.Of(trash.Value)) food.Transform.SetParent(Owner.Transform.Find(food.Tag));
    }
}
