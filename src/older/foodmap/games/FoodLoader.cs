using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public interface IFoodLoader
{
    void Load();
}

/// <summary>Creates foods and gives them the size, the collider and the scripts of FoodEtalon, the scene's reference food.</summary>
public abstract class FoodLoader(FoodLoadSettings settings) : IFoodLoader
{
    public FoodLoadSettings Settings => settings;

    public abstract void Load();

    /// <summary>If there is no template for the food, a line is logged and the food is left out.</summary>
    public void LoadFoodByName(Letter letter, SceneObject parent)
    {
        if (JD1_LoadTemplateAsset.LoadTemplateFromBundle("Prefabs/" + letter.FoodName, "food") is not { } template) return;
        var food = template.Instantiate();
        // Without a language, the food stands for no letter.
        if (!string.IsNullOrEmpty(settings.ApplicationLanguage))
            food.AddComponent<FoodLangManager>().Initialize(letter.LetterName, letter.LetterTranslit);
        // The collider is measured first, because foods that are going to grow begin with the scale 0.
        Etalon.SwapCollider(food, settings.ColliderType);
        food.SetLocalScale(settings.FoodEtalon.Transform.LocalScale);
        food.SetParent(parent).Name = template.Name;
        CopyComponentFromEtalonToFood(food);
        if (settings.OldName) JW_OldNameComparer.GiveOldName(food, letter.FoodName, jd1: false, settings.SetTag);
        food.SetActive(settings.FoodEtalon.ActiveInHierarchy);
    }

    private void CopyComponentFromEtalonToFood(SceneObject food)
    {
        foreach (var (from, to) in Etalon.Levels(settings.FoodEtalon, food))
        {
            Etalon.CopySetUp<Script>(from, to);
            Etalon.CopyPlayer(from, to, settings.Animations);
            // A part of the food may have an animation of its own, although the reference object has none. It gets the clips too.
            foreach (var clip in settings.Animations) to.GetComponent<Animation>()?.AddClip(clip);
        }
        // In spite of its name, ColliderOnHead removes the collider of the head.
        if (settings.ColliderOnHead) EngineObject.DestroyNow(food.FirstChild().FirstChild()?.GetComponent<BoxCollider>());
    }
}
