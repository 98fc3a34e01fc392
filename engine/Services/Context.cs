using System.Collections.Concurrent;
using System.Reflection;
using Autofac;
using Autofac.Core;

namespace Kelvo.Engine;

/// <summary>The project's bindings and, below them, those of each scene.</summary>
public static class Context
{
    private static readonly ConcurrentDictionary<Type, Target[]> Targets = new();
    private static IContainer? project;

    static Context() => Statics.OnReset(() =>
    {
        project?.Dispose();
        project = null;
    });

    /// <summary>The context of the active scene, else the project's.</summary>
    public static ILifetimeScope? Current => Of(Scenes.Active);

    /// <summary>
    /// Call it before the first scene. Eager singles (see <see cref="Bindings.Eager{T}"/>) are made when all are installed.
    /// </summary>
    public static void InstallProject(params IReadOnlyList<IInstaller> installers)
    {
        project?.Dispose();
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

    /// <summary>Builds a throwaway container, so that the library's code is compiled before the real one is needed.</summary>
    internal static void Rehearse()
    {
        var bindings = new ContainerBuilder();
        bindings.Eager<List<int>>();
        bindings.Instance<IReadOnlyList<string>>([]);
        using var container = bindings.Build();
        foreach (var eager in container.Resolve<IEnumerable<EagerBinding>>()) container.Resolve(eager.Type);
    }

    /// <summary>A child context that ends with the scene; see <see cref="SceneContext"/>.</summary>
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

    /// <summary>Fills marked members and calls the method <c>Construct</c> of an existing object.</summary>
    public static void Inject(object target)
    {
        var context = target is Component { SceneObject.Scene: { } scene } ? Of(scene) : Current;
        if (context == null) return;
        foreach (var t in Targets.GetOrAdd(target.GetType(), Find)) t.Fill(target, context);
    }

    /// <summary>Injects every component of a tree.</summary>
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
            if (eager.Made) continue;
            eager.Made = true;
            try { context.Resolve(eager.Type); }
            catch (Exception e) { EngineConsole.Exception(e is DependencyResolutionException { InnerException: { } inner } ? inner : e); }
        }
    }

    private static Target[] Find(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<Target> found = [];
        for (var t = type; t != null && t != typeof(Script) && t != typeof(object); t = t.BaseType)
        {
            foreach (var member in t.GetMembers(own))
                if (member is FieldInfo or PropertyInfo && member.GetCustomAttribute<InjectAttribute>() is { } mark)
                    found.Add(new(member, mark));
            foreach (var method in t.GetMethods(own))
                if (method.Name == "Construct" || method.GetCustomAttribute<InjectAttribute>() != null)
                    found.Add(new(method, method.GetCustomAttribute<InjectAttribute>()));
        }
        return [.. found];
    }

    private sealed record Target(MemberInfo Member, InjectAttribute? Mark)
    {
        public void Fill(object target, ILifetimeScope context)
        {
            switch (Member)
            {
                case FieldInfo f when Value(context, f.FieldType, f.Name) is { } value: f.SetValue(target, value); break;
                case PropertyInfo p when Value(context, p.PropertyType, p.Name) is { } value: p.SetValue(target, value); break;
                case MethodInfo m: m.Invoke(target, [.. m.GetParameters().Select(p => Value(context, p.ParameterType, p.Name!))]); break;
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
