/*
 * Supplies the menus, the logic and the share link that the rating flow looks up while it runs.
 * RateAppBootstrap.Configure fills in defaults and passes all six values to RateAppServiceLocator,
 * which keeps them in one static record. Configure must run before any of the properties is read,
 * and again after a reset of the statics.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

public static class RateAppBootstrap
{
    /// <summary>A parameter that is null gets its default. Every call replaces all six values.</summary>
    public static void Configure(
        IMenuDesign? parentalMenuDesign = null, IMenuDesign? contactUsMenuDesign = null, IMenuDesign? sharingLinkMenuDesign = null,
        IMenuDesign? rateAppMenuDesign = null, IRateAppLogic? rateLogic = null, string? shareAppText = null) =>
        RateAppServiceLocator.Configure(
            parentalMenuDesign ?? new ParentalGate(), contactUsMenuDesign ?? new ContactUsMenu(), sharingLinkMenuDesign ?? new ShareMenu(),
            rateAppMenuDesign ?? new RateAppMenu(), rateLogic ?? new StandardRateAppLogic(), shareAppText ?? ShareEngine.Link);
}

/// <summary>The menus and the logic of the rating flow.</summary>
public static class RateAppServiceLocator
{
    /// <summary>
    /// Null until Configure has run. One reference holds all six values, so they are replaced
    /// together and no getter finds a half-filled set.
    /// </summary>
    private static Slots? slots;

    /// <summary>
    /// The reset drops the record, so the getters throw again until the next Configure.
    /// </summary>
    static RateAppServiceLocator() => Statics.OnReset(() => slots = null);

    public static IMenuDesign ParentalMenu => SlotsOrError("parentalMenu").Gate;
    public static IMenuDesign ContactUsMenu => SlotsOrError("contactUsMenu").Contact;
    public static IMenuDesign SharingLinkMenu => SlotsOrError("sharingLinkMenu").Share;
    public static IMenuDesign RateAppMenu => SlotsOrError("rateAppMenus").Rate;
    public static IRateAppLogic RateApplicationLogic => SlotsOrError("rateApplicationLogic").Logic;
    public static string ShareAppLink => SlotsOrError("shareAppLink").Link;

    public static void Configure(IMenuDesign gate, IMenuDesign contact, IMenuDesign share, IMenuDesign rate, IRateAppLogic logic,
        string link) =>
        slots = new(gate, contact, share, rate, logic, link);

    /// <summary>
    /// The name only fills the message. The check is the same for each getter, because the six
    /// values are either all set or all absent.
    /// </summary>
    private static Slots SlotsOrError(string missing) => slots ?? throw new InvalidOperationException(
        $"{missing} for RateApp not configured, please call 'RateAppServiceLocator.Configure' before use RateApp");

    private sealed record Slots(IMenuDesign Gate, IMenuDesign Contact, IMenuDesign Share, IMenuDesign Rate, IRateAppLogic Logic,
        string Link);
}
