namespace Kelvo.ToolKit.Parents;

/// <summary>Asks parents for a rating after finished games. While nothing is bound to it, nobody is asked.</summary>
public interface IRatePrompt
{
    event Action? Closed;

    /// <summary>Sets the flow up with its default menus.</summary>
    void Configure();
    void PrintSettings();
    void IncrementGameFinished();
    void IncrementGameNotFinished();

    /// <summary>True when the rules allowed the prompt and it is shown.</summary>
    bool TryShow();
    bool ForceShow();
}
