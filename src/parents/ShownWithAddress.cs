using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Parents;

/// <summary>Hides its object when the publisher has not set the address that the object opens.</summary>
public sealed class ShownWithAddress : Script
{
    public enum Address { Store, Support, Site, Any }

    public Address address;

    private static bool HasSite => AppConfig.HomeUrl != "";

    private bool HasAddress => address switch
    {
        Address.Store => ReviewRequestProxy.HasStore,
        Address.Support => SupportEngine.HasAddress,
        Address.Site => HasSite,
        _ => ReviewRequestProxy.HasStore || SupportEngine.HasAddress || HasSite,
    };

    protected override void OnStart() => SceneObject.SetActive(HasAddress);
}
