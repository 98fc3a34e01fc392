using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The gate that asks for a small sum, such as "7+2=?", and offers three answers. The answers appear after a second without a tap, so that
/// a child who keeps tapping hits none of them. A wrong answer closes the gate. A gate that is opened soon afterwards shows its answers
/// only when a pause is over.
/// </summary>
public sealed class ParentalGateControllerUni : BaseParentalGateController
{
    public const string Close = "Close";

    private const int Answers = 3, UsualMaxValue = 10;
    private const float QuietSeconds = 1;

    /// <summary>Shows the question; null means the descendant "questionBanner".</summary>
    public SceneObject? question;

    /// <summary>Holds the three answer buttons; null means the descendant "buttons".</summary>
    public SceneObject? answers;

    /// <summary>Shown instead of the answers during a pause; null means the descendant "pause".</summary>
    public SceneObject? pause;

    /// <summary>The largest number shown.</summary>
    public int maxValue = UsualMaxValue;

    private readonly Random random = new();
    private int trueAnswer;
    private bool holdsGestures;

    /// <summary>Takes one of the answers, or "Close".</summary>
    public void SelectAnswer(string answer) => Finish(() =>
    {
        VnAudioHelper.Click();
        if (answer == $"{trueAnswer}") OnParentalGateSuccess(this);
        else if (answer == Close) OnParentalGateClose(this);
        else
        {
            WrongAnswers.Add();
            OnParentalGateReject(this);
        }
    });

    protected override void OnStart()
    {
        maxValue = RemoteConfig.GetInteger(new VnkAnalyticsKey("pg", "MaxValue", setStore: true), maxValue);
        // The three answers are different numbers, so there must be at least three numbers.
        if (maxValue < Answers) maxValue = UsualMaxValue;
        question ??= SceneObject.FindChild("questionBanner");
        answers ??= SceneObject.FindChild("buttons");
        pause ??= SceneObject.FindChild("pause");
        GenerateNums();
        Write(question, GenerateQuestion());
        // Until the gate closes, the gestures of the game behind it are off.
        Gestures.Hold();
        holdsGestures = true;
        if (answers) StartRoutine(ShowWhenQuiet(answers));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (holdsGestures) Gestures.Release();
    }

    private IEnumerator ShowWhenQuiet(SceneObject buttons)
    {
        buttons.SetActive(false);
        if (pause) pause.SetActive(WrongAnswers.SecondsLeft > 0);
        var lastTap = Time.Unscaled;
        while (Time.Unscaled - lastTap < QuietSeconds || WrongAnswers.SecondsLeft > 0)
        {
            yield return null;
            // A held mouse button counts as a touch.
            if (Input.TouchCount > 0 || Input.ButtonHeld("Submit")) lastTap = Time.Unscaled;
        }
        if (pause) pause.SetActive(false);
        buttons.SetActive(true);
    }

    private void GenerateNums()
    {
        List<int> numbers = [];
        while (numbers.Count < Answers)
        {
            var number = random.Next(maxValue) + 1;
            if (!numbers.Contains(number)) numbers.Add(number);
        }
        if (answers) WriteAnswers(answers.Transform, numbers);
        trueAnswer = numbers[random.Next(Answers)];
    }

    private static void WriteAnswers(Transform buttons, List<int> numbers)
    {
        var count = Math.Min(numbers.Count, buttons.ChildCount);
        for (var i = 0; i < count; i++)
        {
            var button = buttons.GetChild(i);
            if (button.ChildCount > 0) Write(button.GetChild(0).SceneObject, $"{numbers[i]}");
        }
    }

    /// <summary>Asks for a sum when the answer is large, and for a difference when the answer is small.</summary>
    private string GenerateQuestion()
    {
        if (trueAnswer > maxValue / 2)
        {
            var a = random.Next(1, trueAnswer);
            return $"{a}+{trueAnswer - a}=?";
        }
        var less = random.Next(maxValue - trueAnswer) + 1;
        return $"{trueAnswer + less}-{less}=?";
    }

    private static void Write(SceneObject? place, string text)
    {
        if (place && place.GetComponent<IText>() is { } caption) caption.Text = text;
    }
}
