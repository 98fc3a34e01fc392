using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

// Some graphs report a finished game through ListenerFinishGame. PlayRecord itself records all other games.
public sealed partial class QJ_ParentZoneController : Script
{
    static QJ_ParentZoneController() => Statics.OnReset(() =>
    {
        OnFinishGameTrigger = null;
        WasInitialization = false;
    });

    public static event Action? OnFinishGameTrigger;

    /// <summary>In spite of the name, this tells whether any game has reported its end.</summary>
    public static bool WasInitialization { get; private set; }

    /// <summary>Must be called while the scene of the finished game is still active.</summary>
    public static void ListenerFinishGame()
    {
        WasInitialization = true;
        // These calls set the two names that PlayRecord gets.
        QJ_ParentZoneCurrentGame.GetActiveScene();
        QJ_ParentZoneCurrentCategory.GetActiveCategory();
        PlayRecord.Add(QJ_ParentZoneCurrentGame.CurrentSceneName, QJ_ParentZoneCurrentCategory.CurrentCategoryName);
        OnFinishGameTrigger.Raise();
    }
}
