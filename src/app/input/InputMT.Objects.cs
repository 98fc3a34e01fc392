using System.Collections.Concurrent;
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Which object lies under a pixel, and how it is told.</summary>
public sealed partial class InputMT
{
    private static readonly ConcurrentDictionary<string, string> EventNames = new();

    /// <summary>The topmost object under a screen position. Cameras hidden behind one that clears the whole screen are skipped.</summary>
    public static SceneObject? Raycast(Vector3 position)
    {
        var cameras = Camera.All;
        for (var i = cameras.Length - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.TargetTexture || !camera.PixelRect.Contains(position)) continue;
            if (Hit(camera.ScreenRay(position), camera.CullingMask) is { } found) return found;
            if (camera.Clear is ClearMode.Sky or ClearMode.Color) return null;
        }
        return null;
    }

    /// <summary>Calls the object's components by the message's name. Its state machines get "OnMouseDownMT" as "MouseMT/Down".</summary>
    public static void TrySendMessage(SceneObject? target, string message)
    {
        if (!target) return;
        target.SendMessage(message);
        var machineEvent = EventNames.GetOrAdd(message, static m => "MouseMT/" + m["OnMouse".Length..^"MT".Length]);
        StateMachine.Send(target, machineEvent, EventTarget.AllMachines);
    }

    private static SceneObject? Hit(Ray ray, int layers)
    {
        if (raycastPreference == RaycastPreference.Closest)
            return Physics.Raycast(ray, out var nearest, layers: layers) ? nearest.SceneObject : null;
        var found3D = Physics.Raycast3D(ray, out var hit3D, layers: layers);
        var found2D = Physics.Raycast2D(ray, out var hit2D, layers: layers);
        if (found3D && found2D) return (raycastPreference == RaycastPreference.Collider2D ? hit2D : hit3D).SceneObject;
        if (found3D) return hit3D.SceneObject;
        return found2D ? hit2D.SceneObject : null;
    }
}
