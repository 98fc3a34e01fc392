using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Removes named components from objects. The light version removes a fixed list instead: all components that let an object move and react.
/// </summary>
public abstract class StripAction(string[] lightList) : InstantAction
{
    /// <summary>The light list of every subclass contains these components.</summary>
    protected static readonly string[] Reactions =
    [
        nameof(BoxCollider), nameof(StateMachine), nameof(Animation),
        nameof(SphereCollider), nameof(CapsuleCollider), nameof(PolygonCollider2D),
    ];

    /// <summary>The light lists of two subclasses also contain these components.</summary>
    protected static readonly string[] Further = [nameof(App.Looker), nameof(Body), nameof(BallisticBody), nameof(MeshCollider)];

    /// <summary>True removes the components of the light list, and <see cref="component"/> has no effect.</summary>
    public Var<bool> LightVersion = true;
    public List<OwnerVar> sceneObject = [];
    public List<Var<string>> component = [];

    /// <summary>True also strips everything below the objects. The light version always does so.</summary>
    public Var<bool> Recursive = false;

    public override string? Check() =>
        component.Count > 0 && LightVersion is { IsNamed: false, Value: true } ? "component counts only with LightVersion: false" : null;

    /// <summary>
    /// Strips the object and everything below it. If an object has several components of one type, only the first is removed.
    /// </summary>
    public void RecursiveDoDestroyComponent(SceneObject target)
    {
        Strip(target);
        for (var i = 0; i < target.Transform.ChildCount; i++) RecursiveDoDestroyComponent(target.Transform.GetChild(i).SceneObject);
    }

    protected override void Work()
    {
        var wholeTrees = LightVersion.Value || Recursive.Value;
        // Other actions may read from the flag whether whole trees were stripped.
        Recursive.SetIfNamed(wholeTrees);
        foreach (var entry in sceneObject)
        {
            if (entry.Value is not { } target) continue;
            if (wholeTrees) RecursiveDoDestroyComponent(target);
            else Strip(target);
        }
    }

    private void Strip(SceneObject target)
    {
        var names = LightVersion.Value ? lightList : component.Select(c => c.Value);
        foreach (var name in names) EngineObject.Destroy(target.GetComponent(name));
    }
}

/// <summary>Removes named components. The light version removes touch areas, machines and animations.</summary>
public sealed class WJ_DestroyComponents() : StripAction(Reactions);

/// <summary>Works like <see cref="WJ_DestroyComponents"/>. The light version also removes bodies, lookers and gender taggers.</summary>
public sealed class JD1_DestroyComponents() : StripAction([.. Reactions, .. Further, nameof(Content.JD1_SexTagger)]);

/// <summary>
/// Works like <see cref="WJ_DestroyComponents"/>. The light version also removes bodies, forces, lookers, rolling pins and sounds. The
/// rolling pin belongs to a single game, which the actions do not refer to, so its class is given as a text.
/// </summary>
public sealed class JD2_DestroyComponents()
    : StripAction([.. Reactions, nameof(ConstantForce), .. Further, "QV_PICCA_Skalka", nameof(AudioSource)]);
