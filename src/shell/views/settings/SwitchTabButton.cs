using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Turns to another page of a view.</summary>
public sealed class SwitchTabButton : UIButton
{
    public List<TransformationData> TransformationDatas = [];
    public List<SceneObject> ObjectsToActivate = [], ObjectsToDeactivate = [];

    /// <summary>Raised when the page has changed. The event OnClicked of UIButton is raised earlier, when the button is released.</summary>
    public new Notice OnClicked { get; set; } = new();

    protected override void OnClick()
    {
        foreach (var data in TransformationDatas) data.Apply();
        foreach (var shown in ObjectsToActivate) shown.SetActive(true);
        foreach (var hidden in ObjectsToDeactivate) hidden.SetActive(false);
        OnClicked.Raise();
    }
}
