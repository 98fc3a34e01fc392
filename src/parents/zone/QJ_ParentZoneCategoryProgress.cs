using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

/// <summary>Shows a row for each category that has games. The categories that the child plays most and likes best come first.</summary>
[AlsoNamed("CategoryProgress")]
public sealed partial class QJ_ParentZoneCategoryProgress : Script
{
    public SceneObject ProgressForm = null!;
    public List<string> CategoryNames =
    [
        "LETTERS", "NUMBERS", "COUNTING", "CARTOON", "CREATION", "PUZZLES", "MEMORY_AND_ATTENTION", "LOGIC_AND_THINKING", "MATH",
        "FORMS_AND_SIZES", "JOLLY_GAMES", "COLORS",
    ];

    /// <summary>The name plates of the rows. Each plate is named like its category.</summary>
    public List<SceneObject> CategoryFormsName = [];

    /// <summary>The icons on the medals, named like "MATH_GOLD" and "MATH_GREY".</summary>
    public List<SceneObject> CategoryIcons = [];

    /// <summary>The component of the zone that was opened last.</summary>
    private static QJ_ParentZoneCategoryProgress? latest;

    static QJ_ParentZoneCategoryProgress() => Statics.OnReset(Forget);

    /// <summary>Raised when all rows have been created.</summary>
    public static event Action? OnFinishCreateProgressForms;

    public static List<SceneObject> CategoryIconsPub { get; private set; } = [];
    public static List<ProgressCategory> ProgressCategories { get; private set; } = [];

    /// <summary>The categories that get a row.</summary>
    public List<string> Shown => CategoryNames.FindAll(name => IconsPool.Order.games.Exists(game => game.Category == name));

    /// <summary>Sorts the categories by weight. Each finished game adds 1 to the weight, and an interest adds 1 at most.</summary>
    public static List<CategoryPriority> Prioritize(IEnumerable<string> names)
    {
        var all = IconsPool.Order.category;
        var goals = Medals.Goals() ?? [];
        var interests = Interests.Ranked(all);
        float Interest(string name)
        {
            var rank = interests.IndexOf(name);
            return rank < 0 ? 0 : (interests.Count - rank) / (float)all.Count;
        }
        float Weight(string name) => Interest(name) + ProgressCategory.GetCountAllGamesPlayed(name);

        // Categories with the same weight stay in the order of the goals.
        var inOrderOfGoals = goals.Keys.Intersect(names).Union(names);
        var weighed = inOrderOfGoals.Select(name => new CategoryPriority(name, Weight(name)));
        return [.. weighed.OrderByDescending(entry => entry.Priority)];
    }

    protected override void OnStart()
    {
        latest = this;
        CategoryIconsPub = [.. CategoryIcons];
        ProgressCategories = [];
        PlayRecord.Read();
        StartRoutine(InitializeProgressCategories());
    }

    protected override void OnDestroy()
    {
        // A new zone may have replaced this one in the same frame.
        if (latest == this) Forget();
    }

    private static void Forget()
    {
        latest = null;
        OnFinishCreateProgressForms = null;
        CategoryIconsPub = [];
        ProgressCategories = [];
    }

    /// <summary>Creates only one row in each frame, so that the zone opens without a stutter.</summary>
    private IEnumerator InitializeProgressCategories()
    {
        foreach (var (name, _) in Prioritize(Shown))
        {
            var form = Clone(ProgressForm, ProgressForm.Transform.Parent);
            var plate = CategoryFormsName.Find(candidate => candidate.Name == name);
            ProgressCategories.Add(new(name, form, plate, ProgressCategories.Count, Medals.GoalOf(name)));
            yield return null;
        }
        // Without any rows, the loop above does not wait, and the listeners may subscribe only later in this frame. So the event waits for
        // the end of the frame.
        yield return Wait.FrameEnd;
        OnFinishCreateProgressForms.Raise();
    }

    public sealed record CategoryPriority(string Name, float Priority);
}
