using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Remembers the answers to the parents' questionnaire, and reports the answers when the questionnaire is closed.</summary>
public sealed class ZX_AnPuSurveyData(ZX_AnalyticsController controller) : Tracker(controller, "pusurvey")
{
    private const string NoAnswer = "null", FromGameStart = "start_session";

    private readonly string eventName = EventName("pu", "survey");
    private string openParameter = NoAnswer, ageParameter = NoAnswer, genderParameter = NoAnswer, interestsParameter = NoAnswer;
    private bool atLeastOneParameterChanged;

    public override void Notify(ActionTypes action)
    {
        switch (action)
        {
            case ActionTypes.PollOpenedFromGameStart: openParameter = FromGameStart; break;
            case ActionTypes.PollOpenedFromParentZone: openParameter = "parent_zone"; break;
            case ActionTypes.PollQuitByRemindLater: Leave("remindMeLater"); break;
            case ActionTypes.PollQuitByDontShowAgain: Leave("dontShow"); break;
            case ActionTypes.PollQuitBySkip or ActionTypes.PollQuitByCompletion: Leave(null); break;
        }
    }

    /// <summary>The first argument is the new answer, and the second argument is the previous answer.</summary>
    public override void Notify(ActionTypes action, object? argument, object? second)
    {
        switch (action)
        {
            case ActionTypes.PollAgeSelectionChanged:
                ageParameter = argument switch { 0 => "0-2", 1 => "3-4", 2 => "5-6", _ => NoAnswer };
                break;
            case ActionTypes.PollGenderSelectionChanged:
                genderParameter = argument switch { 0 => "boy", 1 => "girl", _ => NoAnswer };
                break;
            case ActionTypes.PollInterestsSelectionChanged:
                interestsParameter = argument is string { Length: > 0 } interests ? interests : NoAnswer;
                break;
            default: return;
        }
        // As in older builds, the latest answer alone decides whether a report is sent, even if an earlier answer was changed.
        atLeastOneParameterChanged = !Equals(argument, second);
    }

    private void Leave(string? actionParameter)
    {
        // A grown-up who only looks into the questionnaire in the parent zone is not reported.
        if (openParameter == FromGameStart || atLeastOneParameterChanged) Track(actionParameter);
        openParameter = NoAnswer;
        ageParameter = NoAnswer;
        genderParameter = NoAnswer;
        interestsParameter = NoAnswer;
        atLeastOneParameterChanged = false;
    }

    private void Track(string? actionParameter)
    {
        var parameters = Controller.AddCommonParamsToEventParams(new()
        {
            ["open"] = openParameter,
            ["gender"] = genderParameter,
            ["age"] = ageParameter,
            ["interests"] = interestsParameter,
        });
        if (actionParameter != null) parameters["action"] = actionParameter;
        Controller.TrackEvent(eventName, parameters);
    }
}
