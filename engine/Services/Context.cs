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

    /// <summary>Gives the scene a context below the project's, which ends with the scene; see <see cref="SceneContext"/>.</summary>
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
            // A scene's context also lists what the project's has made already.
            if (eager.Made) continue;
            eager.Made = true;
            try { context.Resolve(eager.Type); }
            catch (DependencyResolutionException e) { EngineConsole.Exception(e.InnerException ?? e); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
    }

    private static Target[] Find(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<Target> found = [];
        for (var t = type; t != null && t != typeof(Script) && t != typeof(object); t = t.BaseType)
        {
            foreach (var member in t.GetMembers(own).Where(m => m is FieldInfo or PropertyInfo))
                if (member.GetCustomAttribute<InjectAttribute>() is { } mark) found.Add(new(member, mark));
            foreach (var method in t.GetMethods(own))
            {
                var mark = method.GetCustomAttribute<InjectAttribute>();
                if (mark != null || method.Name == "Construct") found.Add(new(method, mark));
            }
        }
        return [.. found];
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
