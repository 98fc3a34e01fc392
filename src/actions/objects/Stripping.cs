using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Takes components off objects: those named, or the subclass's list of all that makes an object move and answer.</summary>
public abstract class StripAction(string[] lightList) : InstantAction
{
    /// <summary>What every light list holds.</summary>
    protected static readonly string[] Reactions =
    [
        nameof(BoxCollider), nameof(StateMachine), nameof(Animation),
        nameof(SphereCollider), nameof(CapsuleCollider), nameof(PolygonCollider2D),
    ];

    protected static readonly string[] Movers = [nameof(App.Looker), nameof(Body), nameof(BallisticBody), nameof(MeshCollider)];

    /// <summary>Removes the light list from whole trees; <see cref="component"/> is not read then.</summary>
    public Var<bool> LightVersion = true;
    public List<OwnerVar> sceneObject = [];
    public List<Var<string>> component = [];

    /// <summary>Strips whole trees. The light version always does, and the graph finds this set then.</summary>
    public Var<bool> Recursive = false;

    /// <summary>Strips the object and all below it. Of several components of one type only the first goes.</summary>
    public void RecursiveDoDestroyComponent(SceneObject target)
    {
        Strip(target);
        for (var i = 0; i < target.Transform.ChildCount; i++) RecursiveDoDestroyComponent(target.Transform.GetChild(i).SceneObject);
    }

    protected override void Work()
    {
        var wholeTrees = LightVersion.Value || Recursive.Value;
        Recursive.Value = wholeTrees;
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

/// <summary>Removes named components, or makes a tree a mere picture: no touch areas, machines or animations.</summary>
public sealed class WJ_DestroyComponents() : StripAction(Reactions);

/// <summary>Works like <see cref="WJ_DestroyComponents"/>; the light list also takes bodies, lookers and gender taggers.</summary>
public sealed class JD1_DestroyComponents() : StripAction([.. Reactions, .. Movers, nameof(Content.JD1_SexTagger)]);

/// <summary>
/// Works like <see cref="WJ_DestroyComponents"/>; the light list also takes bodies, forces, lookers, rolling pins and sounds.
/// </summary>
public sealed class JD2_DestroyComponents()
    : StripAction([.. Reactions, nameof(ConstantForce), .. Movers, "QV_PICCA_Skalka", nameof(AudioSource)]);
