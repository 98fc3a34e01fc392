using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>The stack of views and the factories of all of them.</summary>
public sealed class ViewContainerInstaller : IInstaller
{
    private const string Folder = "UI/Views/";

    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<PlatformUIViewInstantiater>();
        bindings.Single<PlatformUIViewResolver>();
        bindings.Single<PlatformUIViewState>();
        // Templates are read when their view is first asked for: the start must not wait for menus.
        bindings.Instance<IReadOnlyDictionary<SViewType, ViewFactory>>(
            Enum.GetValues<SViewType>().Where(type => type != SViewType.Undefined).ToDictionary<SViewType, SViewType, ViewFactory>(type => type, type => () => Create(type)));
    }

    private static IView? Create(SViewType type) =>
        Assets.Load<SceneObject>(Folder + type) is { } template ? SceneObject.Clone(template).GetComponent<IView>() : null;
}

/// <summary>The user's volumes.</summary>
public sealed class SoundInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Eager<SoundState>();
        bindings.Single<NullViewAudioController>();
    }
}
