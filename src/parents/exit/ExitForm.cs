using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;
using static Kelvo.Legacy.ToolKit.ExitFormSelectAnswer;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Asks whether to leave the game. Like a gate, the form takes one answer, and the back key closes it.</summary>
public sealed class ExitFormControllerUni : BaseParentalGateController
{
    private OpenView? open;

    public void SelectAnswer(ExitFormAnswerType answer) => Finish(() =>
    {
        VnAudioHelper.Click();
        if (answer == ExitFormAnswerType.ExitGame) Game.Quit();
    });

    /// <summary>Marks the form as an open view. The base class would mark it as an open gate.</summary>
    protected override void OnWake() => open = new(VornAppUIViewMode.DummyView);

    /// <summary>While a gate covers the form, the back key is for the gate.</summary>
    protected override void OnUpdate()
    {
        if (open!.TakeBackKey()) CloseParentalGate();
    }

    protected override void OnDestroy() => open?.Dispose();
}

public sealed class ExitFormSelectAnswer : BaseSelectedButtonWidget
{
    public enum ExitFormAnswerType { CloseForm = 0, ExitGame = 1 }

    public SceneObject? ExitFormController;
    public ExitFormAnswerType Answer;

    public override void DoAction()
    {
        if (ExitFormController) ExitFormController.GetComponent<ExitFormControllerUni>()?.SelectAnswer(Answer);
    }
}
