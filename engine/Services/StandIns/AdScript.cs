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

    /// <summary>The reason why an ad of that unit does not load; null lets it load.</summary>
    public static Func<string, string?>? LoadFault { get; set; }

    /// <summary>The reason why a loaded ad does not show.</summary>
    public static Func<string, string?>? ShowFault { get; set; }
}

/// <summary>Holds what cards and strips have in common: they load after a while, or fail to.</summary>
public abstract class StandInAd(string unit)
{
    /// <summary>Grows with each load and when the ad is taken away, so that an earlier load knows that it is over.</summary>
    private int loads;

    /// <summary>The ad unit's id.</summary>
    public string Unit => unit;
    public bool IsLoaded { get; private protected set; }

    /// <summary>Raised on the main thread, as all other events of an ad are.</summary>
    public event Action? Loaded;
    public event Action<string>? LoadFailed;

    /// <summary>A call while the ad still loads begins anew.</summary>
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

    /// <summary>Takes it off the screen and forgets what was loaded.</summary>
    public void Destroy()
    {
        IsLoaded = false;
        loads++;
        Remove();
    }

    private protected abstract void Remove();
}
