using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDishes.Remote;

/// <summary>Stores the authored default preferences at every start of the app.</summary>
public sealed class PlayerPrefsDefaultSetter : Script, IFinisher
{
    public event Action? Finished;

    protected override void OnStart()
    {
        BootstrapController.Instance?.RegisterFinisher(this);
        var data = Assets.Load<PlayerPrefsData>("PlayersPrefsDefaultData");
        foreach (var entry in data?.PlayersPrefsDefaultValues ?? []) SetData(entry);
        Finished.Raise();
    }

    // The app reads these entries under their full key, not under their short key.
    private static void SetData(RemoteEntry entry) => entry.StoreDefault(entry.FullKeyName);
}
