using System.Collections;

namespace Kelvo.Engine;

/// <summary>A part of a scene object. The game's own components derive from <see cref="Script"/>.</summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;
    private List<Routine>? routines;

    /// <summary>These tell whether OnWake and OnStart were called.</summary>
    internal bool Woken, Started;

    /// <summary>
    /// This is true while the code that adds the component fills its fields. The component does not wake before that is done.
    /// </summary>
    internal bool IsBeingPrepared;

    /// <summary>This is true while both the component and its object are switched on.</summary>
    internal bool Running;

    /// <summary>This is true while the component is in the list of <see cref="Updates"/> for its OnStart.</summary>
    internal bool WaitsForStart;

    /// <summary>Components are updated in the order of their start numbers.</summary>
    internal long StartNumber;

    /// <summary>References that a file makes to other objects of the scene. They are looked up before the component wakes.</summary>
    internal LateReference[]? LateReferences;
    private Callbacks? callbacks;

    internal Callbacks Callbacks => callbacks ??= Callbacks.Of(GetType());

    /// <summary>The object is set right after the constructor, so a constructor cannot use it.</summary>
    [NotCopied] public SceneObject SceneObject { get; internal set; } = null!;
    public Transform Transform => SceneObject.Transform;
    [NotCopied] public override string Name { get => SceneObject?.Name ?? ""; set { if (SceneObject is { } o) o.Name = value; } }

    /// <summary>The component's own switch. An enabled component still rests while its object is inactive.</summary>
    [Authored, NotASetting]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (SceneObject is { } o) Activation.Refresh(this, o.ActiveInHierarchy);
        }
    }

    public bool IsActiveAndEnabled => Running;

    /// <summary>
    /// Only components that step get updates and events. A running component stops stepping when it is marked for destruction.
    /// </summary>
    internal bool Steps => Running && !IsMarked;

    protected virtual void OnWake() { }
    protected virtual void OnEnable() { }
    protected virtual void OnDisable() { }
    protected virtual void OnStart() { }
    protected virtual void OnFixedUpdate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }

    /// <summary>Called after all late updates, for what follows other objects. Characters take their pose in their late updates.</summary>
    protected virtual void OnFollow() { }
    protected virtual void OnDestroy() { }

    /// <summary>Called after a direct child of the object was added or removed. A new order of the children does not count.</summary>
    protected virtual void OnChildrenChanged() { }
    protected virtual void OnFocus(bool focused) { }
    protected virtual void OnPause(bool paused) { }
    protected virtual void OnQuit() { }

    /// <summary>Called once a frame, to build debug windows.</summary>
    protected virtual void OnDebugWindows() { }

    /// <summary>Called on the camera's object, before the camera looks for visible objects.</summary>
    protected virtual void OnBeforeCull(Camera camera) { }

    /// <summary>Called on every visible object, before the camera draws.</summary>
    protected virtual void OnWillRender(Camera camera) { }

    /// <summary>Called on the camera's object, before the camera draws.</summary>
    protected virtual void OnBeforeRender(Camera camera) { }

    /// <summary>Called on the camera's object, after the camera has drawn.</summary>
    protected virtual void OnAfterRender(Camera camera) { }

    /// <summary>Called on the camera's object, to change the finished picture. The source is a copy of what the target holds.</summary>
    protected virtual void OnPostProcess(RenderTexture source, RenderTexture target) { }

    internal void CallWake() => OnWake();
    internal void CallEnable() => OnEnable();
    internal void CallDisable() => OnDisable();
    internal void CallStart() => OnStart();
    internal void CallFixedUpdate() => OnFixedUpdate();
    internal void CallUpdate() => OnUpdate();
    internal void CallLateUpdate() => OnLateUpdate();
    internal void CallFollow() => OnFollow();
    internal void CallDestroy() => OnDestroy();
    internal void CallChildrenChanged() => OnChildrenChanged();
    internal void CallFocus(bool focused) => OnFocus(focused);
    internal void CallPause(bool paused) => OnPause(paused);
    internal void CallQuit() => OnQuit();
    internal void CallDebugWindows() => OnDebugWindows();
    internal void CallBeforeCull(Camera camera) => OnBeforeCull(camera);
    internal void CallWillRender(Camera camera) => OnWillRender(camera);
    internal void CallBeforeRender(Camera camera) => OnBeforeRender(camera);
    internal void CallAfterRender(Camera camera) => OnAfterRender(camera);
    internal void CallPostProcess(RenderTexture source, RenderTexture target) => OnPostProcess(source, target);

    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public T[] GetComponents<T>() where T : class => SceneObject.GetComponents<T>();
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentInChildren<T>(includeInactive);
    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentsInChildren<T>(includeInactive);
    public T? GetComponentInParents<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentInParents<T>(includeInactive);

    /// <summary>
    /// Runs the routine up to its first wait, and lets it go on in later frames until the object is deactivated.
    /// On an inactive object no routine starts, and the result is null.
    /// </summary>
    public Routine? StartRoutine(IEnumerator steps)
    {
        var routine = SceneObject.StartRoutine(steps, this);
        if (routine == null || routine.Done) return routine;
        routines ??= [];
        routines.Add(routine);
        return routine;
    }

    /// <summary>Starts the component's method of that name.</summary>
    public Routine? StartRoutine(string method, object? argument = null) =>
        Messages.Call(this, method, argument) is IEnumerator steps ? StartRoutine(steps) : null;

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopRoutine(string method)
    {
        foreach (var routine in routines?.ToArray() ?? [])
            if (routine.IsOf(method)) routine.Stop();
    }

    public void StopAllRoutines()
    {
        foreach (var routine in routines?.ToArray() ?? []) routine.Stop();
    }

    /// <summary>
    /// Makes the call after some game seconds, even when the object is inactive by then. <see cref="CancelCalls"/> prevents the call.
    /// </summary>
    public void CallLater(Action call, float seconds) => DelayedCalls.Add(this, call, method: null, seconds);

    public void CallLater(string method, float seconds) =>
        DelayedCalls.Add(this, () => Messages.Call(this, method, null), method, seconds);

    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);

    internal void Forget(Routine routine) => routines?.Remove(routine);
}

/// <summary>The base of the game's own components.</summary>
public abstract class Script : Component;
