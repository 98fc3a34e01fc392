using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>Methods for scene objects that many games need. For a missing object they do nothing.</summary>
public static partial class WJExtensions
{
    private const float CameraSizeAtUnitScale = 670;

    /// <summary>Searches all descendants of a child before the next child. An empty name matches nothing.</summary>
    public static SceneObject? GetChildByName(this SceneObject? target, string? name, bool recursive = true)
    {
        if (!target || string.IsNullOrEmpty(name)) return null;
        var parent = target.Transform;
        var found = recursive ? parent.FindDescendant(name) : parent.Children.FirstOrDefault(child => child.SceneObject.Name == name);
        return found?.SceneObject;
    }

    public static SceneObject? GetChildByName(this Transform? target, string? name, bool recursive = true) =>
        target ? target.SceneObject.GetChildByName(name, recursive) : null;

    public static void SetGlobalScale(this SceneObject? target, float x, float y, float z) => target.SetGlobalScale(new Vector3(x, y, z));

    /// <summary>On an axis where the parent's scale is 0, the local scale does not change.</summary>
    public static void SetGlobalScale(this SceneObject? target, Vector3 scale)
    {
        if (target) target.Transform.WorldScale = scale;
    }

    /// <summary>
    /// An empty name means any clip. A hidden animation stands still and does not count, because whoever waits for its end would wait until
    /// it is shown again.
    /// </summary>
    public static bool IsAnimationPlay(this SceneObject? target, string? clipName = "")
    {
        if (!target || target.GetComponent<Animation>() is not { IsActiveAndEnabled: true } animation) return false;
        return string.IsNullOrEmpty(clipName) ? animation.IsPlaying : animation.IsPlayingState(clipName);
    }

    public static bool IsAnimationPlaying(this SceneObject? target, string? clipName = "", bool isRecursive = false)
    {
        if (target.IsAnimationPlay(clipName)) return true;
        if (!target || !isRecursive) return false;
        for (var i = 0; i < target.Transform.ChildCount; i++)
            if (target.Transform.GetChild(i).SceneObject.IsAnimationPlaying(clipName, isRecursive)) return true;
        return false;
    }

    /// <summary>Fades the object, but not its children. A material that cannot fade gets a shader that can.</summary>
    public static void SetAlpha(this SceneObject? target, float alpha) => Fading.FadeColor(target, alpha, recursive: false);
    public static void RecursiveSetAlpha(this SceneObject? target, float alpha) => Fading.FadeColor(target, alpha);

    /// <summary>Takes every playing clip back to its first frame and stops it.</summary>
    public static void ResetAnimation(this SceneObject? target)
    {
        if (target) target.GetComponent<Animation>()?.ResetAnimation();
    }

    /// <summary>Resets the object and its direct children, but no deeper ones.</summary>
    public static void RecursiveResetAnimation(this SceneObject? target)
    {
        foreach (var each in WithChildren(target)) each.ResetAnimation();
    }

    /// <summary>Sends the event to the object's first state machine.</summary>
    public static void SendEventToSceneObject(this SceneObject? target, string? eventName) => StateMachine.Send(target, eventName);

    /// <summary>Sends the event to the object and its direct children, but to no deeper ones.</summary>
    public static void RecursiveSendEventToSceneObject(this SceneObject? target, string? eventName)
    {
        foreach (var each in WithChildren(target)) each.SendEventToSceneObject(eventName);
    }

    /// <summary>Returns a routine. The action happens only if the caller starts the routine.</summary>
    public static IEnumerator DoActionWithDelay(float seconds, Action action) => VnRoutineHelper.WaitThenCallback(seconds, action);

    public static void SetLayer(this SceneObject? target, int layer, bool recursive = false)
    {
        if (!target) return;
        target.Layer = layer;
        if (!recursive) return;
        for (var i = 0; i < target.Transform.ChildCount; i++) target.Transform.GetChild(i).SceneObject.SetLayer(layer, recursive);
    }

    /// <summary>Scales the object to the view of the main camera. The parameter <paramref name="camera"/> is ignored.</summary>
    public static void AdjustToCameraDimensions(this SceneObject? target, Camera? camera = null)
    {
        if (!target || SceneCamera.GetMainCamera() is not { } main) return;
        var scale = main.Size / CameraSizeAtUnitScale;
        target.Transform.LocalScale = new(scale, scale, target.Transform.LocalScale.z);
    }

    public static bool Contains<T>(T[] array, T value) => Array.IndexOf(array, value) >= 0;

    internal static SceneObject[] WithChildren(SceneObject? target) =>
        target ? [target, .. target.Transform.Children.Select(child => child.SceneObject)] : [];
}
