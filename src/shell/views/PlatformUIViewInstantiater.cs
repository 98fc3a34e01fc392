using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Makes a new view, injected and awake.</summary>
public delegate IView? ViewFactory();

public interface IUIViewResolver
{
    /// <summary>Makes a view of the type, or returns null when the type has no factory.</summary>
    IView? GetViewDependOnType(SViewType type);
}

public interface IUIViewInstantiater
{
    /// <summary>
    /// Makes a view and puts it on the stack, but does not call the view's OnOpen. <see cref="ViewOpening.Open"/> does both.
    /// </summary>
    IView? InstantiateView(SViewType type);
}

public sealed class PlatformUIViewResolver(IReadOnlyDictionary<SViewType, ViewFactory> factories) : IUIViewResolver
{
    public IView? GetViewDependOnType(SViewType type)
    {
        if (!factories.TryGetValue(type, out var create) || create() is not { } view) return null;
        ViewParent.Instance.SetAsChild(view);
        return view;
    }
}

public sealed class PlatformUIViewInstantiater(IUIViewResolver resolver, IViewState state) : IUIViewInstantiater
{
    public IView? InstantiateView(SViewType type)
    {
        if (resolver.GetViewDependOnType(type) is not { } view) return null;
        var replacesPrevious = !view.IsDontDestroyPreviousView;
        if (replacesPrevious) state.CloseCurrentView();
        state.SetCurrentView(view);
        return view;
    }
}

public static class ViewOpening
{
    private static readonly ILog log = LogFactory.Create(typeof(ViewOpening));

    /// <summary>
    /// Makes a view and opens it. A failure is logged and gives null, so that the button that opens the view keeps working.
    /// </summary>
    public static IView? Open(this IUIViewInstantiater? views, SViewType type)
    {
        try
        {
            var view = views?.InstantiateView(type);
            if (view == null) log.Warning("There is no view {0}", type);
            view?.OnOpen();
            return view;
        }
        catch (Exception e)
        {
            log.Error(e, $"The view {type} did not open");
            return null;
        }
    }
}
