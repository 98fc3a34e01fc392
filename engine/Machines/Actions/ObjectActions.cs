namespace Kelvo.Engine;

/// <summary>Plays an animation by name and finishes when the animation has ended. A looping animation never ends.</summary>
public sealed class PlayAnimation : MachineAction
{
    public OwnerVar target = new();
    public Var<string> animation = "";
    public Var<float> speed = 1f;
    public WrapMode wrap;
    public string? finishEvent;

    /// <summary>The action finishes at once, while the animation plays on.</summary>
    public bool dontWait;

    private Animation? player;
    private AnimationState? state;

    public override void Enter()
    {
        player = target.Value?.GetComponent<Animation>();
        state = player?[animation.Value];
        if (state == null)
        {
            Log.Warning($"{target} has no animation \"{animation.Value}\"");
            End();
            return;
        }
        state.Speed = speed.Value;
        if (wrap != WrapMode.Default) state.Wrap = wrap;
        if (speed.Value < 0) state.Time = state.Length;
        player!.Play(state.Name);
        if (dontWait) End();
    }

    public override void Update()
    {
        // The animation of a hidden object stands still, so it would never end.
        if (player is not { IsActiveAndEnabled: true } || !state!.Playing) End();
    }

    private void End()
    {
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Reads or writes a value of a component or material: <c>Field: { path: Camera.size, set: 500 }</c>.</summary>
public sealed class Field : RepeatableAction
{
    public OwnerVar target = new();
    public string path = "";
    public Variable set = Variable.Nothing, get = Variable.Nothing;

    public override string? Check()
    {
        if (!set.Bound && !get.Bound) return "\"set\" or \"get\" is missing";
        return Members.Fault(path) ?? set.FaultAs(Members.KindAt(path));
    }

    protected override void Work()
    {
        if (target.Value is not { Alive: true } o) return;
        if (set.Bound) Members.Set(o, path, set.Boxed);
        if (get.Bound) get.Boxed = Members.Get(o, path);
    }
}

/// <summary>
/// Calls a method of a component, <c>call: Component.Method</c>, or a static method that the program has registered. When only a method's
/// name is given, the first component with such a method is called.
/// </summary>
public sealed class Call : MachineAction
{
    private static readonly Dictionary<string, Action> Registered = [];

    public OwnerVar target = new();
    public string call = "";
    public Variable with = Variable.Nothing, store = Variable.Nothing;

    private string? ComponentName => call.Contains('.') ? call[..call.LastIndexOf('.')] : null;
    private string MethodName => call[(call.LastIndexOf('.') + 1)..];

    /// <summary>The program registers its static methods when it starts.</summary>
    public static void Register(string name, Action method) => Registered[name] = method;

    public override string? Check()
    {
        if (Registered.ContainsKey(call)) return null;
        if (ComponentName is not { } component)
        {
            var exists = TypeRegistry.All(typeof(Component)).Any(t => Messages.Has(t, MethodName));
            return exists ? null : $"nothing is called \"{call}\"";
        }
        if (TypeRegistry.Component(component) is not { } type) return $"there is no component \"{component}\"";
        if (!Messages.Has(type, MethodName)) return $"{type.Name} has no method \"{MethodName}\" with one parameter or none";
        return Messages.ParameterOf(type, MethodName, with.Bound) is { } parameter ? with.FaultAs(parameter) : null;
    }

    public override void Enter()
    {
        if (Registered.TryGetValue(call, out var method)) method();
        else if (target.Value is { Alive: true } o) store.Boxed = CallOn(o);
        Finish();
    }

    private object? CallOn(SceneObject o)
    {
        var method = MethodName;
        var component = ComponentName is { } name
            ? o.GetComponent(name)
            : o.GetComponents<Component>().FirstOrDefault(c => Messages.Has(c.GetType(), method));
        if (component == null || !Messages.Has(component.GetType(), method))
            throw new ArgumentException($"{o.Name} has nothing to call as \"{call}\"");
        var parameter = Messages.ParameterOf(component.GetType(), method, hasArgument: with.Bound);
        var given = parameter == null ? null : Values.Convert(with.Boxed, parameter);
        return Messages.Call(component, method, given);
    }
}

/// <summary>Switches a component on or off, or the state machine that has the given name.</summary>
public sealed class Enable : MachineAction
{
    public OwnerVar target = new();
    public string component = "";
    public string? machine;
    public Var<bool> on = true;

    /// <summary>
    /// When true, leaving the state sets the component to the opposite of <see cref="on"/>, and not to its earlier value.
    /// </summary>
    public bool resetOnExit;

    private Component? switched;

    public override string? Check()
    {
        if (machine == null) return TypeRegistry.Component(component) == null ? $"there is no component \"{component}\"" : null;
        // When a file is checked without its scene, the object is not known, and neither are its machines.
        return target.Value is { } o && !StateMachine.On(o, machine) ? $"{o.Name} has no machine \"{machine}\"" : null;
    }

    public override void Enter()
    {
        switched = machine != null ? StateMachine.On(target.Value, machine) : target.Value?.GetComponent(component);
        if (switched) switched.Enabled = on.Value;
        else Log.Warning($"{target} has no {machine ?? component}");
        Finish();
    }

    public override void Exit()
    {
        if (resetOnExit && switched) switched.Enabled = !on.Value;
    }
}

/// <summary>
/// Loads a scene by name and finishes when the scene is loaded. Only an additive load keeps the objects of the old scene.
/// </summary>
public sealed class LoadScene : MachineAction
{
    public Var<string> scene = "";
    public bool additive;

    private SceneLoad? load;

    public override void Enter()
    {
        load = Scenes.Load(scene.Value, additive ? LoadMode.Additive : LoadMode.Single);
        if (load == null) Finish();
    }

    public override void Update()
    {
        if (load!.Done) Finish();
    }
}

/// <summary>Reads and writes stored settings, which are numbers, flags and texts.</summary>
public sealed class Preference : MachineAction
{
    public Var<string> key = "";
    public Variable set = Variable.Nothing;

    /// <summary>Receives the setting, converted to the variable's kind. Without such a setting, the variable does not change.</summary>
    public Variable get = Variable.Nothing;
    public bool delete;
    public Var<bool> has = new();

    /// <summary>"isTrue" is sent when the setting exists, and "isFalse" when it does not.</summary>
    public string? isTrue, isFalse;

    /// <summary>The program sets this text, which is put in front of every key.</summary>
    public static string Prefix { get; set; } = "";

    public override void Enter()
    {
        var name = Prefix + key.Value;
        if (set.Bound) Store(name, set.Boxed);
        if (delete) Settings.DeleteKey(name);
        if (Settings.Find(name) is { } stored) get.Boxed = stored;
        var exists = Settings.HasKey(name);
        has.Value = exists;
        Send(exists ? isTrue : isFalse);
        Finish();
    }

    private static void Store(string name, object? value)
    {
        switch (value)
        {
            case int or bool: Settings.SetInt(name, Convert.ToInt32(value)); break;
            case float number: Settings.SetFloat(name, number); break;
            default: Settings.SetText(name, Variable.TextOf(value)); break;
        }
    }
}
