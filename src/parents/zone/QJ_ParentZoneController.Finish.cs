using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

// Graphs that report a finished game themselves call ListenerFinishGame. All other games are recorded by PlayRecord directly.
public sealed partial class QJ_ParentZoneController : Script
{
    static QJ_ParentZoneController() => Statics.OnReset(() =>
    {
        OnFinishGameTrigger = null;
        WasInitialization = false;
    });

    public static event Action? OnFinishGameTrigger;

    /// <summary>In spite of the name, this tells whether a game has reported its end since the program started.</summary>
    public static bool WasInitialization { get; private set; }

    /// <summary>Must be called while the scene of the finished game is still active.</summary>
    public static void ListenerFinishGame()
    {
        WasInitialization = true;
        // These two methods store the names that PlayRecord.Add gets.
        QJ_ParentZoneCurrentGame.GetActiveScene();
        QJ_ParentZoneCurrentCategory.GetActiveCategory();
        PlayRecord.Add(QJ_ParentZoneCurrentGame.CurrentSceneName, QJ_ParentZoneCurrentCategory.CurrentCategoryName);
        OnFinishGameTrigger.Raise();
    }
}
