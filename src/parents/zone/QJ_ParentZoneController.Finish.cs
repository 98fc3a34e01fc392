using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

public sealed partial class QJ_ParentZoneController
{
    static QJ_ParentZoneController() => Statics.OnReset(() =>
    {
        OnFinishGameTrigger = null;
        WasInitialization = false;
    });

    public static event Action? OnFinishGameTrigger;

    /// <summary>In spite of the name, this tells whether any game has reported its end.</summary>
    public static bool WasInitialization { get; private set; }

    /// <summary>Lets a state machine report that its game is finished. The scene of this game must still be active.</summary>
    public static void ListenerFinishGame()
    {
        QJ_ParentZoneCurrentGame.GetActiveScene();
        QJ_ParentZoneCurrentCategory.GetActiveCategory();
        NoteFinish();
    }

    /// <summary>Does the same for a game and a category that the caller knows.</summary>
    public static void NoteFinish(string game, string category)
    {
        QJ_ParentZoneCurrentGame.CurrentSceneName = game;
        QJ_ParentZoneCurrentCategory.CurrentCategoryName = category;
        NoteFinish();
    }

    private static void NoteFinish()
    {
        WasInitialization = true;
        PlayRecord.Add(QJ_ParentZoneCurrentGame.CurrentSceneName, QJ_ParentZoneCurrentCategory.CurrentCategoryName);
        OnFinishGameTrigger.Raise();
    }
}
