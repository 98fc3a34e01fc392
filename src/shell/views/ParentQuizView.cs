using Kelvo.Engine;
using Kelvo.Platform.ParentalQuiz;
using Kelvo.ToolKit.Shell;

namespace Kelvo.Platform.Ui;

/// <summary>The questions to parents, as a view of the stack. Each opening begins without answers.</summary>
public sealed class ParentQuizView : View, IQuizView
{
    [Inject] private IViewState? viewState;
    [Inject] private ParentQuizAnswersData? answers;

    public void Close()
    {
        if (viewState?.CurrentView == (IView)this) viewState.CloseCurrentView();
    }

    protected override void OnWake() => answers?.Reset();
}
