using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The page that comes with the game.</summary>
public sealed class PrivacyPolicyView : View;

public static class PrivacyPolicy
{
    /// <summary>The name of its link in authored texts.</summary>
    public const string Link = "privacy";

    /// <summary>A publisher who collects anything has a policy of their own on the web. Without one, the game's own page holds.</summary>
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
