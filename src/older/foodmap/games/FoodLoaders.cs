using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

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
            if (Settings.OldName && JW_OldNameComparer.NameInEdition(id, jd1: false) == "") continue;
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
        // This is Russian for "CopyFoodLoader could not load as many foods as needed".
        if (Settings.LoadFoodCount > 0) EngineConsole.Warning("CopyFoodLoader не удалось загрузить нужное количество еды");
    }
}
