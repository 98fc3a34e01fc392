using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps how far the child has come in the elevator, the spaceport and the space trip: <c>zeroPoint</c> is a launch, <c>first</c> the start
/// of a stage and <c>fourth</c> a right answer.
/// </summary>
[AlsoNamed("RecordProgress")]
public sealed class XJ_JD3_FunnelAnalytics : InstantAction
{
    public enum FunnelEvent { zeroPoint, first, second, third, fourth, fifth, sixth, seventh, eighth, ninth, tenth }

    public const string GameStageCounter = "GameStageCounter", LaunchCount = "LaunchCount";
    public const string RightAnswerPutOn = "RightAnswerPutOn", Fly_eventSended = "Fly_eventSended";

    public string sceneName = "", sceneNameAnalyticsCode = "";
    public FunnelEvent funnelEvent;
    public int gameStageCounter;

    /// <summary>Has no effect.</summary>
    public bool firstLaunch;

    /// <summary>"True" after a right answer, otherwise "False".</summary>
    private string Answer
    {
        get => PlayerPrefs.GetString(Own(RightAnswerPutOn));
        set => PlayerPrefs.SetString(Own(RightAnswerPutOn), value);
    }

    public static string Key(string scene, string counter) => $"Omnix/Analytics/{scene}/{counter}";

    /// <summary>Does nothing in this build. A build with a service for reports sends them here.</summary>
    public void SendAnalytics(string counter, string eventname) { }

    protected override void Work()
    {
        sceneName = Scenes.Active?.Name ?? "";
        if (sceneName == "JOLLY_ELEVATOR") LiftFunnelManagement();
        else if (sceneName == "SPACEPORT") SpaceportFunnelManagement();
        else if (sceneName == "SPACE_TRIP") SpacetripFunnelManagement();
    }

    private void LiftFunnelManagement() => Step("LiftGame", isLift: true);
    private void SpaceportFunnelManagement() => Step("KosmoPort", isLift: false);

    private void SpacetripFunnelManagement()
    {
        // JW_SPA_MoveControl reports the first flight of a launch, and then sets this to "True".
        if (funnelEvent == FunnelEvent.zeroPoint) PlayerPrefs.SetString(Own(Fly_eventSended), "False");
        Step("Space", isLift: false);
    }

    /// <summary>The number of reports to send for the step.</summary>
    private int Reports(bool isLift) => funnelEvent switch
    {
        FunnelEvent.first or FunnelEvent.fourth or FunnelEvent.ninth => 1,
        // Kept for builds with a service for reports: before a right answer, the second step is reported twice.
        FunnelEvent.second => Answer == "False" ? 2 : 1,
        FunnelEvent.third when !isLift || IsRightWeightHeld() => 1,
        FunnelEvent.fifth when gameStageCounter is 1 or 2 or 3 => 1,
        _ => 0,
    };

    private static bool IsRightWeightHeld() =>
        Globals.Get<int>("XJ/LIFT/TrueWeightForCurrentStage") == Globals.Get<int>("XJ/LIFT/UnderfingerWeightCount");

    private void Step(string code, bool isLift)
    {
        sceneNameAnalyticsCode = code;
        gameStageCounter = PlayerPrefs.GetInt(Own(GameStageCounter));
        switch (funnelEvent)
        {
            case FunnelEvent.zeroPoint:
                PlayerPrefs.SetInt(Own(LaunchCount), PlayerPrefs.GetInt(Own(LaunchCount)) + 1);
                PlayerPrefs.SetInt(Own(GameStageCounter), 0);
                Answer = "False";
                break;
            case FunnelEvent.first:
                gameStageCounter++;
                PlayerPrefs.SetInt(Own(GameStageCounter), gameStageCounter);
                Answer = "False";
                break;
            // As in older builds, the third step takes the right answer back, but not in the elevator.
            case FunnelEvent.third when !isLift:
                Answer = "False";
                break;
            case FunnelEvent.fourth:
                Answer = "True";
                break;
        }
        var reports = Reports(isLift);
        for (var i = 0; i < reports; i++) SendAnalytics($"{gameStageCounter}_game", funnelEvent.ToString());
    }

    private string Own(string counter) => Key(sceneName, counter);
}
