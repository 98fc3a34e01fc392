using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that make foods for the rows of a letter table. The graph places the foods afterwards.</summary>
public abstract class FoodLoader : MachineAction
{
    // The Russian messages come from older builds. This one asks the author to shorten the list of exceptions.
    protected const string Shortage =
        "С указанными исключениями не удается загрузить желаемое количество еды. Уменьшите список исключений";

    /// <summary>Some subclasses choose the letter table by this language. If the text is empty, the foods get no labels.</summary>
    public Var<string> GameLang = "";
    public Var<int> loadFoodCount = 1;
    public OwnerVar foodParentGO = new();

    /// <summary>The reference object, whose scale, bodies, machines and clips each food gets.</summary>
    public Var<SceneObject?> FsmEtalon = new();
    public FoodCollider loadCollider;
    public Var<bool> NoRandom = false;
    public List<FoodColor> ColorExceptions = [];
    public List<FoodSize> SizeExceptions = [];
    public ArrayVar<string> NameExceptions = new();

    protected HashSet<string> Excluded() =>
        [.. ColorExceptions.SelectMany(FoodGroups.Of), .. SizeExceptions.SelectMany(FoodGroups.Of), .. NameExceptions.Items];

    /// <summary>
    /// The rows that have a food, in the order in which to try them. The wanted count is lowered to the number of these rows.
    /// </summary>
    protected Letter[] Rows(LetterContainer? table)
    {
        var letters = table?.Letters ?? [];
        // The table itself is shuffled, because old graphs read the letters afterwards in the order of their foods.
        if (!NoRandom.Value) Rng.Shuffle(letters);
        Letter[] rows = [.. letters.Where(row => !string.IsNullOrEmpty(row.FoodName))];

        // The table of an earlier visit may have been shorter.
        loadFoodCount.PutBack();
        loadFoodCount.Value = Math.Min(loadFoodCount.Value, rows.Length);
        return rows;
    }

    /// <summary>Copies the given template, or else the template of the row's food. Returns null when there is no template.</summary>
    protected SceneObject? Create(Letter row, SceneObject? template = null)
    {
        template ??= JD1_LoadTemplateAsset.Find("Prefabs/" + row.FoodName, "food");
        if (template is null)
        {
            // Older builds logged this name for all food loaders.
            EngineConsole.Warning($"XJ_LoadFoodByLang : {row.FoodName} не удалось загрузить шаблон");
            return null;
        }
        var food = Characters.Copy(template);
        if (GameLang.Value != "")
            food.GetOrAddComponent<FoodLangManager>().Initialize(row.LetterName, row.LetterTranslit, row.FoodLangName);
        if (FsmEtalon.Value is not { } etalon) return food;

        // The collider is measured first, because foods that are going to grow begin with the scale 0.
        var collider = Etalon.SwapCollider(food, loadCollider);
        food.Transform.LocalScale = etalon.Transform.LocalScale;

        // The food gets its parent before its machines, because their variables may name the parent.
        food.Transform.SetParent(foodParentGO.Value?.Transform);
        Equip(food, etalon, collider);
        return food;
    }

    protected abstract void Equip(SceneObject food, SceneObject etalon, TouchArea? collider);
}
