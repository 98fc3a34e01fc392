using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>The names of the global variables that describe the current level.</summary>
public static class BarnGlobals
{
    private const string Folder = "QZ/AMB/LEVELS/";

    public const string Level = "QZ/AMB/LevelNum";
    public const string RightKinds = Folder + "NeedGamesCount", WrongKinds = Folder + "WrongFoodCount";
    public const string RightFrom = Folder + "TotalRightCopiesCount/From", RightTo = Folder + "TotalRightCopiesCount/To";
    public const string WrongFrom = Folder + "TotalWrongCopiesCount/From", WrongTo = Folder + "TotalWrongCopiesCount/To";
    public const string SameColor = Folder + "SameRightFoodColor", SimilarColor = Folder + "SimilarWrongFoodColor";
    public const string Roaming = Folder + "DifferentPos", Light = Folder + "isLightEnabled";
    public const string Stay = Folder + "WaitingBeforeHide", Speed = Folder + "LookHideAnimSpeed";
    public const string WaitFrom = Folder + "WaitingBeforeLookOutFROM", WaitTo = Folder + "WaitingBeforeLookOutTO";
    public const string Throwing = Folder + "isShootModeEnabled", ThrowTarget = Folder + "targetPomidorkaPos";
}

/// <summary>The number of kinds of food, and the smallest and the largest number of foods of all these kinds together.</summary>
public readonly record struct BarnFoods(int Kinds, int From, int To);

/// <summary>
/// A food looks out for Stay seconds. Then it hides for at least WaitFrom and at most WaitTo seconds. Speed is a factor for the speed of
/// its movements. On harder levels, the foods move a little more slowly, but look out for a shorter time.
/// </summary>
public readonly record struct BarnPace(float Stay, float WaitFrom, float WaitTo, float Speed);

/// <summary>One level of hide-and-seek.</summary>
/// <param name="Right">The foods that the child has to find.</param>
/// <param name="Wrong">The other foods.</param>
/// <param name="Pace">How long and how often the foods look out.</param>
/// <param name="SameColor">If this is true, all right foods have the same colour.</param>
/// <param name="SimilarColor">If this is true, the wrong foods have the colours of the right foods.</param>
/// <param name="Roaming">If this is true, a food chooses a new hideout each time it hides.</param>
/// <param name="Fog">If this is true, fog drifts across the yard.</param>
/// <param name="Bonus">If this is true, flying bonuses appear.</param>
/// <param name="Light">If this is true, it is night, and a light moves to and fro.</param>
public sealed record BarnLevel(BarnFoods Right, BarnFoods Wrong, BarnPace Pace, bool SameColor = false, bool SimilarColor = false,
    bool Roaming = false, bool Fog = false, bool Bonus = true, bool Light = false)
{
    public const int Last = 15;

    private static readonly BarnFoods NoFoods = new(0, 0, 0), FewFoods = new(2, 2, 4);
    private static readonly BarnFoods TwoKinds = new(2, 6, 9), ThreeKinds = new(3, 8, 12);
    private static readonly BarnPace Easy = new(1.5f, 0.5f, 1, 1), Brisk = new(1.2f, 1.5f, 1.7f, 0.9f), Hard = new(1.1f, 1.3f, 1.5f, 0.85f);

    /// <summary>The levels by their numbers. A child begins with number 1. Number 0 is for scenes that set no number.</summary>
    private static readonly BarnLevel[] All =
    [
        new(ThreeKinds, NoFoods, Brisk, Bonus: false),
        new(new(1, 3, 3), NoFoods, Easy, Bonus: false),
        new(new(1, 3, 5), new(1, 2, 4), Easy, Bonus: false),
        new(TwoKinds, NoFoods, Easy, Bonus: false),
        new(TwoKinds, FewFoods, Easy),
        new(TwoKinds, FewFoods, Easy, SameColor: true),
        new(ThreeKinds, NoFoods, Brisk),
        new(ThreeKinds, FewFoods, Brisk, SimilarColor: true),
        new(TwoKinds, NoFoods, Brisk, SameColor: true, Light: true),
        new(ThreeKinds, NoFoods, Brisk, Fog: true),
        new(TwoKinds, FewFoods, Brisk, SimilarColor: true, Roaming: true),
        new(ThreeKinds, FewFoods, Hard, SimilarColor: true, Roaming: true),
        new(ThreeKinds, FewFoods, Hard, SimilarColor: true, Roaming: true, Light: true),
        new(ThreeKinds, FewFoods, Hard, SimilarColor: true, Roaming: true, Fog: true),
        new(new(3, 10, 13), FewFoods, Hard, SameColor: true, SimilarColor: true, Roaming: true),
        new(new(3, 10, 13), FewFoods, Hard, SameColor: true, SimilarColor: true, Roaming: true, Fog: true, Light: true),
    ];

    /// <summary>How many levels have begun so far.</summary>
    public static int Starts { get; private set; }

    /// <summary>Returns the level with this number, or level 1 if there is no such level.</summary>
    public static BarnLevel Of(int number) => All[number is < 0 or > Last ? 1 : number];

    /// <summary>
    /// Writes the foods and the pace of the level into the global variables. The caller must switch the light, the fog and the bonuses on
    /// or off, because they are objects of the scene.
    /// </summary>
    public void Publish()
    {
        Starts++;
        (string, object)[] values =
        [
            (BarnGlobals.RightKinds, Right.Kinds), (BarnGlobals.RightFrom, Right.From), (BarnGlobals.RightTo, Right.To),
            (BarnGlobals.WrongKinds, Wrong.Kinds), (BarnGlobals.WrongFrom, Wrong.From), (BarnGlobals.WrongTo, Wrong.To),
            (BarnGlobals.SameColor, SameColor), (BarnGlobals.SimilarColor, SimilarColor), (BarnGlobals.Roaming, Roaming),
            (BarnGlobals.Stay, Pace.Stay), (BarnGlobals.WaitFrom, Pace.WaitFrom), (BarnGlobals.WaitTo, Pace.WaitTo),
            (BarnGlobals.Speed, Pace.Speed),
        ];
        foreach (var (name, value) in values) Globals.Set(name, value);
    }
}
