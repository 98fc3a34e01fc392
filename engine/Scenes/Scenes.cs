namespace Kelvo.Engine;

/// <summary>Loads, unloads and lists scenes. Loading and unloading happen at the end of a frame.</summary>
public static class Scenes
{
    /// <summary>
    /// Objects may create new objects while their scene is destroyed. The scene is cleared again, but no more often than this.
    /// </summary>
    private const int MostRounds = 10;
    private static readonly List<Scene> loaded = [];
    private static readonly List<SceneLoad> PendingLoads = [];
    private static readonly List<Scene> PendingUnloads = [];
    private static List<string>? build;
    private static Scene kept = new("DontDestroyOnLoad", "", buildIndex: -1) { IsLoaded = true };

    /// <summary>New objects go to this scene while no scene is active.</summary>
    private static Scene? fallback;
    private static (string path, Task<SceneObject[]> objects)? preloaded;

    private static List<string> Build => build ??= SceneFiles.BuildList();

    static Scenes() => Statics.OnReset(Reset);

    /// <summary>Raised with the name of a new scene just before it opens. The old scene is still loaded at that moment.</summary>
    public static event Action<string>? Opening;
    public static event Action<Scene, LoadMode>? Loaded;
    public static event Action<Scene>? Unloaded;

    /// <summary>Raised with the old and the new active scene, also when both have the same name.</summary>
    public static event Action<Scene?, Scene>? ActiveChanged;

    public static Scene? Active { get; private set; }

    /// <summary>The scenes in the order in which they were loaded. A scene is added just before its objects wake.</summary>
    public static IReadOnlyList<Scene> All => loaded;

    /// <summary>The root objects that stay when another scene is loaded.</summary>
    public static SceneObject[] KeptRoots => kept.Roots;

    /// <summary>The paths of the scenes. The place of a scene in this list is its build index.</summary>
    public static IReadOnlyList<string> BuildList => Build;
    public static int CountInBuild => Build.Count;

    /// <summary>The names of all scenes that have a file, in order.</summary>
    public static string[] Names => [.. SceneFiles.All.Select(f => f.Name).Order(StringComparer.Ordinal)];

    /// <summary>Objects that are made while this is true stay when another scene is loaded.</summary>
    internal static bool KeepsNewObjects { get; set; }

    internal static Scene ForNewObjects
    {
        get
        {
            if (KeepsNewObjects) return kept;
            if (Active != null) return Active;
            return fallback ??= Adopt(new Scene("", "", buildIndex: -1), []);
        }
    }

    public static void SetBuildList(IEnumerable<string> paths) => build = [.. paths];

    public static string PathOf(int buildIndex) => buildIndex >= 0 && buildIndex < Build.Count ? Build[buildIndex] : "";

    public static Scene? ByName(string name) => loaded.Find(s => s.Name == name);

    /// <summary>Tells whether <see cref="Load(string, LoadMode)"/> would find this scene.</summary>
    public static bool Exists(string nameOrPath) => SceneFiles.Find(nameOrPath) != null;

    public static SceneLoad? Load(int buildIndex, LoadMode mode = LoadMode.Single)
    {
        if (PathOf(buildIndex) is { Length: > 0 } path) return Load(path, mode);
        EngineConsole.Error($"No scene has the build index {buildIndex}");
        return null;
    }

    /// <summary>
    /// Loads a scene by its name. In a path, only the file's name without its extension counts. For an unknown scene, this reports an error
    /// and returns null.
    /// </summary>
    public static SceneLoad? Load(string nameOrPath, LoadMode mode = LoadMode.Single) => Begin(nameOrPath, mode, background: false);

    /// <summary>Builds the scene's objects on another thread, while the game goes on.</summary>
    public static SceneLoad? LoadInBackground(string nameOrPath, LoadMode mode = LoadMode.Single) =>
        Begin(nameOrPath, mode, background: true);

    /// <summary>
    /// Builds the objects of a scene on another thread, so that a later load opens the scene faster. Only one scene is kept ready, and a
    /// call for another scene replaces it. An unknown scene is ignored here, because its load will report the error.
    /// </summary>
    public static void Preload(string nameOrPath)
    {
        if (SceneFiles.Find(nameOrPath) is not { } path) return;
        if (preloaded?.path == path) return;
        preloaded = (path, SceneFiles.Prepare(path));
    }

    public static void Preload(int buildIndex) => Preload(PathOf(buildIndex));

    public static void Unload(Scene scene)
    {
        if (!PendingUnloads.Contains(scene)) PendingUnloads.Add(scene);
    }

    public static void Unload(string name)
    {
        if (ByName(name) is { } scene) Unload(scene);
    }

    public static void SetActive(Scene scene)
    {
        if (scene == Active || !loaded.Contains(scene)) return;
        var old = Active;
        Active = scene;
        ActiveChanged.Raise(old, scene);
    }

    /// <summary>
    /// Keeps a root object and all objects below it when another scene is loaded. An object that has a parent cannot be kept, and only
    /// causes a warning.
    /// </summary>
    public static void Keep(SceneObject o)
    {
        if (o.Scene == kept) return;
        if (o.Transform.Parent != null)
        {
            EngineConsole.Warning($"Only root objects can be kept, not {o.Name}", o);
            return;
        }
        o.Transform.MoveToScene(kept);
    }

