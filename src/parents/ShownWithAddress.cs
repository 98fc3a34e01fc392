using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Parents;

/// <summary>Hides a button whose address the publisher has not set.</summary>
public sealed class ShownWithAddress : Script
{
    public enum Address { Store, Support }

    public Address address;

    protected override void OnStart() =>
        SceneObject.SetActive(address == Address.Store ? ReviewRequestProxy.HasStore : SupportEngine.HasAddress);
}
