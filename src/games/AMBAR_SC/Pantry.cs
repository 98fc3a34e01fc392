using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Helps the actions that draw from a pantry. Its children are colour groups, and theirs are food templates.</summary>
internal static class Pantry
{
    public static SceneObject? AnyChild(SceneObject? parent) => Children.At(parent, Rng.Range(0, Children.Count(parent)));

    public static void Copy(SceneObject template, int count, SceneObject? bucket)
    {
        for (var i = 0; i < count; i++) Characters.Copy(template, bucket?.Transform);
    }

    /// <summary>Splits a total by chance; each kind gets at least one while the total lasts.</summary>
    public static IEnumerable<int> Shares(int total, int kinds)
    {
        for (var toCome = kinds - 1; toCome >= 0 && total > 0; toCome--)
        {
            var share = toCome == 0 ? total : Rng.Range(1, total - toCome + 1);
            total -= share;
            yield return share;
        }
    }
}

/// <summary>Makes the level's right foods, the cart's samples and the wrong foods. Its owner is the pantry.</summary>
public sealed class QZ_AMBAR_CreateFoodForGame : InstantAction
{
    private static readonly int[][] CopyCounts = [[1, 2, 3], [1, 3, 4], [1, 4, 5], [2, 3, 4], [2, 4, 5], [3, 4, 5], [1, 2, 4], [1, 2, 5]];

    /// <summary>Used templates and groups go to the trash, so that none is drawn twice; the samples go to the cart.</summary>
    public Var<SceneObject?> rightBucket = new(), wrongBucket = new(), trash = new(), telegaNeedsFood = new();

    /// <summary>The right count is that of three kinds, also where the level has fewer.</summary>
    public Var<int> storeRightFoodCount = new(), storeWrongFoodCount = new();

    protected override void Work()
    {
        var counts = Rng.Pick(CopyCounts);
        var wrongTotal = Rng.Range(Globals.Get<int>(BarnGlobals.WrongFrom), Globals.Get<int>(BarnGlobals.WrongTo) + 1);
        storeRightFoodCount.Value = counts.Sum();
        storeWrongFoodCount.Value = wrongTotal;
        MakeRight(counts.Take(Globals.Get<int>(BarnGlobals.RightKinds)));
        if (!Globals.Get<bool>(BarnGlobals.SimilarColor)) MakeWrong(wrongTotal);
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
            if (!shared) Discard(group);
        }
        Discard(shared);
    }

    private void MakeSample(SceneObject template, int kind)
    {
        var sample = Characters.Copy(template, telegaNeedsFood.Value?.Transform);
        // Graphs can tell the kinds apart by the number in this name.
        if (Children.At(sample, 0) is { } first)
        {
            first.Name = $"{kind}_{first.Name}";
            Log.Info(first.Name);
        }
        foreach (var machine in sample.GetComponents<StateMachine>()) EngineObject.Destroy(machine);
        EngineObject.Destroy(sample.GetComponent<Animation>());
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

/// <summary>On levels of similar colours, makes the wrong foods from what is left in the right foods' groups.</summary>
public sealed class AddLookalikes : InstantAction
{
    public Var<SceneObject?> trash = new(), wrongBucket = new();
    public Var<int> total = 0;

    protected override void Work()
    {
        if (!Globals.Get<bool>(BarnGlobals.SimilarColor)) return;
        var groups = Children.Of(trash.Value).Where(used => !used.GetComponent<Character>());
        var left = Rng.Shuffled(groups.SelectMany(Children.Of));
        var shares = Pantry.Shares(total.Value, Globals.Get<int>(BarnGlobals.WrongKinds));
        foreach (var (template, count) in left.Zip(shares)) Pantry.Copy(template, count, wrongBucket.Value);
    }
}

/// <summary>Takes the trash back into the pantry, which is its owner. Groups are named like the colour tags of their foods.</summary>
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
