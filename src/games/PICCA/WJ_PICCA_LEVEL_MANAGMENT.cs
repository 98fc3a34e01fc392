using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT.BludoControlType;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT.BludoMovingType;

namespace Kelvo.ToolKit.Games;

/// <summary>Writes the counts, angles and modes of a pizza level from 1 to 15; level 0 is drawn by chance.</summary>
public sealed class WJ_PICCA_LEVEL_MANAGMENT : InstantAction
{
    /// <summary>How the dishes move.</summary>
    public enum BludoMovingType { Successively, LoopMove, Static }
    public enum BludoControlType { First, Second, Third, Fourth, Fifth }

    /// <summary>How the rolling pin is moved.</summary>
    public enum SkalkaMoveType { Simple, TwoTouches, Accelerometer }

    /// <summary>Without a start angle, one is drawn.</summary>
    private sealed record Level(int? Start, int Step, int Foods, int Clones, int Bottles, int Guests, int Sauces, int Dishes, int Pieces,
        int FirstPlace, BludoMovingType Moving, BludoControlType Control, bool Blink = false, bool Orders = false, int? Unwanted = null);

    private static readonly Level[] Levels =
    [
        new(0, 0, 5, 1, 1, 2, 0, 5, 2, 7, Successively, First),
        new(0, 180, 5, 2, 2, 4, 1, 5, 4, 7, LoopMove, Second),
        new(315, 45, 5, 3, 3, 6, 3, 5, 6, 7, Successively, First),
        new(null, 120, 5, 3, 3, 5, 1, 5, 4, 7, LoopMove, Second, Orders: true),
        new(45, 90, 3, 4, 1, 2, 1, 3, 2, 5, Successively, First),
        new(0, 180, 5, 2, 3, 5, 2, 1, 4, 0, Static, Third, Blink: true, Orders: true),
        new(315, 45, 5, 3, 3, 7, 1, 5, 6, 7, Successively, First, Orders: true),
        new(null, 90, 3, 4, 3, 5, 3, 3, 4, 7, LoopMove, Second, Orders: true),
        new(null, 120, 5, 3, 3, 3, 2, 1, 2, 0, Static, Third, Blink: true, Orders: true),
        new(null, 72, 3, 5, 3, 6, 1, 3, 6, 7, LoopMove, Second, Unwanted: 3),
        new(45, 90, 5, 2, 3, 3, 1, 5, 2, 7, Successively, First, Orders: true),
        new(null, 90, 3, 4, 3, 5, 3, 3, 4, 7, LoopMove, Second, Orders: true, Unwanted: 3),
        new(null, 90, 3, 4, 3, 7, 2, 2, 6, 0, LoopMove, Fourth, Blink: true, Orders: true, Unwanted: 12),
        new(null, 90, 3, 4, 3, 4, 1, 1, 4, 0, Static, Third, Blink: true),
        new(null, 72, 3, 5, 3, 7, 1, 3, 6, 0, LoopMove, Fifth, Blink: true, Orders: true, Unwanted: 20),
    ];

    private static readonly (int Foods, int Clones)[] Picks = [(5, 2), (5, 3), (4, 3), (3, 5), (3, 4)];

    public Var<int> LEVEL = 0;
    public Var<string> LevelValue = new();
    public Var<float> StartAngle = new(), AddAngle = new(), PiecesAngle = new(), PieceScale = new();

    /// <summary>Foods in a group, groups, bottles, guests, sauces, dishes.</summary>
    public Var<int> FoodCount = new(), ClonesCount = new(), ButilkiCount = new(), PersCount = new(), SousCount = new(), BludoCount = new();
    public Var<int> PiecesCount = new(), StartBludoPlace = new(), TotalFoodCount = new(), UnnecessaryFood = new();
    public Var<bool> isNeedBlink = new(), isNeedZakaz = new();
    public Var<BludoMovingType> BludoMovingValue = new();
    public Var<BludoControlType> BludoControlValue = new();
    public Var<SkalkaMoveType> SkalkaMoveValue = new();

    /// <summary>The last pick of level 0.</summary>
    public int index;

    protected override void Work()
    {
        if (LEVEL.Value < 0 || LEVEL.Value > Levels.Length) return;
        var (level, number) = LEVEL.Value == 0 ? (ByChance(), 1) : (Levels[LEVEL.Value - 1], LEVEL.Value);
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
        PieceScale.Value = level.Pieces == 2 ? 0.2f : 0.3f;
        PiecesAngle.Value = level.Pieces == 2 && LEVEL.Value != 0 ? 0 : 360 / level.Pieces;
        if (level.Unwanted is { } unwanted) UnnecessaryFood.Value = unwanted;
        isNeedBlink.Value = level.Blink;
        isNeedZakaz.Value = level.Orders;
        BludoMovingValue.Value = level.Moving;
        BludoControlValue.Value = level.Control;
        SkalkaMoveValue.Value = (SkalkaMoveType)((number - 1) / 5);
    }

    private Level ByChance()
    {
        var (foods, clones) = Picks[index = Rng.Range(0, Picks.Length)];
        var guests = Camera.Main?.Aspect >= 2 ? 2 : 4;
        return new(Rng.Range(20, 65), 360 / clones, foods, clones, 3, guests, 0, foods, guests, 7, Successively, First);
    }
}
