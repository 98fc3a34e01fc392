/*
 * Copies each entry of an authored list into the preferences, replacing any value already stored
 * under the same key, and then raises Finished.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;

namespace JollyDishes.Remote;

/// <summary>Stores the authored preferences under their full names, at every start.</summary>
public sealed class PlayerPrefsDefaultSetter : Script, IFinisher
{
    public event Action? Finished;

    protected override void OnStart()
    {
        // Finished is raised before this method returns, so registering after the loop could come
        // too late.
        if (BootstrapController.Instance is { } bootstrap && bootstrap) bootstrap.RegisterFinisher(this);
        foreach (var entry in Assets.Load<PlayerPrefsData>("PlayersPrefsDefaultData")?.PlayersPrefsDefaultValues ?? []) SetData(entry);
        Finished.Raise();
    }

    private static void SetData(RemoteEntry entry)
    {
        switch (entry.Type)
        {
            case RemoteEntryTypes.Bool: PlayerPrefs.SetInt(entry.FullKeyName, entry.GetBoolValue() ? 1 : 0); break;
            case RemoteEntryTypes.Int: PlayerPrefs.SetInt(entry.FullKeyName, entry.GetIntValue()); break;
            case RemoteEntryTypes.Float: PlayerPrefs.SetFloat(entry.FullKeyName, entry.GetFloatValue()); break;
            // Undefined also ends here, so an entry without a known type is stored as its raw
            // text.
            default: PlayerPrefs.SetString(entry.FullKeyName, entry.StringValue); break;
        }
    }
}
