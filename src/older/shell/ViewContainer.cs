using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// A list of view templates for authors. The factories of views do not use the list, because that would load all templates at once.
/// </summary>
public sealed class ViewContainer : DataAsset
{
    public SceneObject? SettingsView, ManualView, ParentsQuizView, ChooseModeView, ChooseModeAdditionalView, CleanGalleryView, ViewParent;
    public SceneObject? PlumkinsNewGameView, DressSUpPopUpView, MathPopUpView, KitchenPopUpView;
}
