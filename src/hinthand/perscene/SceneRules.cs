using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>What single games ask of the per-scene hand; the defaults are those of every other scene.</summary>
public sealed record SceneRules
{
    /// <summary>The copy's local z below the hand.</summary>
    public float CopyDepth { get; init; } = 50;

    /// <summary>The copy stays where the thing is in place of being centred below the hand.</summary>
    public bool CopyKeepsPlace { get; init; }

    /// <summary>The copy goes without its second child, the thing's dirt or outline.</summary>
    public bool DropsSecondChild { get; init; }

    /// <summary>The hand takes the thing by a part three levels down, and the copy stands still while the hand fades.</summary>
    public bool GripsPart { get; init; }

    /// <summary>The copy's body must not fall, and it keeps the thing's first angle while the hand comes.</summary>
    public bool HasBody { get; init; }

    /// <summary>The copy turns with the thing while the hand comes, and from the drag on.</summary>
    public bool TurnsInFadeIn { get; init; }
    public bool TurnsInDrag { get; init; }

    /// <summary>A fixed world scale of the copy: always, or from the drag on.</summary>
    public Vector3? CopyScale { get; init; }
    public Vector3? DragScale { get; init; }

    /// <summary>The thing goes while its copy is dragged, and fades in again as the hand goes.</summary>
    public bool HidesThing { get; init; } = true;
    public bool FadesThingBack { get; init; } = true;

    /// <summary>The hand is placed on entering the state, and broadcasts "again" as its drag begins.</summary>
    public bool Sorts { get; init; }

    /// <summary>The thing is a hiding place, and the hand takes its first child, the one who hides.</summary>
    public bool GripsHider { get; init; }

    public static SceneRules For(string scene, string hand) => (scene, hand) switch
    {
        ("MainScene" or "Pomyvka" or "PomyvkaKontur", _) => new() { DropsSecondChild = true },
        ("PryatkiScene", _) => new() { CopyKeepsPlace = true },
        ("VODOPROVOD_SC", _) => new() { GripsPart = true },
        ("PICKUPS", _) => new() { HasBody = true },
        ("PICCA", "HAND_BUTILKA") => new() { TurnsInFadeIn = true, TurnsInDrag = true },
        ("PICCA", "HAND_INGRID") => new() { TurnsInFadeIn = true, TurnsInDrag = true, DragScale = new(0.8f, 0.8f, 0.1f) },
        ("AMBAR_SC", _) => new() { CopyScale = new(0.48f, 0.48f, 0.1f) },
        ("PHOTOROBOT", _) => new() { HidesThing = false, FadesThingBack = false },
        ("PAROCHKI" or "AKVARIUM_SC", _) => new() { FadesThingBack = false },
        _ => new(),
    };

    public static SceneRules ForFirstEdition(string scene)
    {
        var usual = new SceneRules { CopyDepth = 20, HidesThing = false, FadesThingBack = false };
        return scene switch
        {
            "MainScene" => usual with { DropsSecondChild = true, Sorts = true },
            "Pomyvka" or "PomyvkaKontur" => usual with { DropsSecondChild = true },
            "PryatkiScene" => usual with { CopyKeepsPlace = true, GripsHider = true },
            "xmasScene" => usual with { CopyDepth = 50 },
            "shopScene" => usual with { TurnsInFadeIn = true },
            "motherDayScene" => usual with { TurnsInFadeIn = true, TurnsInDrag = true },
            _ => usual,
        };
    }
}
