using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Makes planets of three sizes and of random colours, and destroys their templates. Does not finish.</summary>
[AlsoNamed("MakePlanets")]
public sealed class JW_SPA_PlanetCreator : MachineAction
{
    private const float SizeStep = 0.2f;
    private const string Tinted = "KelvoUber/RGB+A/T/Color: HSV";
    private static readonly string[] Tags = ["BLU", "PUR", "YEL", "WHI", "ORA", "RED", "GRE"];
    private static readonly string[] Tintable =
        [Tinted, "KelvoUber/RGB+A/T/Blend: Alpha", "KelvoUber/RGBA/T/Blend: Alpha", "KelvoUber/RGBA/T/Color: HSV"];

    public OwnerVar owner = new();
    public ArrayVar<SceneObject?> posibleObj = new(), planetList = new();

    /// <summary>Shifts of hue, saturation and value to blue, purple, yellow, white, orange, red and green.</summary>
    public ArrayVar<Vector3> posubleColors = new();

    /// <summary>Without a number, there are as many planets as templates.</summary>
    public Var<int> planetCount = new();

    /// <summary>In spite of the name, this is the scale of the large planets.</summary>
    public Var<float> localScaleMin = 1f;

    public override void Enter()
    {
        var templates = posibleObj.Transforms();
        if (templates.Count == 0) return;
        planetList.Set(Enumerable.Range(0, planetCount.Or(templates.Count)).Select(i => Create(Rng.Pick(templates), i)).ToList());
        templates.ForEach(Templates.UseUp);
    }

    private SceneObject Create(Transform template, int index)
    {
        var planet = Templates.CopyBelow(template, owner.Value?.Transform);
        // The first of three planets is large, the second is smaller, and the third keeps the size of its template.
        var size = index % 3;
        var scale = localScaleMin.Value - size * SizeStep;
        if (size < 2) planet.Transform.LocalScale = new(scale, scale, 1);
        planet.Name = $"Planet_{index}";
        if (posubleColors.Length == 0) return planet;
        var color = Rng.Range(0, posubleColors.Length);
        colorSetter(planet, posubleColors[color]);
        if (color < Tags.Length) planet.Tag = Tags[color];
        return planet;
    }

    private static void colorSetter(SceneObject planet, Vector3 shift)
    {
        foreach (var renderer in planet.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!Tintable.Contains(renderer.SharedMaterial?.Shader.Name)) continue;
            var material = renderer.Material!;
            material.Shader = Shader.Find(Tinted)!;
            material.SetHSV(shift.x, shift.y, shift.z);
        }
    }
}

/// <summary>
/// Draws a number for each of three stages. In each stage, the player looks for planets with this number of foods. The first three objects
/// below <see cref="trueFoodBuffer"/> stand for the stages. Each of these objects gets the foods of its stage, and the number as its name.
/// </summary>
[AlsoNamed("PlanSpaceTripStages")]
public sealed class JW_SPA_LevelController : InstantAction
{
    public Var<SceneObject?> trueFoodBuffer = new(), FoodContainter = new();

    /// <summary>The highest number of each stage. If <see cref="gameMode"/> is not set, all stages use <see cref="firstLevel"/>.</summary>
    public Var<int> firstLevel = 3, secondLevel = 6, thirdLevel = 9;

    /// <summary>Gets the number of the last stage.</summary>
    public Var<int> foodCount = new();
    public Var<int> truePlanatCount = 1;
    public Var<bool> gameMode = false;

    protected override void Work()
    {
        if (trueFoodBuffer.Value is not { } buffer || FoodContainter.Value is not { } kinds) return;
        // The numbers of a stage begin above the highest number of the stage before.
        int[] limits = [0, firstLevel.Value, secondLevel.Value, thirdLevel.Value];
        foreach (var (index, stage) in buffer.Transform.Children.Take(3).Index())
        {
            var range = gameMode.Value ? index : 0;
            var count = Rng.Range(limits[range] + 1, limits[range + 1] + 1);
            foodCount.Value = count;
            stage.SceneObject.Name = $"{count}";
            Transform? food = null;
            // Each right planet of the stage needs its own set of foods. The sets are only stored below the stage. From there,
            // JW_SPA_PlanerFoodCreator can put them on the planets.
            for (var set = 0; set < truePlanatCount.Value && kinds.Transform.ChildCount > 0; set++)
            {
                food = Templates.AnyIn(kinds.Transform);
                Templates.Fill(stage, food, count);
            }
            // A stage uses up only the food of its last set, so that foods are left for the next stages.
            if (food) Templates.UseUpUnlessLast(food);
        }
    }
}

/// <summary>
/// Puts foods on the planets that are not in flight. Right planets get the wanted number of foods, and the others get other numbers. The
/// first four planets are never right planets, so that the child has to go and look for them.
/// </summary>
[AlsoNamed("PutFoodsOnPlanets")]
public sealed class JW_SPA_PlanerFoodCreator : InstantAction
{
    private const int FirstTruePlanet = 4;

