namespace Kelvo.ToolKit.Games;

/// <summary>
/// What a thing by the road does when a child taps it, and when the car passes it.
/// </summary>
/// <param name="Special">When the child taps the thing, one of these acts is played at random.</param>
/// <param name="Common">
/// When the car passes, one of these acts is played at random. Once in twenty times it is a special act instead.
/// </param>
/// <param name="Loop">This act is played again and again, from two seconds after the start.</param>
public sealed record Habit(Habit.Act[] Special, Habit.Act[] Common, Habit.Act? Loop = null)
{
    /// <summary>An act with this name instead of a part's name is played on the thing itself.</summary>
    public const string Itself = "";

    private static readonly Habit PinkTree =
        new([Clip(Itself, "TreePink_Zest", "PINK_TREE") with { Next = Clip(Itself, "TreePink_Emergence") }],
            [Clip(Itself, "TreePink_Palate")])
        { SpecialOnlyAtTap = true, OwnTapsOnly = true };

    private static readonly Dictionary<string, Habit> ByName = new()
    {
        ["ANTHILL"] = new([], []) { Endless = Story("Sc_Anthill") },
        ["LAKE_CONTROL"] = new([], []) { Endless = Story("Sc_Ozero") },
        ["MUSHROOM_CONTROL"] = new([Story("Sc_Mush")], [Clip(Itself, "Mushroom_Palate")]),
        ["TREE_SMALL_CONTROL"] = new([Story("Sc_TreeYellowFlow")], []),
        ["PALM_CONTROL"] = new([Story("Sc_Croc")], [Clip("PALM", "Palm_Palate", "CROC") with { With = Clip("CROC_PERS", "Croc_Palate") }]),
        ["OZERO_CONTROL"] = new([Story("Sc_Frog"), Story("Sc_Cane")], [], Clip("OZERO", "Lough_loop") with { PingPong = true }),
        ["SHAR_RED_CONTROL"] = new([], [], Clip(Itself, "Ballon")),
        ["HOLM_GREEN_CONTROL"] = new([Story("Sc_LambZest")], [Story("Sc_LambPalate") with { TapEnds = true }]) { SpecialOnlyAtTap = true },
        ["Snails"] = new([Clip("ULITKA_PERS", "Snail")], [Clip(Itself, "Conches")]),
        ["LAKE_ALL_CONTROL"] =
            new([Clip("FISH_CONTROL", "Fish_Zest", "LAKE_FISH")],
                [Clip("FISH_CONTROL", "Fish_PalateL"), Clip("FISH_CONTROL", "Fish_PalateR")]),
        ["ROCK_VIOLET_CONTROL"] = new([Clip("GNEZDO_CONTROL", "Nest_Zest", "BIRD_NEST")], [Clip("GNEZDO_CONTROL", "Nest_Palate")]),
        ["TREE_BIG_CONTROL"] = new([Clip("TREE_BIG", "AppleTree_Zest", "HEDGEHOG_TREE")], [Clip("TREE_BIG", "AppleTree_Palate")]),
        ["TREE_BIG_CONTROL_WITHBIRD"] = new([Clip("BIRD_BLUE", "BirdBlue")], [Clip("TREE_BIG", "BigTree_Palate")]),
        ["FLOWER_RED_CONTROL"] = new([Clip("BUTTERFLY", "Butterfly")], [Clip(Itself, "Flower_Palate")]),
        ["TREE_PINK"] = PinkTree,
        ["TREE_PINK_1"] = PinkTree,
        ["TREE_PINK_2"] = PinkTree,
    };

    /// <summary>A story that begins again whenever it has ended. A thing with such a story does nothing else.</summary>
    public Act? Endless { get; init; }

    /// <summary>When set, special acts are only played at a tap, never when the car passes.</summary>
    public bool SpecialOnlyAtTap { get; init; }

    /// <summary>When set, the thing ignores taps on other objects of its name.</summary>
    public bool OwnTapsOnly { get; init; }

    public static Habit? Of(string name) => ByName.GetValueOrDefault(name);

    /// <summary>An act that plays a clip, and perhaps a sound, on a part of the thing.</summary>
    private static Act Clip(string part, string clip, string? sound = null) => new(part, clip, sound);

    /// <summary>
    /// An act that shows a copy of a hidden part. This part has its own little story, and the copy hides itself when the story has ended.
    /// </summary>
    private static Act Story(string part) => new(part);

    /// <summary>A single act. It is a story if it has no clip.</summary>
    /// <param name="With">Another act that is played at the same time.</param>
    /// <param name="Next">The act that is played afterwards. Taps do nothing until it starts.</param>
    /// <param name="TapEnds">When set, a tap ends the story early and plays a special act.</param>
    public sealed record Act(
        string Part, string? Clip = null, string? Sound = null, Act? With = null, Act? Next = null, bool PingPong = false,
        bool TapEnds = false);
}
