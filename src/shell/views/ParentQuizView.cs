using Kelvo.Engine;
using Kelvo.Platform.ParentalQuiz;
using Kelvo.ToolKit.Shell;

namespace Kelvo.Platform.Ui;

/// <summary>The view with the questions to parents. Answers from an earlier opening are cleared.</summary>
public sealed class ParentQuizView : View, IQuizView
{
    [Inject] private IViewState? viewState;
    [Inject] private ParentQuizAnswersData? answers;

    public void Close()
    {
        var isCurrent = ReferenceEquals(viewState?.CurrentView, this);
        if (isCurrent) viewState!.CloseCurrentView();
    }

    protected override void OnWake() => answers?.Reset();
}
