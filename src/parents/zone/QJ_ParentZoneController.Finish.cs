using Kelvo.Engine;

namespace Kelvo.ToolKit.Parents;

/// <summary>How the parents' zone hears of finished games.</summary>
public sealed partial class QJ_ParentZoneController : Script
{
    static QJ_ParentZoneController() => Statics.OnReset(() =>
    {
        OnFinishGameTrigger = null;
        WasInitialization = false;
    });

    public static event Action? OnFinishGameTrigger;

    public static bool WasInitialization { get; private set; }

    /// <summary>Call it while the finished game's scene is still the active one.</summary>
    public static void ListenerFinishGame()
    {
        if (!WasInitialization) QJ_ParentZoneInfoGames.Initialize();
        WasInitialization = true;
        OnFinishGameTrigger.Raise();
    }
}
