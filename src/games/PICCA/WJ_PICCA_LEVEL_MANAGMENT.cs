using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT.BludoControlType;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT.BludoMovingType;

namespace Kelvo.ToolKit.Games;

/// <summary>Writes the counts, angles and modes of a pizza level. The levels go from 1 to 15, and level 0 is a random level.</summary>
[AlsoNamed("LoadPizzaLevel")]
public sealed class WJ_PICCA_LEVEL_MANAGMENT : InstantAction
{
    /// <summary>How the dishes move.</summary>
    public enum BludoMovingType { Successively, LoopMove, Static }

    /// <summary>
    /// How the dishes are controlled. Each way of moving has its usual control, and two levels have a control of their own.
    /// </summary>
    public enum BludoControlType { First, Second, Third, Fourth, Fifth }

    /// <summary>How the rolling pin is moved.</summary>
    public enum SkalkaMoveType { Simple, TwoTouches, Accelerometer }

    /// <summary>
    /// The toppings lie in groups. <paramref name="Clones"/> is the number of groups, and <paramref name="Foods"/> is the number of foods
    /// in each group. If <paramref name="Start"/> is null, the start angle is random. <paramref name="FirstPlace"/> is the index of the
    /// place for the first dish. With <paramref name="Blink"/>, the places for the toppings blink. With <paramref name="Orders"/>, the
    /// guests order.
    /// </summary>
    private sealed record Level(int? Start, int Step, int Foods, int Clones, int Bottles, int Guests, int Sauces, int Dishes, int Pieces,
        BludoMovingType Moving, BludoControlType? Control = null, int FirstPlace = 7, bool Blink = false, bool Orders = false,
        int? Unwanted = null);

    private static readonly Level[] Levels =
    [
        new(Start: 0, Step: 0, Foods: 5, Clones: 1, Bottles: 1, Guests: 2, Sauces: 0, Dishes: 5, Pieces: 2, Successively),
        new(Start: 0, Step: 180, Foods: 5, Clones: 2, Bottles: 2, Guests: 4, Sauces: 1, Dishes: 5, Pieces: 4, LoopMove),
        new(Start: 315, Step: 45, Foods: 5, Clones: 3, Bottles: 3, Guests: 6, Sauces: 3, Dishes: 5, Pieces: 6, Successively),
        new(Start: null, Step: 120, Foods: 5, Clones: 3, Bottles: 3, Guests: 5, Sauces: 1, Dishes: 5, Pieces: 4, LoopMove, Orders: true),
        new(Start: 45, Step: 90, Foods: 3, Clones: 4, Bottles: 1, Guests: 2, Sauces: 1, Dishes: 3, Pieces: 2, Successively, FirstPlace: 5),
        new(Start: 0, Step: 180, Foods: 5, Clones: 2, Bottles: 3, Guests: 5, Sauces: 2, Dishes: 1, Pieces: 4, Static,
            FirstPlace: 0, Blink: true, Orders: true),
        new(Start: 315, Step: 45, Foods: 5, Clones: 3, Bottles: 3, Guests: 7, Sauces: 1, Dishes: 5, Pieces: 6, Successively, Orders: true),
        new(Start: null, Step: 90, Foods: 3, Clones: 4, Bottles: 3, Guests: 5, Sauces: 3, Dishes: 3, Pieces: 4, LoopMove, Orders: true),
        new(Start: null, Step: 120, Foods: 5, Clones: 3, Bottles: 3, Guests: 3, Sauces: 2, Dishes: 1, Pieces: 2, Static,
            FirstPlace: 0, Blink: true, Orders: true),
        new(Start: null, Step: 72, Foods: 3, Clones: 5, Bottles: 3, Guests: 6, Sauces: 1, Dishes: 3, Pieces: 6, LoopMove, Unwanted: 3),
        new(Start: 45, Step: 90, Foods: 5, Clones: 2, Bottles: 3, Guests: 3, Sauces: 1, Dishes: 5, Pieces: 2, Successively, Orders: true),
        new(Start: null, Step: 90, Foods: 3, Clones: 4, Bottles: 3, Guests: 5, Sauces: 3, Dishes: 3, Pieces: 4, LoopMove,
            Orders: true, Unwanted: 3),
        new(Start: null, Step: 90, Foods: 3, Clones: 4, Bottles: 3, Guests: 7, Sauces: 2, Dishes: 2, Pieces: 6, LoopMove,
            Control: Fourth, FirstPlace: 0, Blink: true, Orders: true, Unwanted: 12),
        new(Start: null, Step: 90, Foods: 3, Clones: 4, Bottles: 3, Guests: 4, Sauces: 1, Dishes: 1, Pieces: 4, Static,
            FirstPlace: 0, Blink: true),
        new(Start: null, Step: 72, Foods: 3, Clones: 5, Bottles: 3, Guests: 7, Sauces: 1, Dishes: 3, Pieces: 6, LoopMove,
            Control: Fifth, FirstPlace: 0, Blink: true, Orders: true, Unwanted: 20),
    ];

