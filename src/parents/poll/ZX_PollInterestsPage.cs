using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using static JollyDishes.ZX_PollPrefsKeys;
using Mode = JollyDishes.ZX_PollSharedControlsMode;

namespace JollyDishes;

/// <summary>Asks for any number of interests. Leaving the page stores the interests and a new order of the categories.</summary>
[AlsoNamed("PollInterestsPage")]
public sealed class ZX_PollInterestsPage : PollPage
{
    public ZX_PollSharedControlsPage SharedControlsPage = null!;
    public RichText TitleText = null!;

    /// <summary>Each button is named after its categories, such as "LETTERS|CARTOON". The index of a picked button is stored.</summary>
    public List<ZX_ToolkitToggleNumButton> InterestsButtons = [];
    public GamesOrder GamesOrderReference = null!;

    private readonly List<int> selectedCategories = [];
    private readonly List<ZX_ToolkitToggleNumButton> selectedButtons = [];
    private Question question = null!;

    public override Mode SharedControlsMode
    {
        get
        {
            var next = selectedButtons.Count > 0 ? Mode.NextButton : Mode.NotUsed;
            return Mode.PreviousButton | Mode.PageIndicator | next;
        }
    }

    /// <summary>
    /// The categories form a ring on the map. The picks go to the front and to the back in turn, so all of them are near the first page.
    /// </summary>
    public static List<int> Order(IEnumerable<int> usual, IReadOnlyList<int> picks)
    {
        var front = picks.Where((_, k) => k % 2 == 0);
        var back = picks.Where((_, k) => k % 2 == 1).Reverse();
        return [.. front, .. usual.Except(picks), .. back];
    }

    public override void PrepareToActivate(bool forward)
    {
        question.Prepare(forward, SharedControlsPage.TopButtonY);
        SetPreviousSelection();
    }

    public override IEnumerator ActivateRoutine(bool forward) => question.Enter();

    public override IEnumerator DeactivateRoutine(bool forward)
    {
        WriteToPrefs(forward);
        return question.Leave(forward);
    }

    protected override void OnStart() => question = new(TitleText, InterestsButtons, HandleInterestToggleButtonOnSelectedChanged);

    private static IEnumerable<int> Numbers(string[] texts) =>
        texts.Select(text => int.TryParse(text, out var number) ? number : -1).Where(number => number >= 0).Distinct();

    private void SetPreviousSelection()
    {
        selectedCategories.Clear();
        selectedButtons.Clear();
        foreach (var button in InterestsButtons) button.SetIsSelected(false, useTweening: false);
        var stored = PlayerPrefs.GetString(SelectedInterests).Split('_');
        foreach (var index in Numbers(stored))
        {
            if (index >= InterestsButtons.Count) continue;
            InterestsButtons[index].SetIsSelected(true, useTweening: false);
            // The page listens to its buttons only after it has entered, so the handler is called from here.
            HandleInterestToggleButtonOnSelectedChanged(InterestsButtons[index], isSelected: true);
        }
    }

    private void HandleInterestToggleButtonOnSelectedChanged(ZX_ToolkitToggleButton button, bool isSelected)
    {
        foreach (var name in button.Name.Split('|')) ToggleCategory(GamesOrderReference.CategoryNumber(name));
        var numbered = (ZX_ToolkitToggleNumButton)button;
        if (isSelected) selectedButtons.Add(numbered);
        else selectedButtons.Remove(numbered);
        for (var k = 0; k < selectedButtons.Count; k++) selectedButtons[k].Number = k + 1;
        TellModeChanged();
    }

    /// <summary>Adds or removes the category. If two buttons share a category, picking both removes it again, for old scenes.</summary>
    private void ToggleCategory(int category)
    {
        // The number 0 means that the game has no such category.
        if (category == 0) return;
        var wasSelected = selectedCategories.Remove(category);
        if (!wasSelected) selectedCategories.Add(category);
    }

    private void WriteToPrefs(bool forward)
    {
        var usual = Remote.RemoteData.GetCategoriesOrder.Game.GetValueOrDefault(Project.JollyDish)?.Category ?? "";
        var order = Order(Numbers(usual.Split(',')), selectedCategories);
        var names = string.Join(',', selectedButtons.Select(button => button.Name.Replace('|', ',').Replace('_', ' ')));
        ZX_AnalyticsController.IfRunning?.Notify(
            ZX_AnalyticsController.ActionTypes.PollInterestsSelectionChanged, names, PlayerPrefs.GetString(SelectedInterestsForAnalytics));
        PlayerPrefs.SetString(SelectedInterestsForAnalytics, names);
        var places = selectedButtons.Select(button => InterestsButtons.IndexOf(button));
        PlayerPrefs.SetString(SelectedInterests, string.Join('_', places));
        PlayerPrefs.SetString(CategoriesOrderBasedOnInterests, string.Join('_', order));
        // The map opens at the first category that the game has.
        var categories = order.Select(number => GamesOrderReference.category.ElementAtOrDefault(number - 1));
        if (categories.FirstOrDefault(category => category != null) is { } first) PlayerPrefs.SetString(CurrentCategory, first);
        if (forward) PlayerPrefs.SetInt(Completed, 1);
    }
}
