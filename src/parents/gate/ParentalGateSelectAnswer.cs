using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Gives the number written on its first child as the answer, or closes the gate.</summary>
public sealed class ParentalGateSelectAnswer : BaseSelectedButtonWidget
{
    public SceneObject? parentalGateController;
    public bool isCloseButton;

    private ParentalGateControllerUni? controller;
    private string answer = "";

    public override void DoAction()
    {
        if (controller) controller.SelectAnswer(answer);
    }

    /// <summary>The controller is further up in the tree, so the controller has already started and written the numbers.</summary>
    protected override void OnStart()
    {
        if (parentalGateController) controller = parentalGateController.GetComponent<ParentalGateControllerUni>();
        if (isCloseButton) answer = ParentalGateControllerUni.Close;
        else if (Transform.ChildCount > 0 && Transform.GetChild(0).GetComponent<IText>() is { } caption) answer = caption.Text;
    }
}
