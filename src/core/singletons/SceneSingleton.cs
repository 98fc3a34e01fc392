using System.Reflection;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Says of a <see cref="SceneSingleton{T}"/> whether only active objects are searched for it, whether it is created when none has it, and
/// whether a created one outlives the scene.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneSingletonAttribute(bool OnlyActive, bool AutoCreate, bool DontDestroyOnLoad) : Attribute
{
    public bool OnlyActive { get; } = OnlyActive;
    public bool AutoCreate { get; } = AutoCreate;
    public bool DontDestroyOnLoad { get; } = DontDestroyOnLoad;
}

/// <summary>A component of which a scene has one. Without <see cref="SceneSingletonAttribute"/> it is never created.</summary>
public abstract class SceneSingleton<T> : Script where T : SceneSingleton<T>
{
    private static readonly Lock lockObject = new();
    private static readonly SceneSingletonAttribute attribute =
        typeof(T).GetCustomAttribute<SceneSingletonAttribute>(inherit: true)
            ?? new(OnlyActive: false, AutoCreate: false, DontDestroyOnLoad: false);
    private static T? instance;

    /// <summary>The scene has been searched since a component last registered itself, and is not searched again.</summary>
    private static bool wasSearched;
    private static bool applicationIsQuitting;

    static SceneSingleton() => Statics.OnReset(() =>
    {
        instance = null;
        wasSearched = false;
        applicationIsQuitting = false;
    });

    public static T? Instance
    {
        get => Run();
        protected set
        {
            if (applicationIsQuitting) return;
            lock (lockObject)
            {
                wasSearched = false;
                if (instance && value && instance != value)
                    EngineConsole.Error(
                        $"{typeof(T).FullName} instance already exists!\nCurrent: {Describe(instance)}\nNew: {Describe(value)}");
                else instance = value;
            }
        }
    }

    /// <summary>Finds the component, or makes it where that is allowed, and answers with it.</summary>
    public static T? Run()
    {
        if (applicationIsQuitting) return null;
        lock (lockObject)
        {
            if (!instance) instance = FindInScene() ?? Create();
            return instance;
        }
    }

    // Where one object has several, the first of them counts.
    protected override void OnWake() => Instance = GetComponent<T>();

    protected override void OnEnable() => Instance = GetComponent<T>();

    protected override void OnQuit() => applicationIsQuitting = true;

    private static T? FindInScene()
    {
        if (wasSearched) return null;
        wasSearched = true;
        return SceneObjects.FirstComponent<T>(!attribute.OnlyActive);
    }

    private static T? Create()
    {
        if (!attribute.AutoCreate || Game.Quitting || Game.SceneUnloading) return null;
        // Once the new one is gone, the scene is searched again.
        wasSearched = false;
        var home = new SceneObject(typeof(T).FullName!);
        if (attribute.DontDestroyOnLoad) Scenes.Keep(home);
        return home.AddComponent<T>();
    }

    private static string Describe(T component) =>
        $"{component.SceneObject.Scene?.Path}/{ObjectUtils.HierarchyPath(component.Transform)}";
}