    /// <summary>After this many draws, a food is taken even if it does not stand out from the planet.</summary>
    private const int Redraws = 101;

    public ArrayVar<SceneObject?> posibleObj = new(), activePlanetsGO = new();

    /// <summary>
    /// In level 0, the foods are copies of templates in <see cref="foodBuf"/>. Later levels take prepared foods out of
    /// <see cref="truePlanetContainer"/>.
    /// </summary>
    public Var<int> level = 0;
    public Var<SceneObject?> foodBuf = new(), truePlanetContainer = new();

    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> windows = new();
    public Var<int> foodCount = 0;

    /// <summary>Has no effect.</summary>
    public Var<int> prevFoodCount = 0;
    public Var<int> truePlanetWithFood = 1;

    /// <summary>When set, only the right planets get foods, and the foods that they carried before are destroyed.</summary>
    public Var<bool> destoyChild = false;

    protected override void Work()
    {
        var namesInFlight = activePlanetsGO.Transforms().ConvertAll(planet => planet.Name);
        var made = 0;
        foreach (var (i, planet) in posibleObj.Transforms().Index())
        {
            if (namesInFlight.Contains(planet.Name) || planet.FoodHolder() is not { } holder) continue;
            var isTrue = i >= FirstTruePlanet && made < truePlanetWithFood.Value;
            if (isTrue) made++;
            if (destoyChild.Value)
            {
                if (!isTrue) continue;
                holder.DiscardChildren();
            }

            var count = isTrue ? foodCount.Value : OtherThan(foodCount.Value);
            if (level.Value == 0) CopyFoods(holder, count, Excluded(planet.SceneObject.Tag));
            else TakePrepared(holder, count);
        }
    }

    private static int OtherThan(int wanted)
    {
        var isFewer = wanted switch
        {
            <= 1 => false,
            >= FoodWindows.Most => true,
            _ => Rng.Range(0, 100) < 50,
        };
        return isFewer ? Rng.Range(1, wanted) : Rng.Range(wanted + 1, FoodWindows.Most + 1);
    }

    /// <summary>The tags of foods that would not stand out from a planet with the given tag.</summary>
    private static string Excluded(string planetTag) => planetTag switch
    {
        "RED" => "RED_PINK_ORA_BRO",
        "YEL" => "YEL_ORA",
        "GRE" => "GRE",
        "WHI" => "WHI_YEL",
        "ORA" => "ORA_PINK_RED_YEL_BRO",
        // A purple planet has the tag PUR, but purple foods have the tag VIO.
        "PUR" => "BLU_PUR_VIO_PINK",
        "BLU" => "GRE_BLU",
        _ => "",
    };

    private void CopyFoods(Transform holder, int count, string excluded)
    {
        if (foodBuf.Value?.Transform is not { ChildCount: > 0 } kinds) return;
        var food = Templates.AnyIn(kinds);
        for (var i = 0; i < Redraws && excluded.Contains(food.SceneObject.Tag); i++) food = Templates.AnyIn(kinds);
        Templates.Fill(holder, food, count);
        Templates.UseUpUnlessLast(food);
    }

    private void TakePrepared(Transform holder, int count)
    {
        if (truePlanetContainer.Value?.Transform.Children.ElementAtOrDefault(level.Value) is not { } prepared) return;
        for (var i = 0; i < count && prepared.FirstBelow() is { } food; i++) food.SetParent(holder);
        // If there are more foods than needed, the others are shown where they are, for old scenes.
        prepared.SceneObject.SetActive(true);
    }
}

/// <summary>Objects in the scene that are there to be copied.</summary>
internal static class Templates
{
    public static Transform AnyIn(Transform holder) => holder.GetChild(Rng.Range(0, holder.ChildCount));

    /// <summary>The copy stands where its template does.</summary>
    public static SceneObject CopyBelow(Transform template, Transform? parent)
    {
        var copy = EngineObject.Clone(template.SceneObject, parent);
        copy.Transform.Position = template.Position;
        copy.Transform.Rotation = template.Rotation;
        copy.SetGlobalScale(template.WorldScale);
        return copy;
    }

    public static void Fill(Transform holder, Transform template, int copies)
    {
        for (var i = 0; i < copies; i++) CopyBelow(template, holder);
    }

    public static void UseUpUnlessLast(Transform template)
    {
        if (template.Parent?.ChildCount > 1) UseUp(template);
    }

    /// <summary>Removes a template from the scene, so that it is not copied again. A template from a file stays for later scenes.</summary>
    public static void UseUp(Transform template)
    {
        if (template.SceneObject.Scene == null) return;
        // Discard takes the template out of its parent. A template that was only hidden by its parent would then wake up.
        template.SceneObject.SetActive(false);
        template.Discard();
    }
}
