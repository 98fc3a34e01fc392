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
    // In new(part, clip, sound), the part "" is the thing itself. An act with only a part shows a hidden object for a while.
    private static readonly Habit PinkTree =
        new([new("", "TreePink_Zest", "PINK_TREE", Next: new("", "TreePink_Emergence"))],
            [new("", "TreePink_Palate")])
        { SpecialOnlyAtTap = true };

    private static readonly Dictionary<string, Habit> ByName = new()
    {
        ["ANTHILL"] = new([], []) { Endless = new("Sc_Anthill") },
        ["LAKE_CONTROL"] = new([], []) { Endless = new("Sc_Ozero") },
        ["MUSHROOM_CONTROL"] = new([new("Sc_Mush")], [new("", "Mushroom_Palate")]),
        ["TREE_SMALL_CONTROL"] = new([new("Sc_TreeYellowFlow")], []),
        ["PALM_CONTROL"] = new([new("Sc_Croc")], [new("PALM", "Palm_Palate", "CROC", With: new("CROC_PERS", "Croc_Palate"))]),
        ["OZERO_CONTROL"] = new([new("Sc_Frog"), new("Sc_Cane")], [], new("OZERO", "Lough_loop", PingPong: true)),
        ["SHAR_RED_CONTROL"] = new([], [], new("", "Ballon")),
        ["HOLM_GREEN_CONTROL"] = new([new("Sc_LambZest")], [new("Sc_LambPalate", Yields: true)]) { SpecialOnlyAtTap = true },
        ["Snails"] = new([new("ULITKA_PERS", "Snail")], [new("", "Conches")]),
        ["LAKE_ALL_CONTROL"] =
            new([new("FISH_CONTROL", "Fish_Zest", "LAKE_FISH")],
                [new("FISH_CONTROL", "Fish_PalateL"), new("FISH_CONTROL", "Fish_PalateR")]),
        ["ROCK_VIOLET_CONTROL"] = new([new("GNEZDO_CONTROL", "Nest_Zest", "BIRD_NEST")], [new("GNEZDO_CONTROL", "Nest_Palate")]),
        ["TREE_BIG_CONTROL"] = new([new("TREE_BIG", "AppleTree_Zest", "HEDGEHOG_TREE")], [new("TREE_BIG", "AppleTree_Palate")]),
        ["TREE_BIG_CONTROL_WITHBIRD"] = new([new("BIRD_BLUE", "BirdBlue")], [new("TREE_BIG", "BigTree_Palate")]),
        ["FLOWER_RED_CONTROL"] = new([new("BUTTERFLY", "Butterfly")], [new("", "Flower_Palate")]),
        ["TREE_PINK"] = PinkTree,
        ["TREE_PINK_1"] = PinkTree,
        ["TREE_PINK_2"] = PinkTree,
    };

    /// <summary>A story that begins again whenever it has ended. A thing with such a story does nothing else.</summary>
    public Act? Endless { get; init; }

    /// <summary>When set, special acts are only played at a tap, never when the car passes.</summary>
    public bool SpecialOnlyAtTap { get; init; }

    public static Habit? Of(string name) => ByName.GetValueOrDefault(name);

    /// <summary>
    /// Plays a clip on a part of the thing. Without a clip, the act is a story: the part is a hidden object, and a copy of this object is
    /// shown. The copy hides itself when the story has ended.
    /// </summary>
    /// <param name="With">Another act that is played at the same time.</param>
    /// <param name="Next">The act that is played afterwards. Taps do nothing until it starts.</param>
    /// <param name="Yields">When set, a tap ends the story early and plays a special act.</param>
    public sealed record Act(
        string Part, string? Clip = null, string? Sound = null, Act? With = null, Act? Next = null, bool PingPong = false,
        bool Yields = false);
}
