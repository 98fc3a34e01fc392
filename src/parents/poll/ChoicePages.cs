using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace JollyDishes;

/// <summary>A question with one answer. A touch stores the number of the touched button, and the poll moves on to the next page.</summary>
public abstract class ChoicePage(string key, ActionTypes changed) : PollPage
{
    public ZX_PollSharedControlsPage SharedControlsPage = null!;
    public RichText TitleText = null!;

    private Question question = null!;

    public override ZX_PollSharedControlsMode SharedControlsMode =>
        ZX_PollSharedControlsMode.PreviousButton | ZX_PollSharedControlsMode.PageIndicator;

    protected abstract List<ZX_ToolkitToggleButton> Buttons { get; }
    private int Stored => PlayerPrefs.GetInt(key, -1);

    public override void Refit() => question.PlaceTitle(SharedControlsPage.TopButtonY);

    public override void PrepareToActivate(bool forward)
    {
        question.Prepare(forward, SharedControlsPage.TopButtonY);
        SetPreviousSelection();
    }

    public override IEnumerator ActivateRoutine(bool forward) => question.Enter();
    public override IEnumerator DeactivateRoutine(bool forward) => question.Leave(forward);

    protected override void OnStart() => question = new(TitleText, Buttons, SelectionChanged);

    /// <summary>
    /// Shows the answer of last time. This does not count as a new answer, because the question listens to its buttons only from Enter to
    /// Leave.
    /// </summary>
    private void SetPreviousSelection()
    {
        for (var i = 0; i < Buttons.Count; i++)
        {
            var isStored = i == Stored;
            // When the parents touch the answer of last time, the answer stays selected, and the poll moves on.
            Buttons[i].SetIsSelected(isStored, useTweening: false, blockNextSwitch: isStored);
        }
    }

    private void SelectionChanged(ZX_ToolkitToggleButton button, bool isSelected)
    {
        if (!isSelected) return;
        foreach (var other in Buttons)
            if (other != button) other.SetIsSelected(false, useTweening: true);
        var index = Buttons.IndexOf(button);
        var before = Stored;
        ZX_AnalyticsController.IfRunning?.Notify(changed, index, before);
        PlayerPrefs.SetInt(key, index);
        Soon(AskForNext);
    }
}

[AlsoNamed("PollGenderPage")]
public sealed class ZX_PollGenderPage() : ChoicePage(ZX_PollPrefsKeys.SelectedGender, ActionTypes.PollGenderSelectionChanged)
{
    /// <summary>The button for a boy, and then the button for a girl.</summary>
    public List<ZX_ToolkitToggleButton> GenderToggleButtons = [];

    protected override List<ZX_ToolkitToggleButton> Buttons => GenderToggleButtons;
}

[AlsoNamed("PollAgePage")]
public sealed class ZX_PollAgePage() : ChoicePage(ZX_PollPrefsKeys.SelectedAge, ActionTypes.PollAgeSelectionChanged)
{
    /// <summary>The buttons for up to two, three to four, and five to six years.</summary>
    public List<ZX_ToolkitToggleButton> AgeToggleButtons = [];

    protected override List<ZX_ToolkitToggleButton> Buttons => AgeToggleButtons;
}
