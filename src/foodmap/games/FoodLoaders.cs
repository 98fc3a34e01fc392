using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public interface IFoodLoader
{
    void Load();
}

/// <summary>Makes foods that behave like the scene's reference object.</summary>
public abstract class FoodLoader(FoodLoadSettings settings) : IFoodLoader
{
    public FoodLoadSettings Settings => settings;

    public abstract void Load();

    /// <summary>A food without a template is reported and left out.</summary>
    public void LoadFoodByName(Letter letter, SceneObject parent)
    {
        if (JD1_LoadTemplateAsset.LoadTemplateFromBundle("Prefabs/" + letter.FoodName, "food") is not { } template) return;
        var food = template.Instantiate();
        if (!string.IsNullOrEmpty(settings.ApplicationLanguage))
            food.AddComponent<FoodLangManager>().Initialize(letter.LetterName, letter.LetterTranslit, "");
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
        // Despite its name, the setting takes the head's collider away.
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

/// <summary>Loads every food that is not excluded. The count only decides whether a warning is written.</summary>
public sealed class LoadByFoodCount(FoodLoadSettings settings) : FoodLoader(settings)
{
    public override void Load()
    {
        Settings.LoadFoodCount = Math.Min(Settings.LoadFoodCount, Settings.FoodCollection.Letters.Length);
        foreach (var letter in Settings.FoodCollection.Letters)
        {
            var id = letter.FoodName;
            if (Settings.ExceptionList.Contains(id)) continue;
            if (Settings.OldName && JW_OldNameComparer.ConvertToOld(id, jd1: false, out _) == "") continue;
            if (Settings.NoFoodDifferentColor && !TakesFirstColour(id)) continue;
            LoadFoodByName(letter, Settings.FoodParent);
            Settings.LoadFoodCount--;
        }
        if (Settings.LoadFoodCount > 0) EngineConsole.Warning("CopyFoodLoader не удалось загрузить нужное количество еды");
    }

    /// <summary>An id with a colour reads "FOOD_COLOUR". The first colour of a food passes and excludes the others.</summary>
    private bool TakesFirstColour(string id)
    {
        if (!id.Contains('_')) return true;
        var food = id.Split('_')[0];
        if (Settings.ExceptionList.Contains(food)) return false;
        Settings.ExceptionList.Add(food);
        return true;
    }
}
