using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Decides when the rating prompt appears, which steps follow, and how they look. A value that the remote record omits or sets to null
/// keeps its default.
/// </summary>
public sealed class RateAppRemoteSettings
{
    [AllowNull] public Thresholds Periodicity { get; set => field = value ?? field; } = new();
    [AllowNull] public Switches Settings { get; set => field = value ?? field; } = new();
    [AllowNull] public Designs MenuType { get; set => field = value ?? field; } = new();

    /// <summary>The text for the log. It also tells the state of the network, because no prompt appears offline.</summary>
    public override string ToString() => $"""
        ===RateAppRemoteSettings===
        ===Periodicity===
        First: {Periodicity.First}
        FinishedGame: {Periodicity.FinishedGame}
        MaxCount: {Periodicity.MaxCount}
        NotFinishedGame: {Periodicity.NotFinishedGame}

        ===Settings===
        Shutdown: {Settings.Shutdown}
        Parental: {Settings.Parental}
        ContactUs: {Settings.ContactUs}
        SharingMenuLink: {Settings.SharingMenuLink}

        ===MenuType===
        Parental: {MenuType.Parental}
        ContactUs: {MenuType.ContactUs}
        RateUs: {MenuType.RateUs}
        SharingMenuLink: {MenuType.SharingMenuLink}

        ===Internet===
        Reachability: {Network.Reach}
        """;

    /// <summary>
    /// The first prompt appears after First finished games. A later prompt appears after FinishedGame finished games, or after
    /// NotFinishedGame games that were left early. There are at most MaxCount prompts.
    /// </summary>
    public sealed class Thresholds
    {
        public int First = 2, FinishedGame = 3, NotFinishedGame = 5, MaxCount = 5;
    }

    public sealed class Switches
    {
        public bool Shutdown, Parental = true, SharingMenuLink = true, ContactUs = true;
    }

    public sealed class Designs
    {
        [AllowNull] public string RateUs { get; set => field = value ?? field; } = MenuDesigns.Rate;
        [AllowNull] public string Parental { get; set => field = value ?? field; } = MenuDesigns.Gate;
        [AllowNull] public string SharingMenuLink { get; set => field = value ?? field; } = MenuDesigns.Share;
        [AllowNull] public string ContactUs { get; set => field = value ?? field; } = MenuDesigns.ContactUs;
    }
}
