using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// A modal screen over the scene. Open it through <see cref="IUIViewInstantiater"/>, close it through <see cref="IViewState"/>.
/// </summary>
public interface IView
{
    /// <summary>The object of the view. It is destroyed when the view closes.</summary>
    SceneObject Owner { get; }
    Notice OnViewOpened { get; set; }
    Notice OnViewClosed { get; set; }

    /// <summary>Whether the previous view stays open below this view. Otherwise the previous view closes first.</summary>
    bool IsDontDestroyPreviousView { get; }

    /// <summary>The audio controller gets this value when the view opens. At present, the value has no effect.</summary>
    bool ReduceToHalfVolume { get; }

    /// <summary>Called by the code that opens the view.</summary>
    void OnOpen();

    /// <summary>Called only by <see cref="IViewState"/>.</summary>
    void OnClose();
}

/// <summary>The views that can be opened. Each view has a template with the same name in <c>resources/UI/Views</c>.</summary>
public enum SViewType
{
    Undefined = 0, SettingsView = 1, ChooseModeView = 2, ChooseModeAdditionalView = 3, ManualView = 4, ParentsQuiz = 5,
    CleanGalleryMenu = 6,
    PlumkinsNewGamePopup = 7, DressUpComingSoonPopup = 8, MathComingSoonPopup = 9, KitchenComingSoonPopup = 10,
    PrivacyPolicy = 11,
}

/// <summary>The base of most views. It raises events when the view opens and closes, and destroys the view's object at the end.</summary>
public abstract class View : Script, IView
{
    public SceneObject Owner => SceneObject;
    public Notice OnViewOpened { get; set; } = new();
    public Notice OnViewClosed { get; set; } = new();
    public virtual bool IsDontDestroyPreviousView => true;
    public virtual bool ReduceToHalfVolume => false;

    public virtual void OnOpen() => OnViewOpened.Raise();

    public virtual void OnClose()
    {
        Dimmer.Lift(Owner);
        Destroy(Owner);
        OnViewClosed.Raise();
    }
}