    private const int LevelsForEachWayOfRolling = 5;

    /// <summary>The random level 0 gets one of these pairs.</summary>
    private static readonly (int Foods, int Clones)[] Picks = [(5, 2), (5, 3), (4, 3), (3, 5), (3, 4)];

    public Var<int> LEVEL = 0;
    public Var<string> LevelValue = new();
    public Var<float> StartAngle = new(), AddAngle = new(), PiecesAngle = new(), PieceScale = new();

    /// <summary>The numbers of foods in a group, of groups, of bottles, of guests, of sauces and of dishes.</summary>
    public Var<int> FoodCount = new(), ClonesCount = new(), ButilkiCount = new(), PersCount = new(), SousCount = new(), BludoCount = new();
    public Var<int> PiecesCount = new(), StartBludoPlace = new(), TotalFoodCount = new(), UnnecessaryFood = new();
    public Var<bool> isNeedBlink = new(), isNeedZakaz = new();
    public Var<BludoMovingType> BludoMovingValue = new();
    public Var<BludoControlType> BludoControlValue = new();
    public Var<SkalkaMoveType> SkalkaMoveValue = new();

    /// <summary>The index in <see cref="Picks"/> that was drawn for level 0.</summary>
    public int index;

    protected override void Work()
    {
        if (LEVEL.Value < 0 || LEVEL.Value > Levels.Length) return;
        // The random level is shown as level 1, and its rolling pin is moved as in level 1.
        var number = Math.Max(1, LEVEL.Value);
        var level = LEVEL.Value == 0 ? ByChance() : Levels[number - 1];
        LevelValue.Value = $"{number}";
        StartAngle.Value = level.Start ?? Rng.Range(0, 360);
        AddAngle.Value = level.Step;
        FoodCount.Value = level.Foods;
        ClonesCount.Value = level.Clones;
        TotalFoodCount.Value = level.Foods * level.Clones;
        ButilkiCount.Value = level.Bottles;
        SousCount.Value = level.Sauces;
        PersCount.Value = level.Guests;
        BludoCount.Value = level.Dishes;
        StartBludoPlace.Value = level.FirstPlace;
        PiecesCount.Value = level.Pieces;
        // Halves are the largest pieces, so they are shrunk most.
        PieceScale.Value = level.Pieces == 2 ? 0.2f : 0.3f;
        // For a pizza in two pieces the angle is 0 instead of 180, except in level 0, for old scenes.
        PiecesAngle.Value = level.Pieces == 2 && LEVEL.Value != 0 ? 0 : 360 / level.Pieces;
        // A level without a number of unwanted foods keeps that of the previous level, for old scenes.
        if (level.Unwanted is { } unwanted) UnnecessaryFood.Value = unwanted;
        isNeedBlink.Value = level.Blink;
        isNeedZakaz.Value = level.Orders;
        BludoMovingValue.Value = level.Moving;
        BludoControlValue.Value = level.Control ?? UsualControl(level.Moving);
        SkalkaMoveValue.Value = (SkalkaMoveType)((number - 1) / LevelsForEachWayOfRolling);
    }

    private static BludoControlType UsualControl(BludoMovingType moving) => moving switch
    {
        LoopMove => Second,
        Static => Third,
        _ => First,
    };

    private Level ByChance()
    {
        index = Rng.Range(0, Picks.Length);
        var (foods, clones) = Picks[index];
        // A very wide screen has fewer guests, for old scenes.
        var isVeryWide = Camera.Main?.Aspect >= 2;
        var guests = isVeryWide ? 2 : 4;
        var start = Rng.Range(20, 65);
        // Each guest gets one piece.
        return new(start, 360 / clones, foods, clones, Bottles: 3, guests, Sauces: 0, Dishes: foods, Pieces: guests, Successively);
    }
}
