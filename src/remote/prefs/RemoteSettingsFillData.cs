using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace JollyDishes.Remote;

/// <summary>The remote settings that the app keeps in its preferences, with their defaults.</summary>
public sealed class RemoteSettingsFillData : DataAsset
{
    public List<RemoteEntry> cloudAndroidDefaultValues = [], engineAndroidDefaultValues = [];

    /// <summary>Authored files carry this list, but nothing reads it.</summary>
    public List<RemoteEntry> androidOverrideDefaultValues = [];
    public List<RemoteEntry> cloudIosDefaultValues = [], engineIosDefaultValues = [];

    /// <summary>If several entries have the same name, the last entry counts.</summary>
    public IEnumerable<RemoteEntry> GetRemotesListForPlatform(VornAppPlatform platform) => platform switch
    {
        VornAppPlatform.android => engineAndroidDefaultValues.Concat(cloudAndroidDefaultValues),
        VornAppPlatform.ios => engineIosDefaultValues.Concat(cloudIosDefaultValues),
        _ => throw new ArgumentOutOfRangeException(nameof(platform), platform, null),
    };
}

/// <summary>Preferences that are set to these values at every start.</summary>
public sealed class PlayerPrefsData : DataAsset
{
    public List<RemoteEntry> PlayersPrefsDefaultValues = [];
}
