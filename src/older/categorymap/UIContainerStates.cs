using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

public interface IUIContainerState
{
    void ChangeState(UIContainerStateManager manager);
}

public sealed class UIContainerStateManager(IUIContainerState state, Transform container)
{
    public Transform Transform => container;
    public IUIContainerState State { get; set; } = state;

    public void ChangeState() => State.ChangeState(this);
}

/// <summary>
/// Waits for a new view and puts it into its place. A change that leaves the container empty clears the app's flags and locks.
/// </summary>
public sealed class CleanUIContainerState : IUIContainerState
{
    public void ChangeState(UIContainerStateManager manager)
    {
        if (manager.Transform.ChildCount == 0) AppState.instance.ResetState();
        // Each constructor puts its view into its place. Of several new states, the last one stays.
        foreach (var view in manager.Transform.Children.Where(child => child.Name.Contains("UIView")))
            manager.State = new RateUsUIContainerState(view);
    }
}

/// <summary>
/// Puts a view in front of the camera. The next change of the container's children counts as the removal of this view, whatever has
/// changed. Unlike <see cref="CleanUIContainerState"/>, this state never clears the app's flags and locks.
/// </summary>
public sealed class RateUsUIContainerState : IUIContainerState
{
    public RateUsUIContainerState(Transform view)
    {
        if (Camera.Main is { } camera) view.Position = camera.Transform.Position + new Vector3(0, 0, 2);
        // The view is made almost flat, so that all its parts stay close to this place.
        view.LocalScale = new(1, 1, 0.01f);
        view.SceneObject.AdjustToCameraDimensions();
    }

    public void ChangeState(UIContainerStateManager manager) => manager.State = new CleanUIContainerState();
}

/// <summary>Tells the container's current state about each change of the container's children.</summary>
public sealed class QJ_UIContainerState : Script
{
    [NotCopied] public UIContainerStateManager uiContainer { get; private set; } = null!;

    protected override void OnEnable() => uiContainer = new(new CleanUIContainerState(), Transform);

    protected override void OnChildrenChanged()
    {
        if (IsActiveAndEnabled) StartRoutine(ChangeState());
    }

    private IEnumerator ChangeState()
    {
        // The view may still be changing, so the state looks at the children only at the next physics step.
        yield return Wait.ForPhysics;
        uiContainer.ChangeState();
    }
}

/// <summary>Shows its buttons in all scenes except the listed scenes. Before the first change of scenes, the buttons stay hidden.</summary>
public sealed class UIComponentsController : Script
{
    public List<string> exceptScenes = [];
    public List<SceneObject?> UIButtons = [];

    protected override void OnStart()
    {
        // The buttons are shown for one frame so that their scripts start.
        Show(true);
        NextFrame(() =>
        {
            Show(false);
            Scenes.Loaded += OnLoaded;
            Scenes.Unloaded += OnUnloaded;
        });
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnLoaded;
        Scenes.Unloaded -= OnUnloaded;
    }

    private bool IsListed(Scene? scene) => exceptScenes.Contains(scene?.Name ?? "");

    private void OnLoaded(Scene scene, LoadMode mode) => NextFrame(() => Show(!IsListed(scene)));

    // The end of a listed scene always brings the buttons back, even if another listed scene is active.
    private void OnUnloaded(Scene scene) => NextFrame(() => Show(IsListed(scene) || !IsListed(Scenes.Active)));

    /// <summary>
    /// Does the work in the next frame, even if this object is hidden and can run no routine of its own. So its buttons fit the scene when
    /// it is shown again.
    /// </summary>
    private void NextFrame(Action work) =>
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(frames: 1, () =>
        {
            if (this) work();
        }));

    private void Show(bool shown)
    {
        foreach (var button in UIButtons)
            if (button) button.SetActive(shown);
    }
}
