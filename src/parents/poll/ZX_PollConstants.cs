/*
 * Holds the timings, distances and stored-setting keys that the poll's pages share, with the
 * extension methods that move and scale their parts.
 */
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Seconds and lengths that all pages of the poll share.</summary>
public static class ZX_PollConstants
{
    public const float TweenLongDuration = 0.4f, TweenShortDuration = 0.25f;
    /// <summary>
    /// The sign gives the side: going forward, a question's buttons enter from 3250 and leave to
    /// -3250; going back, the reverse.
    /// </summary>
    public const float OutOfScreenX = 3250, OutOfScreenY = 1750;
    public const float DeactivateShortDelay = 0.1f, ChangePageAdditionalDelay = 0.3f;
    public const Ease EaseOut = Ease.OutExpo, EaseIn = Ease.InExpo;

    /// <summary>On screens with a larger aspect, the corner buttons are further away from the edges.</summary>
    internal const float WideAspect = 1.8f;

    internal static void PutX(this Transform t, float x) => t.LocalPosition = t.LocalPosition with { x = x };

    internal static void Resize(this Transform t, Vector3 scale, bool useTweening, float seconds)
    {
        // Without this stop, a shrink still running from a quick earlier touch would compete with
        // the new scale.
        Tweens.Stop(t);
        if (useTweening) t.ScaleTo(scale, seconds);
        else t.LocalScale = scale;
    }

    /// <summary>
    /// Starts from the current place, so call PutX first.
    /// </summary>
    internal static Tween SlideIn(this Transform t, float x)
    {
        Tweens.Stop(t);
        return t.MoveLocalXTo(x, TweenLongDuration).With(EaseOut);
    }

    internal static Tween SlideOut(this Transform t, float x)
    {
        Tweens.Stop(t);
        return t.MoveLocalXTo(x, TweenShortDuration).With(EaseIn);
    }
}

/// <summary>
/// Changing a key's text orphans the answers already stored under it.
/// </summary>
public static class ZX_PollPrefsKeys
{
    public const string Completed = "poll/Completed", SelectedGender = "poll/SelectedGender", SelectedAge = "poll/SelectedAge";
    public const string SelectedInterests = "poll/SelectedInterests", SelectedInterestsForAnalytics = "poll/SelectedInterestsByName";
    public const string SkippedTimesInARow = "poll/SkippedTimesInARow", DontShowAgain = "poll/DontShowAgain";
    public const string RemindLaterMode = "poll/RemindLaterMode", AppearsAfterRemindLater = "poll/AppearsAfterRemindLater";
    /// <summary>
    /// Holds places counted from 1 and joined by underscores: "3_1" means the third category, then
    /// the first.
    /// </summary>
    public const string CategoriesOrderBasedOnInterests = "poll/CategoriesOrderBasedOnInterests";
    public const string SkipsToShowReminderWindow = "poll_skipsToShowReminderWindow", CurrentCategory = "Omnix/curCategory";
}
