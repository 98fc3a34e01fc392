namespace Kelvo.Engine;

/// <summary>Starts new components, and updates the started ones in the order of their starts.</summary>
internal static class Updates
{
    /// <summary>The games need 3 rounds at most. More than 10 rounds come from an object whose start makes another one like it.</summary>
    private const int MostRounds = 10;

    private static List<Component> waiting = [], starting = [];
    private static readonly StepList Fixed = new(), Normal = new(), Late = new(), Followers = new(), Debug = new();
    private static long lastStart;

    static Updates() => Statics.OnReset(() =>
    {
        waiting.Clear();
        Fixed.Clear();
        Normal.Clear();
        Late.Clear();
        Followers.Clear();
        Debug.Clear();
    });

    public static void Enter(Component c)
    {
        if (c.Started) AddToSteps(c);
        else if (!c.WaitsForStart)
        {
            c.WaitsForStart = true;
            waiting.Add(c);
        }
    }

    public static void Leave(Component c)
    {
        if (!c.Started) return;
        var wants = c.Callbacks;
        if (wants.FixedUpdate) Fixed.Remove(c);
        if (wants.Update) Normal.Remove(c);
        if (wants.LateUpdate) Late.Remove(c);
        if (wants.Follow) Followers.Remove(c);
        if (wants.DebugWindows) Debug.Remove(c);
    }

    /// <summary>Lets the next <see cref="RunStarts"/> call OnStart on the component once more.</summary>
    public static void StartAgain(Component c)
    {
        Leave(c);
        c.Started = false;
        Enter(c);
    }

    /// <summary>Starts all waiting components. If an OnStart creates further components, they start in the next round.</summary>
    public static void RunStarts()
    {
        for (var round = 1; waiting.Count > 0; round++)
        {
            if (round > MostRounds)
            {
                EngineConsole.Error($"{waiting[0].SceneObject.Name}: not started, because it would go on making objects for ever");
                waiting.Clear();
                return;
            }
            (waiting, starting) = (starting, waiting);
            for (var i = 0; i < starting.Count; i++) Start(starting[i]);
            starting.Clear();
        }
    }

    public static void RunFixed() => Fixed.Run(static c => c.CallFixedUpdate());
    public static void RunNormal() => Normal.Run(static c => c.CallUpdate());
    public static void RunLate() => Late.Run(static c => c.CallLateUpdate());
    public static void RunFollowers() => Followers.Run(static c => c.CallFollow());
    public static void RunDebugWindows() => Debug.Run(static c => c.CallDebugWindows());
    public static bool AnyDebugWindows => Debug.Any;

    private static void Start(Component c)
    {
        c.WaitsForStart = false;
        // While the component waited, it may have been switched off or marked for destruction. Steps is false then.
        if (!c.Steps || c.Started) return;
        c.Started = true;
        lastStart++;
        c.StartNumber = lastStart;
        AddToSteps(c);
        Activation.Guard(c, static c => c.CallStart());
    }

    private static void AddToSteps(Component c)
    {
        var wants = c.Callbacks;
        if (wants.FixedUpdate) Fixed.Add(c);
        if (wants.Update) Normal.Add(c);
        if (wants.LateUpdate) Late.Add(c);
        if (wants.Follow) Followers.Add(c);
        if (wants.DebugWindows) Debug.Add(c);
    }

    private sealed class StepList
    {
        private readonly List<Component?> items = [];
        private readonly Dictionary<Component, int> places = [];
        private bool isUnsorted, hasHoles;

        public bool Any => places.Count > 0;

        public void Clear()
        {
            items.Clear();
            places.Clear();
            isUnsorted = false;
            hasHoles = false;
        }

        public void Add(Component c)
        {
            if (places.ContainsKey(c)) return;
            // The last item is null when its component was removed. The order is then unknown, and the list counts as unsorted.
            var isInOrder = items.Count == 0 || items[^1]?.StartNumber < c.StartNumber;
            if (!isInOrder) isUnsorted = true;
            places[c] = items.Count;
            items.Add(c);
        }

        public void Remove(Component c)
        {
            if (!places.Remove(c, out var place)) return;
            items[place] = null;
            hasHoles = true;
        }

        public void Run(Action<Component> step)
        {
            if (isUnsorted || hasHoles) Tidy();
            // Components that are added during the loop wait for the next run.
            var count = items.Count;
            for (var i = 0; i < count; i++)
            {
                var c = items[i];
                if (c is not { Steps: true }) continue;
                try { step(c); }
                catch (Exception e) { EngineConsole.Exception(e, c); }
            }
        }

        private void Tidy()
        {
            items.RemoveAll(static c => c == null);
            if (isUnsorted) items.Sort(static (a, b) => a!.StartNumber.CompareTo(b!.StartNumber));
            for (var i = 0; i < items.Count; i++) places[items[i]!] = i;
            isUnsorted = false;
            hasHoles = false;
        }
    }
}
