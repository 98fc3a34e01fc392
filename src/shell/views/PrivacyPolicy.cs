using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The privacy policy that comes with the game.</summary>
public sealed class PrivacyPolicyView : View;

public static class PrivacyPolicy
{
    /// <summary>Authored texts use this name for links to the privacy policy.</summary>
    public const string Link = "privacy";

    /// <summary>Opens the publisher's policy on the web. Without such a policy, the policy that comes with the game is shown.</summary>
    public static void Show(Component button, IUIViewInstantiater? views)
    {
        if (AppConfig.PrivacyPolicyUrl == "") views.Open(SViewType.PrivacyPolicy);
        else button.AskGrownUp(() => Device.OpenLink(AppConfig.PrivacyPolicyUrl));
    }
}

public sealed class PrivacyPolicyButton : UIButton
{
    [Inject] private IUIViewInstantiater? views;

    protected override void OnClick() => PrivacyPolicy.Show(this, views);
}
