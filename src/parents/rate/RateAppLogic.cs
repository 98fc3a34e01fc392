namespace Kelvo.Legacy.ToolKit;

/// <summary>The answer of the rate menu. Either Stars or Rated or Closed is set.</summary>
public sealed class RateButtonEventArgs : EventArgs
{
    public int? Stars;
    public bool? Rated, Closed;
    public string? MenuType;
}

public sealed class PauseStateEventArgs : EventArgs
{
    public bool Paused;
}

public interface IRateAppState
{
    /// <summary>Takes a <see cref="RateButtonEventArgs"/> or a <see cref="PauseStateEventArgs"/>.</summary>
    void Execute(EventArgs args);
}

public interface IRateAppLogic
{
    /// <summary>The current step of the rating flow. Null until the first rating.</summary>
    IRateAppState? State { get; set; }

    void ApplicationPaused(bool paused);
    void Rated(RateButtonEventArgs rating, RateAppPreferences preferences);
    void Closed(Action<RateAppFinishEventArgs>? reporter);
}

/// <summary>Passes ratings and pauses on to the current state. Closing the menu without a rating is only reported.</summary>
public sealed class StandardRateAppLogic : IRateAppLogic
{
    public IRateAppState? State { get; set; }

    public void ApplicationPaused(bool paused) => State?.Execute(new PauseStateEventArgs { Paused = paused });

    public void Rated(RateButtonEventArgs rating, RateAppPreferences preferences)
    {
        State ??= new EvaluationState(RateAppEngine.Settings, preferences);
        State.Execute(rating);
    }

    public void Closed(Action<RateAppFinishEventArgs>? reporter) => reporter?.Invoke(new() { RateAppMenuClosed = true });
}
