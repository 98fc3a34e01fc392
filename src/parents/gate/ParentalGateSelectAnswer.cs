using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Gives the number written on its first child as the answer, or closes the gate.</summary>
public sealed class ParentalGateSelectAnswer : BaseSelectedButtonWidget
{
    public SceneObject? parentalGateController;
    public bool isCloseButton;

    /// <summary>Reads the number only now, because the controller may write the numbers after this button has started.</summary>
    public override void DoAction()
    {
        var controller = parentalGateController?.GetComponent<ParentalGateControllerUni>();
        var number = Transform.Children.FirstOrDefault()?.GetComponent<IText>()?.Text ?? "";
        controller?.SelectAnswer(isCloseButton ? ParentalGateControllerUni.Close : number);
    }
}
