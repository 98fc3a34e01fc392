namespace Kelvo.Engine;

/// <summary>Tells how the stand-ins for ads behave. Tests and the developers' console change it while the game runs.</summary>
public static class AdScript
{
    static AdScript() => Statics.OnReset(() =>
    {
        LoadSeconds = 0.5f;
        LoadFault = null;
        ShowFault = null;
    });

    public static float LoadSeconds { get; set; } = 0.5f;

    /// <summary>Receives the id of an ad unit. Returns the reason why its ad cannot be loaded, or null to let the ad load.</summary>
    public static Func<string, string?>? LoadFault { get; set; }

    /// <summary>Receives the id of an ad unit. Returns the reason why its loaded ad cannot be shown, or null to show the ad.</summary>
    public static Func<string, string?>? ShowFault { get; set; }
}

/// <summary>
/// The base of <see cref="AdCard"/>, which fills the screen, and <see cref="AdStrip"/>, a banner. An ad takes some time to load, and
/// loading may fail.
/// </summary>
public abstract class StandInAd(string unit)
{
    /// <summary>Every call of Load or Destroy raises this number. A load that sees a new number after its waiting time gives up.</summary>
    private int loads;

    /// <summary>The ad unit's id.</summary>
    public string Unit => unit;
    public bool IsLoaded { get; private protected set; }

    /// <summary>All events of an ad are raised on the main thread.</summary>
    public event Action? Loaded;
    public event Action<string>? LoadFailed;

    /// <summary>Starts to load the ad. If the ad is already loading, the loading starts again from the beginning.</summary>
    public async void Load()
    {
        loads++;
        var mine = loads;
        await MainThread.Delay(AdScript.LoadSeconds, real: true);
        if (mine != loads) return;
        if (AdScript.LoadFault?.Invoke(unit) is { } fault)
        {
            LoadFailed.Raise(fault);
            return;
        }
        IsLoaded = true;
        Loaded.Raise();
    }

    /// <summary>Takes the ad off the screen. The ad must be loaded again before it can be shown.</summary>
    public void Destroy()
    {
        IsLoaded = false;
        loads++;
        Remove();
    }

    private protected abstract void Remove();
}
