using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Picks placeholders, dresses each as the character that it is named after, and moves it to where the game is played.</summary>
public abstract class PlaceholderAction : InstantAction
{
    protected abstract SceneObject? TemplateOf(string name);
    protected abstract void Dress(SceneObject placeholder, SceneObject template);

    /// <summary>
    /// Picks a placeholder <paramref name="count"/> times, or never when there are fewer placeholders. A placeholder without a template
    /// stays where it is. The next pick may hit it again, so fewer characters than <paramref name="count"/> may appear.
    /// </summary>
    protected void DressSome(OwnerVar from, int count, OwnerVar to, bool inOrder = false)
    {
        if (from.Value?.Transform is not { } waiting || to.Value is not { } stage || waiting.ChildCount < count) return;
        for (var i = 0; i < count; i++)
        {
            // In order, each pick takes the first child. A dressed child has moved away by then, but a child without a template is picked
            // again.
            var place = inOrder ? 0 : Rng.Range(0, waiting.ChildCount);
            var placeholder = waiting.GetChild(place);
            if (TemplateOf(placeholder.Name) is not { } template) continue;
            Dress(placeholder.SceneObject, template);
            placeholder.SetParent(stage.Transform);
        }
    }
}

[AlsoNamed("JD1_WJ_FoodsLoad")]
public class WJ_FoodsLoad : PlaceholderAction
{
    public OwnerVar etalonsParent = new(), loadFoodToParent = new();
    public Var<int> loadFoodCount = 1;
    public Var<bool> noRandom = false;

    protected override void Work() => DressSome(etalonsParent, loadFoodCount.Value, loadFoodToParent, noRandom.Value);
    protected override SceneObject? TemplateOf(string name) => Assets.Load<SceneObject>("Prefabs/_FOOD/" + name);

    protected override void Dress(SceneObject placeholder, SceneObject template)
    {
        if (template.FirstChild() is { } body) placeholder.FirstChild()?.Tag = body.Tag;
        Dressing.AsFood(placeholder, template);
    }
}

public sealed class JD3_WJ_FoodsLoad : WJ_FoodsLoad
{
    protected override SceneObject? TemplateOf(string name) => JD1_LoadTemplateAsset.Find("Prefabs/" + name, "food");
}

/// <summary>The field names that most placeholder actions share.</summary>
public abstract class NamedPlaceholderAction : PlaceholderAction
{
    public OwnerVar NamesParent = new(), SceneObjectsParent = new();
    public Var<int> NamesCount = 1;
}

/// <summary>The body keeps the tag of the placeholder, so that graphs can find it by this tag.</summary>
public sealed class JD2_WJ_FoodsLoad : NamedPlaceholderAction
{
    public Var<bool> noRandom = false;

    protected override void Work() => DressSome(NamesParent, NamesCount.Value, SceneObjectsParent, noRandom.Value);
    protected override SceneObject? TemplateOf(string name) => Assets.Load<SceneObject>("Prefabs/FOOD/" + name);

    protected override void Dress(SceneObject placeholder, SceneObject template)
    {
        // In the barn game the body keeps its name from the placeholder. In all other games it takes the name from the template.
        var isBarnGame = Scenes.Active?.Name == "AMBAR_SC";
        if (!isBarnGame && template.FirstChild() is { } body) placeholder.FirstChild()?.Name = body.Name;
        Dressing.AsFood(placeholder, template);
    }
}

public class WJ_PersLoad : NamedPlaceholderAction
{
    public Var<bool> isHeadOnly = false;

    protected override void Work()
    {
        // The message does not tell whether the parent is really empty.
        if (NamesCount.Value < 1) EngineConsole.Log("Empty parent");
        DressSome(NamesParent, NamesCount.Value, SceneObjectsParent);
    }

    protected override SceneObject? TemplateOf(string name) => Assets.Load<SceneObject>("Prefabs/_ANIMALS/" + name);

