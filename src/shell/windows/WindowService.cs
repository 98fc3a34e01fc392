/*
 * A request to open a window goes from WindowService to UIFactory, which gets the window's
 * template through IStaticDataService and clones it below a shared root.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IUIFactory
{
    void CreateRoot();
    SceneObject CreatePrivacyBanner();
}

/// <summary>Makes windows below a root that stays when the scene changes, because a window may stay open then.</summary>
public sealed class UIFactory(IAssets assets, IStaticDataService staticData) : IUIFactory
{
    internal const string UIRootPath = "UIRoot";
    private Transform? uiRoot;

    public void CreateRoot()
    {
        uiRoot = assets.Instantiate(UIRootPath).Transform;
        Scenes.Keep(uiRoot.SceneObject);
    }

    public SceneObject CreatePrivacyBanner()
    {
        // CreateRoot need not be called first: the first banner makes the root, and later ones
        // reuse it.
        if (!uiRoot) CreateRoot();
        var template = staticData.ForWindow(WindowId.PrivacyBanner)?.Template
            ?? throw new InvalidOperationException("The privacy banner is not listed");
        return SceneObject.Clone(template, uiRoot);
    }
}

public interface IWindowService
{
    void Open(WindowId id);
}

public sealed class WindowService(IUIFactory uiFactory) : IWindowService
{
    public void Open(WindowId id)
    {
        // Any other id, such as Unknown, opens nothing and raises no error.
        if (id == WindowId.PrivacyBanner) uiFactory.CreatePrivacyBanner();
    }
}
