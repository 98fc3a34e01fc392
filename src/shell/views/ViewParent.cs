using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public interface IViewParentObject
{
    void SetAsChild(IView view);
    void SetAsChild(Transform view);
}

/// <summary>Holds the scene's views in front of its camera, with their depth order among themselves.</summary>
public sealed class ViewParent : Script, IViewParentObject
{
    /// <summary>The distance from the camera to the nearest part of a view.</summary>
    public const float ZOffset = 10;

    private static ViewParent? instance;

    static ViewParent() => Statics.OnReset(() => instance = null);

    /// <summary>Made on first use in each scene.</summary>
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
        var depth = view.Position.z;
        view.SetParent(Transform);
        view.LocalPosition = new(0, 0, depth);
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var eye = camera.Transform.Position;
        // The views move along, so their distance is measured from the camera's own place.
        Transform.Position = eye;
        var nearest = NearestPart(Transform);
        if (!float.IsFinite(nearest)) return;
        var distance = nearest - eye.z;
        Transform.Position = eye with { z = eye.z + ZOffset - distance };
    }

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
