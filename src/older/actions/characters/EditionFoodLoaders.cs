using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Makes foods of an edition's own table, by chance or by name. They get every script of the reference object.</summary>
public abstract class EditionFoodLoader(bool firstEdition) : FoodLoader
{
    /// <summary>In spite of the field's name, true removes the 3D box collider from the food's first grandchild.</summary>
    public Var<bool> colliderOnHead = false;

    /// <summary>
    /// True gives the foods the names that they had in this edition. Foods that the edition did not have are then never drawn by chance.
    /// </summary>
    public Var<bool> OldNames = false;

    /// <summary>With <see cref="OldNames"/>, true gives the foods their old tags too.</summary>
    public Var<bool> setTag = false;

    /// <summary>While this flag is on, two colours of one food never come together.</summary>
    public Var<bool> noFoodDifferentColor = true;

    /// <summary>A part of the food gets these clips if the same part of the reference object has an animation.</summary>
    public ArrayVar<Clip> Animations = new();

    /// <summary>Foods with these ids are loaded whatever count and exceptions say.</summary>
    public ArrayVar<string> LoadByName = new();

    public override void Enter()
    {
        var rows = Rows(LetterContainer.Shipped(GameLang.Value, firstEdition ? "JD1" : "JD2"));
        if (LoadByName.Length == 0) MakeByChance(rows);
        foreach (var id in LoadByName.Items)
            foreach (var row in rows.Where(row => row.FoodName == id)) Make(row);
        Finish();
    }

    protected override void Equip(SceneObject food, SceneObject etalon, TouchArea? collider)
    {
        foreach (var (from, to) in Etalon.Levels(etalon, food))
        {
            Etalon.CopySetUp<Script>(from, to, Machine);
            Etalon.CopyPlayer(from, to, Animations.Items.Where(clip => clip));
        }
        if (colliderOnHead.Value) EngineObject.Destroy(food.FirstChild().FirstChild()?.GetComponent<BoxCollider>());
        food.SetActive(etalon.ActiveInHierarchy);
    }

    private void MakeByChance(Letter[] rows)
    {
        var excluded = Excluded();

        // With noFoodDifferentColor, each kind is loaded only once. The kind of "APPLE_YELLOW" is "APPLE". The kinds in NameExceptions
        // count as loaded.
        HashSet<string> takenKinds = [.. NameExceptions.Items];
        var missing = loadFoodCount.Value;

        // The rows have been shuffled, unless the graph forbids chance.
        foreach (var row in rows)
        {
            if (missing <= 0) break;
            if (excluded.Contains(row.FoodName)) continue;
            if (OldNames.Value && JW_OldNameComparer.NameInEdition(row.FoodName, firstEdition) == "") continue;

            // The kind counts as taken even if the food then cannot be made.
            var isNewKind = takenKinds.Add(row.FoodName.Split('_')[0]);
            if (noFoodDifferentColor.Value && !isNewKind) continue;
            if (Make(row)) missing--;
        }
        if (missing > 0) EngineConsole.Log(Shortage);
    }

    private bool Make(Letter row)
    {
        if (Create(row) is not { } food) return false;
        if (OldNames.Value) JW_OldNameComparer.GiveOldName(food, row.FoodName, firstEdition, setTag.Value);
        return true;
    }
}

public sealed class JD1_XJ_LoadFoodByLang() : EditionFoodLoader(firstEdition: true)
{
    /// <summary>While this flag is on, each food stands in a copy of the reference object's parent.</summary>
    public Var<bool> largeHierarhy = false;

    protected override void Equip(SceneObject food, SceneObject etalon, TouchArea? collider)
    {
        if (etalon.GetComponent<Collider>() is { } model) collider?.Enabled = model.Enabled;
        base.Equip(food, etalon, collider);
        if (largeHierarhy.Value && etalon.Transform.Parent is { } holder) Wrap(food, holder.SceneObject, collider);
    }

    private void Wrap(SceneObject food, SceneObject holder, TouchArea? collider)
    {
        var wrapper = EngineObject.Clone(holder);
        RemoveMaker(wrapper);

        // Old templates have longer names. The wrapper of the old template "LEMON_PERS_CONTROL" is called "LEMON".
        wrapper.Name = food.Name.Replace("_PERS_CONTROL", "");
        wrapper.Tag = "Untagged";

        // The copied parent contains a copy of the reference object. The food replaces this copy.
        EngineObject.DestroyNow(wrapper.FirstChild());
        wrapper.Transform.SetParent(foodParentGO.Value?.Transform);
        food.Transform.SetParent(wrapper.Transform);
        food.Transform.LocalPosition = Vector3.Zero;
        food.SetActive(true);

        // If the wrapper has a box collider, this collider is replaced by a copy of the food's collider.
        if (wrapper.GetComponent<BoxCollider>() is not { } box) return;
        EngineObject.DestroyNow(box);
        wrapper.AddComponent(collider);
    }

    /// <summary>The copied parent may contain a copy of the machine that makes the foods. This copy would make more foods.</summary>
    private void RemoveMaker(SceneObject wrapper)
    {
        var machines = wrapper.GetComponentsInChildren<StateMachine>(includeInactive: true);
        foreach (var copy in machines.Where(machine => machine.Graph == Machine?.Graph)) EngineObject.DestroyNow(copy);
    }
}

public sealed class JD2_XJ_LoadFoodByLang() : EditionFoodLoader(firstEdition: false);
