using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Lines up an object's children around its position, in rows of equal length.</summary>
public sealed class LineUp : InstantAction
{
    public OwnerVar target = new();

    /// <summary>The distances from column to column and from row to row.</summary>
    public Var<float> spacing = 250f, rowSpacing = 250f;
    public Var<int> rows = 1;
    public bool shuffle;

    protected override void Work()
    {
        Transform[] things = [.. target.Value?.Transform.Children ?? []];
        if (shuffle) Rng.Shuffle(things);
        var lines = Math.Max(1, rows.Value);
        // The division rounds up, so that there is a place for every object.
        var columns = (things.Length + lines - 1) / lines;
        foreach (var (i, thing) in things.Index())
        {
            var column = i % columns;
            var row = i / columns;
            var x = (column - (columns - 1) / 2f) * spacing.Value;
            var y = ((lines - 1) / 2f - row) * rowSpacing.Value;
            thing.LocalPosition = new(x, y, thing.LocalPosition.z);
            // After a shuffle, the children get the same order as in the rows.
            thing.SiblingIndex = i;
        }
    }
}

/// <summary>Has a picture show another part of its drawing.</summary>
public sealed class ShowPart : InstantAction
{
    public OwnerVar target = new();
    public Var<string> part = "";

    protected override void Work()
    {
        if (target.Get<Picture>() is { } picture) picture.Show(picture.File, part.Value);
    }
}
