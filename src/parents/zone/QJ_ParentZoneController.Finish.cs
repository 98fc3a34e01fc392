using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

// For graphs that tell of a finished game themselves. Other games are recorded without this, by PlayRecord alone.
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
        WasInitialization = true;
        QJ_ParentZoneCurrentGame.GetActiveScene();
        QJ_ParentZoneCurrentCategory.GetActiveCategory();
        PlayRecord.Add(QJ_ParentZoneCurrentGame.CurrentSceneName, QJ_ParentZoneCurrentCategory.CurrentCategoryName);
        OnFinishGameTrigger.Raise();
    }
}
