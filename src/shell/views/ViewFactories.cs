using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Makes the views of one type. The template is loaded when its view is first needed, so that the start of the game does not take longer.
/// </summary>
public abstract class TemplateViewFactory(SViewType type)
{
    private const string Folder = "UI/Views/";

    public SViewType Type => type;

    /// <summary>Makes the view, or returns null when its type has no template.</summary>
    public IView? Create() =>
        Assets.Load<SceneObject>(Folder + type) is { } template ? SceneObject.Clone(template).GetComponent<IView>() : null;
}

public sealed class SettingsViewFactory() : TemplateViewFactory(SViewType.SettingsView);
public sealed class ChooseModeViewFactory() : TemplateViewFactory(SViewType.ChooseModeView);
public sealed class ChooseModeAdditionalViewFactory() : TemplateViewFactory(SViewType.ChooseModeAdditionalView);
public sealed class ManualViewFactory() : TemplateViewFactory(SViewType.ManualView);
public sealed class ParentsQuizViewFactory() : TemplateViewFactory(SViewType.ParentsQuiz);
public sealed class PrivacyPolicyViewFactory() : TemplateViewFactory(SViewType.PrivacyPolicy);
public sealed class CleanGalleryViewFactory() : TemplateViewFactory(SViewType.CleanGalleryMenu);
public sealed class PlumkinsNewGamePopupViewFactory() : TemplateViewFactory(SViewType.PlumkinsNewGamePopup);
public sealed class DressUpPopUpViewFactory() : TemplateViewFactory(SViewType.DressUpComingSoonPopup);
public sealed class MathPopUpViewFactory() : TemplateViewFactory(SViewType.MathComingSoonPopup);
public sealed class KitchenPopUpViewFactory() : TemplateViewFactory(SViewType.KitchenComingSoonPopup);
