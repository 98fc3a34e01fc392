using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Lets authors collect the templates of views in one asset. The factories do not read it, since that would load them all.
/// </summary>
public sealed class ViewContainer : DataAsset
{
    public SceneObject? SettingsView, ManualView, ParentsQuizView, ChooseModeView, ChooseModeAdditionalView, CleanGalleryView, ViewParent;
    public SceneObject? PlumkinsNewGameView, DressSUpPopUpView, MathPopUpView, KitchenPopUpView;
}
