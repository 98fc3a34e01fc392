using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Sets the local position of the filter's own object, even if the caption is on another object.</summary>
public sealed class PositionFilter : RichTextFilter<PositionFilter.Data>
{
    public sealed class Data
    {
        public Vector3 Position;
    }

    /// <summary>The words and the data for which the position was last set.</summary>
    private (string words, Data data)? placed;

    public override string FilterTitle => "Position filter";

    public override void Apply(RichTextBase caption, Data data)
    {
        // A new colour, or new letters in any other caption, also run the filters. What the game has moved must not jump back then.
        if (placed == (caption.Text, data)) return;
        placed = (caption.Text, data);
        Transform.LocalPosition = data.Position;
    }
}

/// <summary>Takes all tags out of the caption's text.</summary>
public sealed partial class RemoveTagsFilter : RichTextFilter
{
    public override string FilterTitle => nameof(RemoveTagsFilter);

    public override void Apply(RichTextBase caption)
    {
        caption.Text = Tag().Replace(caption.Text, "");
        caption.Rebuild();
    }

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag();
}
