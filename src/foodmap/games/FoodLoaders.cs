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
        food.SetLocalScale(settings.FoodEtalon.Transform.LocalScale);
        Etalon.SwapCollider(food, settings.ColliderType);
        CopyComponentFromEtalonToFood(food);
        food.SetParent(parent).Name = template.Name;
        if (settings.OldName)
        {
            food.Name = JW_OldNameComparer.ConvertToOld(letter.FoodName, jd1: false, out var tag);
            if (settings.SetTag) food.Tag = tag;
        }
        food.SetActive(settings.FoodEtalon.ActiveInHierarchy);
    }

    private void CopyComponentFromEtalonToFood(SceneObject food)
    {
        foreach (var (from, to) in Etalon.Levels(settings.FoodEtalon, food))
        {
            Etalon.CopySetUp<Script>(from, to);
            foreach (var clip in settings.Animations) to.GetComponent<Animation>()?.AddClip(clip);
        }
        // In spite of its name, ColliderOnHead removes the collider of the head.
        if (settings.ColliderOnHead) EngineObject.DestroyNow(food.FirstChild().FirstChild()?.GetComponent<BoxCollider>());
    }
}

public sealed class LoadFoodByListWithNames(FoodLoadSettings settings) : FoodLoader(settings)
{
    public override void Load()
    {
        foreach (var name in Settings.FoodNames)
            foreach (var letter in Settings.FoodCollection.Letters.Where(row => row.FoodName == name))
                LoadFoodByName(letter, Settings.FoodParent);
    }
}

/// <summary>Loads every food that is not excluded.</summary>
public sealed class LoadByFoodCount(FoodLoadSettings settings) : FoodLoader(settings)
{
    public override void Load()
    {
        // In spite of the class's name, LoadFoodCount limits nothing. It counts down with each food. If it does not reach 0, a warning is
        // logged.
        Settings.LoadFoodCount = Math.Min(Settings.LoadFoodCount, Settings.FoodCollection.Letters.Length);
        foreach (var letter in Settings.FoodCollection.Letters)
        {
            var id = letter.FoodName;
            if (Settings.ExceptionList.Contains(id)) continue;
            if (Settings.OldName && JW_OldNameComparer.ConvertToOld(id, jd1: false, out _) == "") continue;
            if (Settings.NoFoodDifferentColor && id.Contains('_'))
            {
                // "GRAPES_BLUE" adds the exception "GRAPES", which keeps out "GRAPES_PINK" and all later colours.
                var food = id.Split('_')[0];
                if (Settings.ExceptionList.Contains(food)) continue;
                Settings.ExceptionList.Add(food);
            }
            LoadFoodByName(letter, Settings.FoodParent);
            Settings.LoadFoodCount--;
        }
        // The logs of older builds have the same message. It is Russian for "CopyFoodLoader could not load as many foods as needed".
        if (Settings.LoadFoodCount > 0) EngineConsole.Warning("CopyFoodLoader не удалось загрузить нужное количество еды");
    }
}
