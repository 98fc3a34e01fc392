namespace Kelvo.ToolKit.Parents;

/// <summary>Asks parents for a rating after finished games. Without a bound implementation nobody is asked.</summary>
public interface IRatePrompt
{
    event Action? Closed;

    /// <summary>Prepares the rating flow with its default menus.</summary>
    void Configure();
    void PrintSettings();
    void IncrementGameFinished();
    void IncrementGameNotFinished();

    /// <summary>Shows the prompt if the rules allow it. Returns whether the prompt is shown.</summary>
    bool TryShow();
    bool ForceShow();
}
