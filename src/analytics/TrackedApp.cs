using Kelvo.Engine;

namespace Kelvo.ToolKit.Analytics;

/// <summary>
/// What analytics needs to know about the app. This base class describes an app without games. The real app sets <see cref="Current"/> to a
/// subclass.
/// </summary>
public class TrackedApp
{
    static TrackedApp() => Statics.OnReset(() => Current = new());

    public static TrackedApp Current { get; set; } = new();

    /// <summary>Raised each time remote values have been copied into the preferences.</summary>
    public virtual event Action? RemoteSettingsFilled { add { } remove { } }

    public virtual bool RemoteSettingsAreAvailable => false;
    public virtual string Language => "en";

    /// <summary>The code of the user's country. The code "UN" stands for an unknown country.</summary>
    public virtual string Country => "UN";
    public virtual bool CrossPromoDisabled => false;
    public virtual bool MusicIsOn => true;

    public virtual bool IsMap(string? scene) => scene == "MAP";
    public virtual bool IsStartScreen(string? scene) => scene == "START";

    /// <summary>Scene names by game index.</summary>
    public virtual IReadOnlyList<string> Games => [];
    public virtual IReadOnlyList<string> Categories => [];

    /// <summary>Game indexes, in stored order; they may lie outside <see cref="Games"/>.</summary>
    public virtual IEnumerable<int> FavouriteGames => [];

    /// <inheritdoc cref="FavouriteGames"/>
    public virtual IEnumerable<int> GamesOf(string category) => [];
}
