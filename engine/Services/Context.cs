using System.Collections.Concurrent;
using System.Reflection;
using Autofac;
using Autofac.Core;

namespace Kelvo.Engine;

/// <summary>Holds the bindings of the project and those of each scene. A scene can also use the bindings of the project.</summary>
public static class Context
{
    private static readonly ConcurrentDictionary<Type, Target[]> Targets = new();
    private static IContainer? project;

    static Context() => Statics.OnReset(() =>
    {
        project?.Dispose();
        project = null;
    });

    /// <summary>The context of the active scene. When the scene has none, this is the context of the project.</summary>
    public static ILifetimeScope? Current => Of(Scenes.Active);

    /// <summary>Installs the bindings of the project. Must be called before the first scene is loaded.</summary>
    public static void InstallProject(params IReadOnlyList<IInstaller> installers)
    {
        project?.Dispose();
        // The objects that installers make belong to the project, so they must stay when another scene is loaded.
        Scenes.KeepsNewObjects = true;
        try
        {
            var bindings = new ContainerBuilder();
            foreach (var installer in installers) Run(installer, bindings);
            project = bindings.Build();
            Activation.Inject = Inject;
            MakeEager(project);
        }
        finally { Scenes.KeepsNewObjects = false; }
    }

    /// <summary>
    /// Builds a container and throws it away. This compiles the library's code early, so that the first scene opens faster.
    /// </summary>
    internal static void Rehearse()
    {
        var bindings = new ContainerBuilder();
        bindings.Eager<List<int>>();
        bindings.Instance<IReadOnlyList<string>>([]);
        using var container = bindings.Build();
        foreach (var eager in container.Resolve<IEnumerable<EagerBinding>>()) container.Resolve(eager.Type);
    }

    /// <summary>Gives the scene bindings of its own, which are disposed of when the scene is unloaded.</summary>
    internal static void InstallScene(Scene scene, IEnumerable<IInstaller> installers)
    {
        if (project == null) InstallProject();
        scene.Context?.Dispose();
        var context = project!.BeginLifetimeScope(bindings =>
        {
            foreach (var installer in installers) Run(installer, bindings);
        });
        scene.Context = context;
        MakeEager(context);
    }

    public static T Resolve<T>(string? id = null) where T : notnull
    {
        if (TryResolve(typeof(T), id) is T found) return found;
        var suffix = id == null ? "" : $" \"{id}\"";
        throw new InvalidOperationException($"Nothing is bound to {typeof(T).Name}{suffix}");
    }

    public static T? TryResolve<T>(string? id = null) where T : class => (T?)TryResolve(typeof(T), id);

    public static object? TryResolve(Type type, string? id = null) => TryResolve(Current, type, id);

    /// <summary>
    /// Fills the fields and properties of an object that have an <see cref="InjectAttribute"/>. Then calls the methods with this attribute
    /// and the method <c>Construct</c>.
    /// </summary>
    public static void Inject(object target)
    {
        var context = target is Component { SceneObject.Scene: { } scene } ? Of(scene) : Current;
        if (context == null) return;
        foreach (var t in Targets.GetOrAdd(target.GetType(), FindTargets)) t.Fill(target, context);
    }

    /// <summary>Injects every script of a tree.</summary>
    public static void InjectTree(SceneObject root)
    {
        foreach (var component in root.GetComponentsInChildren<Script>(includeInactive: true)) Inject(component);
    }

    private static ILifetimeScope? Of(Scene? scene) => scene?.Context as ILifetimeScope ?? project;

    private static object? TryResolve(ILifetimeScope? context, Type type, string? id)
    {
        if (context == null) return null;
        if (id == null) return context.ResolveOptional(type);
        return context.TryResolveKeyed(id, type, out var found) ? found : null;
    }

    private static void Run(IInstaller installer, ContainerBuilder bindings)
    {
        try { installer.Install(bindings); }
        catch (Exception e) { EngineConsole.Exception(e, installer as EngineObject); }
    }

    private static void MakeEager(ILifetimeScope context)
    {
        foreach (var eager in context.Resolve<IEnumerable<EagerBinding>>())
        {
            // The context of a scene also lists the eager bindings of the project, whose objects exist already.
            if (eager.Made) continue;
            eager.Made = true;
            try { context.Resolve(eager.Type); }
            catch (DependencyResolutionException e) { EngineConsole.Exception(e.InnerException ?? e); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
    }

    private static Target[] FindTargets(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<Target> found = [];
        HashSet<MethodInfo> known = [];
        for (var t = type; t != null && t != typeof(Script) && t != typeof(object); t = t.BaseType)
        {
            foreach (var member in t.GetMembers(own).Where(m => m is FieldInfo or PropertyInfo))
                if (member.GetCustomAttribute<InjectAttribute>() is { } mark) found.Add(new(member, mark));
            foreach (var method in t.GetMethods(own))
            {
                var mark = method.GetCustomAttribute<InjectAttribute>();
                var isWanted = mark != null || method.Name == "Construct";
                // An overridden method is found again in the base class, but must be called only once.
                if (isWanted && known.Add(method.GetBaseDefinition())) found.Add(new(method, mark));
            }
        }
        // All members are filled before any method is called, because a method may use the members of a base class.
        return [.. found.OrderBy(target => target.Member is MethodInfo)];
    }

    private sealed record Target(MemberInfo Member, InjectAttribute? Mark)
    {
        public void Fill(object target, ILifetimeScope context)
        {
            switch (Member)
            {
                case FieldInfo f:
                    if (Value(context, f.FieldType, f.Name) is { } fieldValue) f.SetValue(target, fieldValue);
                    break;
                case PropertyInfo p:
                    if (Value(context, p.PropertyType, p.Name) is { } propertyValue) p.SetValue(target, propertyValue);
                    break;
                case MethodInfo m:
                    var arguments = m.GetParameters().Select(parameter => Value(context, parameter.ParameterType, parameter.Name!));
                    m.Invoke(target, [.. arguments]);
                    break;
            }
        }

        private object? Value(ILifetimeScope context, Type type, string name)
        {
            var found = TryResolve(context, type, Mark?.Id);
            if (found == null && Mark is not { Optional: true })
                EngineConsole.Warning($"Nothing is bound to {type.Name}, which {Member.DeclaringType?.Name}.{name} needs");
            return found;
        }
    }
}
