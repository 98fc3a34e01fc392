using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Turns to another page of a view.</summary>
public sealed class SwitchTabButton : UIButton
{
    public List<TransformationData> TransformationDatas = [];
    public List<SceneObject> ObjectsToActivate = [], ObjectsToDeactivate = [];

    /// <summary>Tells that the page was turned; the base's event of this name comes earlier, at the release.</summary>
    public new Notice OnClicked { get; set; } = new();

    protected override void OnClick()
    {
        foreach (var data in TransformationDatas) data.Apply();
        foreach (var shown in ObjectsToActivate) shown.SetActive(true);
        foreach (var hidden in ObjectsToDeactivate) hidden.SetActive(false);
        OnClicked.Raise();
    }
}
