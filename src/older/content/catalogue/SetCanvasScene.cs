using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>For a canvas that stays when the scene changes: gives it the camera of each new scene.</summary>
public sealed class SetCanvasScene : Script
{
    public Canvas? thisCanvas;

    protected override void OnStart()
    {
        thisCanvas = GetComponent<Canvas>();
        Scenes.ActiveChanged += Follow;
    }

    protected override void OnDestroy() => Scenes.ActiveChanged -= Follow;

    private void Follow(Scene? previous, Scene next)
    {
        // An inactive object cannot run a routine.
        if (SceneObject.ActiveInHierarchy) StartRoutine(TakeMainCamera());
    }

    private IEnumerator TakeMainCamera()
    {
        // In its first frame the new scene may still choose its camera.
        yield return null;
        if (thisCanvas) thisCanvas.Camera = Camera.Main;
    }
}
