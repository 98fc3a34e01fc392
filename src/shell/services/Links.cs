using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Authored links are addresses, or "privacy" for the policy whose address the publisher sets.</summary>
public static class Links
{
    private const string Privacy = "privacy";

    public static void Open(string link) => Device.OpenLink(link == Privacy ? AppConfig.PrivacyPolicyUrl : link);
}