    protected override void Dress(SceneObject placeholder, SceneObject template) =>
        Dressing.AsAnimal(placeholder, template, isHeadOnly.Value);
}

/// <summary>Can make the animals drool. The place of the effect is counted from the mouth.</summary>
public sealed class WJ_PersLoadNew : WJ_PersLoad
{
    /// <summary>The scale in depth of a nearly flat effect.</summary>
    private const float Flat = 0.1f;

    public Var<bool> addSlyn = false;
    public Var<SceneObject?> slyn = new();

    protected override SceneObject? TemplateOf(string name) =>
        JD1_LoadTemplateAsset.Find("Prefabs/ANIMALS/" + name.Replace("_PERS_CONTROL", ""), "animals");

    protected override void Dress(SceneObject placeholder, SceneObject template)
    {
        base.Dress(placeholder, template);

        // The neck is the second child of the body, and the head lies two levels below the neck.
        var neck = placeholder.FirstChild()?.Transform.Children.ElementAtOrDefault(1)?.SceneObject;
        if (!addSlyn.Value || slyn.Value is not { } effect || neck.FirstChild().FirstChild() is not { } head) return;
        var drool = EngineObject.Clone(effect, head);
        // Some heads have their origin at the neck, and others near the ears.
        if (head.FindChild(Rig.Mouth) is { } mouth) drool.Transform.LocalPosition += mouth.Transform.LocalPosition;
        drool.Transform.LocalScale = new(1, 1, Flat);
        drool.SetActive(true);
    }
}

/// <summary>
/// Puts heads, and some necks, in the places that suit the animals' drawings. The head of an unknown animal gets the local position 0.
/// </summary>
public sealed class JD3_WJ_PersLoad : WJ_PersLoad
{
    private static readonly Dictionary<string, (Vector3 head, Vector3? neck)> Places = new()
    {
        ["DOG"] = (new(-82.54f, 281.0822f, -80), null),
        ["LION"] = (new(0, 0, -80), null),
        ["RACCOON"] = (new(0, 0, -60), new(-1.34f, -66, -220)),
        ["TIGER"] = (new(0, 0, -60), new(-33.5f, -16.4f, -240)),
        ["PANDA"] = (new(0, 0, -80), new(0, -36.95f, -300)),
        ["KAT"] = (new(-10, 274, -80), null),
        ["MONKEY"] = (new(0, 0, -90), null),
    };

    protected override void Dress(SceneObject placeholder, SceneObject template)
    {
        base.Dress(placeholder, template);
        var (head, neck) = Places.GetValueOrDefault(placeholder.Name);
        placeholder.FindChild(Rig.Head)?.Transform.LocalPosition = head;
        if (neck is { } place) placeholder.FindChild(Rig.Neck)?.Transform.LocalPosition = place;
    }
}

/// <summary>Dresses placeholders that already have the tree of an animal, such as "Prefabs/Animal", or of an animal's head.</summary>
public sealed class JD2_WJ_PersLoad : NamedPlaceholderAction
{
    public Var<bool> isHeadOnly = false;

    /// <summary>Has no effect.</summary>
    public Var<bool> Helicopter = false;

    protected override void Work() => DressSome(NamesParent, NamesCount.Value, SceneObjectsParent);
    protected override SceneObject? TemplateOf(string name) => Assets.Load<SceneObject>("Prefabs/PERS/" + name);

    protected override void Dress(SceneObject placeholder, SceneObject template)
    {
        if (isHeadOnly.Value)
        {
            // The template is a whole animal, in which the head lies three levels deep. A placeholder for a head has the head as its first
            // child.
            var head = template.FirstChild().FirstChild().FirstChild();
            Dressing.LevelByLevel(placeholder.FirstChild(), head);
        }
        else Dressing.LevelByLevel(placeholder, template);
    }
}

/// <summary>Dresses nobody, because it has no templates.</summary>
public sealed class XJ_MESH_PersLoad : WJ_PersLoad
{
    protected override SceneObject? TemplateOf(string name) => null;
}
