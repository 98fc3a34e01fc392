using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// To show the child how to drag a thing, the hint hand drags a copy of the thing. The copy stands upright, is always turned like the
/// thing, or keeps the angle that the thing had when the copy was made.
/// </summary>
public enum CopyAngle { Upright, LikeThing, LikeThingAtFirst }

/// <summary>The special rules that some games have for the hint hand. The default values are for all other games.</summary>
public sealed record SceneRules
{
    /// <summary>The z position of the copy, counted from the hand. The copy is a child of the hand.</summary>
    public float CopyDepth { get; init; } = 50;

    /// <summary>The copy stays where the thing is, instead of being centred on the hand.</summary>
    public bool CopyKeepsPlace { get; init; }

    /// <summary>The copy loses its second child, which is the dirt or the outline of the thing.</summary>
    public bool DropsSecondChild { get; init; }

    /// <summary>The hand grips a part three levels below the thing, and the copy stands still while the hand fades in or out.</summary>
    public bool GripsPart { get; init; }

    /// <summary>The copy has a physical body that must not fall.</summary>
    public bool HasBody { get; init; }

    /// <summary>How the copy is turned while the hand fades in.</summary>
    public CopyAngle AngleInFadeIn { get; init; } = CopyAngle.Upright;

    /// <summary>How the copy is turned once the hand has faded in.</summary>
    public CopyAngle AngleInDrag { get; init; } = CopyAngle.Upright;

    /// <summary>A fixed world scale that the copy always has.</summary>
    public Vector3? CopyScale { get; init; }

    /// <summary>A fixed world scale that the copy has once the hand has faded in.</summary>
    public Vector3? DragScale { get; init; }

    /// <summary>The thing is hidden while the hand drags its copy.</summary>
    public bool HidesThing { get; init; } = true;

    /// <summary>The thing fades in again while the hand fades out.</summary>
    public bool FadesThingBack { get; init; } = true;

    /// <summary>
    /// The hand moves to the thing at the beginning of the waiting time before a hint, and not at the end. When the drag begins, all state
    /// machines get the event named "again".
    /// </summary>
    public bool IsSortingGame { get; init; }

    /// <summary>The thing is a hiding place, and the hand grips the character who hides there.</summary>
    public bool GripsHider { get; init; }

    public static SceneRules For(string scene, string hand) => (scene, hand) switch
    {
        ("MainScene" or "Pomyvka" or "PomyvkaKontur", _) => new() { DropsSecondChild = true },
        ("PryatkiScene", _) => new() { CopyKeepsPlace = true },
        ("VODOPROVOD_SC", _) => new() { GripsPart = true },
        ("PICKUPS", _) => new() { HasBody = true, AngleInFadeIn = CopyAngle.LikeThingAtFirst },
        ("PICCA", "HAND_BUTILKA") => new() { AngleInFadeIn = CopyAngle.LikeThing, AngleInDrag = CopyAngle.LikeThing },
        ("PICCA", "HAND_INGRID") =>
            new() { AngleInFadeIn = CopyAngle.LikeThing, AngleInDrag = CopyAngle.LikeThing, DragScale = new(0.8f, 0.8f, 0.1f) },
        ("AMBAR_SC", _) => new() { CopyScale = new(0.48f, 0.48f, 0.1f) },
        ("PHOTOROBOT", _) => new() { HidesThing = false, FadesThingBack = false },
        ("PAROCHKI" or "AKVARIUM_SC", _) => new() { FadesThingBack = false },
        _ => new(),
    };

    /// <summary>The rules of <see cref="JD1_WJ_HelpHandControl"/>, which is the first edition of the hand.</summary>
    public static SceneRules ForFirstEdition(string scene)
    {
        var usual = new SceneRules { CopyDepth = 20, HidesThing = false, FadesThingBack = false };
        return scene switch
        {
            "MainScene" => usual with { DropsSecondChild = true, IsSortingGame = true },
            "Pomyvka" or "PomyvkaKontur" => usual with { DropsSecondChild = true },
            "PryatkiScene" => usual with { CopyKeepsPlace = true, GripsHider = true },
            "xmasScene" => usual with { CopyDepth = 50 },
            "shopScene" => usual with { AngleInFadeIn = CopyAngle.LikeThing },
            "motherDayScene" => usual with { AngleInFadeIn = CopyAngle.LikeThing, AngleInDrag = CopyAngle.LikeThing },
            _ => usual,
        };
    }
}
