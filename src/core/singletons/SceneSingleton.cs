using System.Reflection;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Settings for a <see cref="SceneSingleton{T}"/>. OnlyActive: only active objects are searched for the component. AutoCreate: the
/// component is created when the scene has none. DontDestroyOnLoad: a created component outlives the scene.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneSingletonAttribute(bool OnlyActive, bool AutoCreate, bool DontDestroyOnLoad) : Attribute
{
    public bool OnlyActive { get; } = OnlyActive;
    public bool AutoCreate { get; } = AutoCreate;
    public bool DontDestroyOnLoad { get; } = DontDestroyOnLoad;
}

/// <summary>
/// A component of which a scene has only one. Without a <see cref="SceneSingletonAttribute"/>, the component is never created
/// automatically.
/// </summary>
public abstract class SceneSingleton<T> : Script where T : SceneSingleton<T>
{
    /// <summary>
    /// Other threads may read <see cref="Instance"/> too, but only once a component is registered, because only the main thread may search
    /// the scene.
    /// </summary>
    private static readonly Lock lockObject = new();

    private static readonly SceneSingletonAttribute attribute =
        typeof(T).GetCustomAttribute<SceneSingletonAttribute>(inherit: true)
            ?? new(OnlyActive: false, AutoCreate: false, DontDestroyOnLoad: false);
    private static T? instance;

    /// <summary>A search takes long. The same scene is searched again only after a component has registered itself.</summary>
    private static (bool done, Scene? scene) search;

    /// <summary>Set when a component of this type hears that the game ends. From then on, <see cref="Instance"/> is null.</summary>
    private static bool applicationIsQuitting;

    static SceneSingleton() => Statics.OnReset(() =>
    {
        instance = null;
        search = default;
        applicationIsQuitting = false;
    });

    private static bool WasSearched => search == (true, Scenes.Active);

    public static T? Instance
    {
        get => Run();
        protected set
        {
            if (applicationIsQuitting) return;
            lock (lockObject)
            {
                // If this component is destroyed later, Instance may search the scene for another one.
                search = default;
                // A component that is destroyed at the end of this frame makes room for its successor.
                if (instance is { Alive: true, IsMarked: false } && value && instance != value)
                    EngineConsole.Error(
                        $"{typeof(T).FullName} instance already exists!\nCurrent: {Describe(instance)}\nNew: {Describe(value)}");
                else instance = value;
            }
        }
    }

    /// <summary>Returns the component. When the scene has none, the component is created if <see cref="attribute"/> allows that.</summary>
    public static T? Run()
    {
        if (applicationIsQuitting) return null;
        lock (lockObject)
        {
            if (!instance) instance = FindInScene() ?? Create();
            return instance;
        }
    }

    // When an object has several of these components, the first one counts.
    protected override void OnWake() => Instance = GetComponent<T>();

    // When this component woke, another one may have been registered already. If the other one has been destroyed since, this one is
    // registered now.
    protected override void OnEnable() => Instance = GetComponent<T>();

    protected override void OnQuit() => applicationIsQuitting = true;

    private static T? FindInScene()
    {
        if (WasSearched) return null;
        search = (true, Scenes.Active);
        return SceneObjects.FirstComponent<T>(include_inactive: !attribute.OnlyActive);
    }

    private static T? Create()
    {
        if (!attribute.AutoCreate || Game.Quitting || Game.SceneUnloading) return null;
        var home = new SceneObject(typeof(T).FullName!);
        if (attribute.DontDestroyOnLoad) Scenes.Keep(home);
        return home.AddComponent<T>();
    }

    private static string Describe(T component) =>
        $"{component.SceneObject.Scene?.Path}/{ObjectUtils.HierarchyPath(component.Transform)}";
}