    public static bool IsKept(SceneObject o) => o.Scene == kept;

    /// <summary>The loaded scenes, and after them the one that holds kept objects.</summary>
    internal static IEnumerable<Scene> WithKept => loaded.Append(kept);

    /// <summary>Makes an empty scene without a file, for tests and tools.</summary>
    public static Scene Create(string name)
    {
        var scene = Adopt(new Scene(name, name, buildIndex: -1), []);
        if (Active == null) SetActive(scene);
        return scene;
    }

    /// <summary>Unloads and opens scenes at the end of the frame.</summary>
    internal static void RunChanges()
    {
        // While a scene is unloaded, its objects may ask to unload further scenes. The loop also reaches these scenes, at the end of the
        // list.
        for (var next = 0; next < PendingUnloads.Count; next++) Remove(PendingUnloads[next]);
        PendingUnloads.Clear();
        // The objects of a new scene may start further loads when they wake. The loop also reaches these loads, at the end of the list.
        var i = 0;
        while (i < PendingLoads.Count)
        {
            var load = PendingLoads[i];
            if (load.OpensNow)
            {
                PendingLoads.RemoveAt(i);
                Finish(load);
            }
            else i++;
        }
    }

    internal static void EndAll()
    {
        foreach (var scene in WithKept.ToArray())
            foreach (var root in scene.Roots) root.DestroyTree();
    }

    private static SceneLoad? Begin(string nameOrPath, LoadMode mode, bool background)
    {
        if (SceneFiles.Find(nameOrPath) is not { } path)
        {
            EngineConsole.Error($"There is no scene \"{nameOrPath}\"");
            return null;
        }
        var objects = TakePreloaded(path);
        if (background) objects ??= SceneFiles.Prepare(path);
        // Only a load in the background is patient and lets the game go on. Any other load waits for its objects at the end of the frame.
        var load = new SceneLoad(path, mode, objects, patient: background);
        PendingLoads.Add(load);
        return load;
    }

    private static Task<SceneObject[]>? TakePreloaded(string path)
    {
        if (preloaded is not (var known, var objects) || known != path) return null;
        preloaded = null;
        return objects;
    }

    private static void Finish(SceneLoad load)
    {
        SceneObject[] roots;
        try { roots = load.Background?.Result ?? SceneFiles.Build(load.Path); }
        catch (Exception e)
        {
            var cause = e is AggregateException { InnerException: { } inner } ? inner : e;
            EngineConsole.Exception(cause);
            load.Done = true;
            return;
        }
        var name = SceneFiles.NameOf(load.Path);
        Opening.Raise(name);
        var before = Active;
        if (load.Mode == LoadMode.Single)
        {
            foreach (var old in loaded.ToArray()) Remove(old, pickActive: false);
            // This takes long, so another thread does it.
            Task.Run(NativeHeap.Trim);
        }
        var buildIndex = Build.FindIndex(p => SceneFiles.NameOf(p) == name);
        var scene = new Scene(name, load.Path, buildIndex) { LoadTime = Time.Now };
        load.Scene = scene;
        // The new scene becomes active before its objects wake. ActiveChanged is raised after all of them are awake.
        var becomesActive = load.Mode == LoadMode.Single || Active == null;
        if (becomesActive) Active = scene;
        Adopt(scene, roots);
        // An object that wakes may have made another scene active.
        if (becomesActive && Active == scene) ActiveChanged.Raise(before, scene);
        Loaded.Raise(scene, load.Mode);
        load.Done = true;
    }

    private static Scene Adopt(Scene scene, SceneObject[] roots)
    {
        loaded.Add(scene);
        scene.IsLoaded = true;
        foreach (var root in roots) root.Transform.MoveToScene(scene);
        SceneContext.Install(roots);
        Activation.Activate(roots);
        return scene;
    }

    private static void Remove(Scene scene, bool pickActive = true)
    {
        if (!loaded.Contains(scene)) return;
        Game.SceneUnloading = true;
        foreach (var root in scene.Roots) Activation.Deactivate(root);
        for (var rounds = 0; scene.RootList.Count > 0 && rounds < MostRounds; rounds++)
            foreach (var root in scene.Roots) root.DestroyTree();
        Game.SceneUnloading = false;
        scene.Context?.Dispose();
        loaded.Remove(scene);
        scene.IsLoaded = false;
        if (scene == fallback) fallback = null;
        if (scene == Active)
        {
            Active = null;
            if (pickActive && loaded.Count > 0)
            {
                Active = loaded[0];
                ActiveChanged.Raise(scene, Active);
            }
        }
        Unloaded.Raise(scene);
    }

    private static void Reset()
    {
        loaded.Clear();
        PendingLoads.Clear();
        PendingUnloads.Clear();
        build = null;
        preloaded = null;
        Opening = null;
        kept = new("DontDestroyOnLoad", "", buildIndex: -1) { IsLoaded = true };
        fallback = null;
        Active = null;
        Loaded = null;
        Unloaded = null;
        ActiveChanged = null;
        KeepsNewObjects = false;
    }
}
