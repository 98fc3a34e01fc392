using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Marks the bundle of a promo as refused while the promo is new on the screen. If the game crashes or hangs meanwhile, the mark stays, and
/// the next starts leave the bundle alone for a week.
/// </summary>
public sealed class PromoTrial : Script
{
    private const float Seconds = 20;

    /// <summary>The name of the bundle in the cache.</summary>
    public string bundle = "";

    protected override void OnEnable()
    {
        BundleCache.Refuse(bundle, CrossBundleLoader.hashSet);
        CallLater(Accept, Seconds);
    }

    /// <summary>Also called when the game ends as usual.</summary>
    protected override void OnDisable()
    {
        CancelCalls();
        Accept();
    }

    private void Accept() => BundleCache.Accept(bundle, CrossBundleLoader.hashSet);
}
