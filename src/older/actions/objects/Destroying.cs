using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Destroys all children except those with listed names. Names that were listed at earlier visits are spared too.</summary>
[AlsoNamed("JD3_WJ_DestroyAllChildrenGO")]
public sealed class WJ_DestroyAllChildrenGO : DestroyAllChildrenGO
{
    public List<Var<string>> ExcludedNamesGo = [];

    private readonly HashSet<string> spared = [];

    protected override void Work()
    {
        foreach (var name in ExcludedNamesGo) spared.Add(name.Value);
        base.Work();
    }

    protected override bool Spares(string name) => spared.Contains(name);
}

/// <summary>Destroys the first <see cref="amount"/> children.</summary>
public sealed class ZX_DestroyNumChildren : InstantAction
{
    public OwnerVar target = new();
    public Var<int> amount = 0;

    protected override void Work()
    {
        foreach (var child in target.Value?.Transform.Children.Take(amount.Value) ?? []) EngineObject.Destroy(child.SceneObject);
    }
}

/// <summary>
/// Destroys a random child in every second frame and lowers <see cref="count"/> until it is 0. If the object has fewer children than
/// <see cref="count"/> at the beginning, nothing happens.
/// </summary>
public sealed class QZ_DestroyRandomChildren : MachineAction
{
    public OwnerVar obj = new();
    public Var<int> count = 0;

    private int frames;

    private int Left => obj.Value?.Transform.ChildCount ?? 0;

    public override void Enter()
    {
        frames = 0;
        if (Left < count.Value) Finish();
    }

    public override void Exit() => count.PutBack();

    public override void Update()
    {
        frames++;
        if (frames % 2 == 0) return;
        if (count.Value <= 0 || Left == 0)
        {
            Finish();
            return;
        }
        EngineObject.Destroy(obj.Value!.Transform.GetChild(Rng.Range(0, Left)).SceneObject);
        count.Value--;
    }
}

/// <summary>
/// Destroys listed objects, at once or after a delay. With <see cref="DestroySelf"/> the machine's own object is destroyed too, always
/// without the delay.
/// </summary>
public sealed class WJ_DestroyObject : InstantAction
{
    public List<Var<SceneObject?>> sceneObject = [];
    public Var<float> delay = 0f;
    public Var<bool> detachChildren = false, DestroySelf = false;

    protected override void Work()
    {
        foreach (var entry in sceneObject)
        {
            if (entry.Value is not { } target) continue;
            if (detachChildren.Value) target.Transform.DetachChildren();
            EngineObject.Destroy(target, MathF.Max(0, delay.Value));
        }
        if (DestroySelf.Value) EngineObject.Destroy(Owner);
    }
}

/// <summary>Destroys one object.</summary>
public sealed class QX_DestroyObject : InstantAction
{
    public Var<SceneObject?> obj = new();

    protected override void Work() => EngineObject.Destroy(obj.Value);
}

/// <summary>Destroys all objects with a given name that are kept across scene loads.</summary>
public sealed class DestroyDontDestroyOnLoad : InstantAction
{
    public Var<string> name = "";

    protected override void Work()
    {
        foreach (var root in Scenes.KeptRoots)
            if (root.Name == name.Value) EngineObject.Destroy(root);
    }
}
