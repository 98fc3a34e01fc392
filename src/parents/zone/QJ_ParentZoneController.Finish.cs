using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

/// <summary>Serves graphs that tell of a finished game themselves; the common frame records it by <see cref="PlayRecord"/> alone.</summary>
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
