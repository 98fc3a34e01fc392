using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Makes foods from the current language's table: either random foods, or one food for the right letter and one for each wrong letter.
/// </summary>
[AlsoNamed("MakeFoodsForLetters")]
public sealed class XJ_LoadFoodByLang : FoodLoader
{
    public enum lenghtModes { None, LoadMore, LoadLess }

    public Var<bool> forceSetActiveAllSpawnedFood = false, DoNotUseCountExceptionError = false, LoadOneFoodPerFrame = false;

    /// <summary>Only foods whose name is longer, or shorter, than <see cref="foodNameLengh"/> are loaded.</summary>
    public lenghtModes LoadByLenghtMode;
    public Var<int> foodNameLengh = 0;

    /// <summary>While this flag is on, the letters below choose the foods; count and exceptions play no part.</summary>
    public Var<bool> UseLearningSystemMechanism = false;
    public Var<string> trueChar = "";
    public ArrayVar falseChars = new();
    public Var<SceneObject?> StoreTrueCharGO = new();
    public ArrayVar StoreFalseCharsGOArray = new();

    /// <summary>
    /// In spite of its name, this list holds ids of foods and no letters. The listed foods are left out, unless no other food has the right
    /// letter.
    /// </summary>
    public ArrayVar SkipLoadingChars = new();

    /// <summary>Each <c>MoveNext</c> makes one food.</summary>
    private IEnumerator<SceneObject>? foodMaker;
    private SceneObject? pool;

    /// <summary>True in every second frame, in which <see cref="LoadOneFoodPerFrame"/> makes no food, for old scenes.</summary>
    private bool isIdleFrame;

    public override void Enter()
    {
        pool = Search.Find("FOOD_POOL").FirstChild();
        isIdleFrame = false;
        var currentTable = QX_LoadFoodByLang.foodCollection;
        var rows = Rows(currentTable);
        var foods = UseLearningSystemMechanism.Value ? ForLetters(rows) : ByCount(rows);
        foodMaker = foods.GetEnumerator();
        if (LoadOneFoodPerFrame.Value) return;
        while (foodMaker.MoveNext()) { }
        Finish();
    }

    public override void Update()
    {
        isIdleFrame = !isIdleFrame;
        if (isIdleFrame) return;
        if (!foodMaker!.MoveNext()) Finish();
    }

    public override void Exit() => foodMaker = null;

    protected override void Equip(SceneObject food, SceneObject etalon, TouchArea? collider)
    {
        foreach (var (from, to) in Etalon.Levels(etalon, food)) Etalon.CopySetUp<XQ_TriggerEventBehaviour>(from, to, Machine);
        food.SetActive(forceSetActiveAllSpawnedFood.Value || etalon.ActiveInHierarchy);
    }

    private IEnumerable<SceneObject> ByCount(Letter[] rows)
    {
        var excluded = Excluded();
        var missing = loadFoodCount.Value;
        foreach (var row in rows)
        {
            if (missing <= 0) break;
            if (excluded.Contains(row.FoodName) || !LengthFits(row.FoodLangName.Length)) continue;
            if (Make(row) is not { } food) continue;
            missing--;
            yield return food;
        }
        if (missing > 0) Complain(Shortage);
    }

    private IEnumerable<SceneObject> ForLetters(Letter[] rows)
    {
        var right = trueChar.Value.ToUpperInvariant();
        List<string> wrong = [.. falseChars.Select(letter => $"{letter}".ToUpperInvariant())];
        var needsRight = true;
        var usual = rows.Where(row => !IsSkipped(row));

        // Nobody could win without the right letter. If no other food has the right letter, a skipped food is made after all.
        var substitutes = rows.Where(row => IsSkipped(row) && LetterOf(row) == right);
        foreach (var row in usual.Concat(substitutes))
        {
            var isRight = LetterOf(row) == right;
            var isNeeded = isRight ? needsRight : wrong.Contains(LetterOf(row));
            if (!isNeeded || Make(row) is not { } food) continue;
            if (isRight)
            {
                StoreTrueCharGO.Value = food;
                needsRight = false;
            }
            else
            {
                wrong.Remove(LetterOf(row));
                StoreFalseCharsGOArray.Add(food);
            }
            yield return food;
        }
        if (needsRight || wrong.Count > 0) Complain("Food Loader LS out of range");
    }

    /// <summary>Returns the opaque shader for the material of a vector mesh, and null for other materials.</summary>
    private static Shader? OpaqueVectorShader(string material)
    {
        if (material.Contains("Grad")) return Shader.Find("SVG/Complex/Default");
        return material.Contains("Linear") ? Shader.Find("SVG/LinearAtlas/Default") : null;
    }

    private static string LetterOf(Letter row) => row.LetterName.ToUpperInvariant();

    private bool IsSkipped(Letter row) => SkipLoadingChars.Any(id => row.FoodName.Equals(id));

    private bool LengthFits(int length) => LoadByLenghtMode switch
    {
        lenghtModes.LoadMore => length > foodNameLengh.Value,
        lenghtModes.LoadLess => length < foodNameLengh.Value,
        _ => true,
    };

    private SceneObject? Make(Letter row)
    {
        var pooled = pool ? pool.Transform.Find(row.FoodName)?.SceneObject : null;
        if (Create(row, pooled) is not { } food) return null;
        // Whatever shaders the template has, the vector parts of a new food begin opaque.
        foreach (var renderer in food.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
            if (renderer.SharedMaterial is { } material && OpaqueVectorShader(material.Name) is { } shader) material.Shader = shader;
        return food;
    }

    private void Complain(string text)
    {
        if (!DoNotUseCountExceptionError.Value) EngineConsole.Log(text);
    }
}

/// <summary>Reads the label of a food.</summary>
[AlsoNamed("ReadFoodLabel")]
public sealed class XJ_GetFoodLangParams : InstantAction
{
    public OwnerVar currentFood = new();
    public Var<string> OriginLetterName = new(), TranslitLetterName = new(), OriginFoodNameString = new();

    protected override void Work()
    {
        if (currentFood.Get<FoodLangManager>() is not { } label) return;
        OriginLetterName.Value = label.OriginalLetter;
        TranslitLetterName.Value = label.TranslitLetter;
        OriginFoodNameString.Value = label.FoodLangName;
    }
}
