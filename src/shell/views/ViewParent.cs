using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IViewParentObject
{
    void SetAsChild(IView view);
    void SetAsChild(Transform view);
}

/// <summary>Holds the scene's views in front of the camera.</summary>
public sealed class ViewParent : Script, IViewParentObject
{
    /// <summary>The distance from the camera to the nearest part of a view.</summary>
    public const float ZOffset = 10;

    private static ViewParent? instance;

    static ViewParent() => Statics.OnReset(() => instance = null);

    /// <summary>Each scene has its own view parent, which is created at the first use.</summary>
    public static ViewParent Instance
    {
        get
        {
            if (!instance) instance = new SceneObject(nameof(ViewParent)).AddComponent<ViewParent>();
            return instance;
        }
    }

    public void SetAsChild(IView view) => SetAsChild(view.Owner.Transform);

    public void SetAsChild(Transform view)
    {
        var depthInScene = view.Position.z;
        view.SetParent(Transform);
        // Views with different depths keep their order. OnLateUpdate moves all of them together in front of the camera.
        view.LocalPosition = new(0, 0, depthInScene);
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var eye = camera.Transform.Position;
        // The views are first put at the camera, to measure how far their nearest part is from it. Then this part is moved to ZOffset.
        Transform.Position = eye;
        var nearest = NearestPart(Transform);
        var hasViews = float.IsFinite(nearest);
        if (!hasViews) return;
        var distance = nearest - eye.z;
        Transform.Position = eye with { z = eye.z + ZOffset - distance };
    }

    /// <summary>The smallest z of all visible parts below the parent, or infinity if there are none.</summary>
    private static float NearestPart(Transform parent)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (!child.SceneObject.ActiveSelf) continue;
            nearest = Math.Min(nearest, child.Position.z);
            nearest = Math.Min(nearest, NearestPart(child));
        }
        return nearest;
    }
}
