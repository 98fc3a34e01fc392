using System.Collections.Concurrent;
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Finds the object under a pixel, and sends pointer messages to objects.</summary>
public sealed partial class InputMT
{
    // Each event name is made only once, because messages are sent in every frame. Only one thread uses the dictionary, but only a
    // ConcurrentDictionary has GetOrAdd.
    private static readonly ConcurrentDictionary<string, string> EventNames = new();

    /// <summary>
    /// Returns the topmost object under a screen position. When a camera clears the screen, the cameras behind it are hidden and are not
    /// searched.
    /// </summary>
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

    /// <summary>Sends a message to the object's components, and the matching event to its state machines.</summary>
    public static void TrySendMessage(SceneObject? target, string message)
    {
        if (!target) return;
        target.SendMessage(message);
        var machineEvent = EventNames.GetOrAdd(message, MachineEventOf);
        StateMachine.Send(target, machineEvent, EventTarget.AllMachines);
    }

    /// <summary>For the message "OnMouseDownMT" the event is "MouseMT/Down".</summary>
    private static string MachineEventOf(string message) => "MouseMT/" + message["OnMouse".Length..^"MT".Length];

    private static SceneObject? Hit(Ray ray, int layers)
    {
        if (raycastPreference == RaycastPreference.Closest)
            return Physics.Raycast(ray, out var nearest, layers: layers) ? nearest.SceneObject : null;
        var found3D = Physics.Raycast3D(ray, out var hit3D, layers: layers) ? hit3D.SceneObject : null;
        var found2D = Physics.Raycast2D(ray, out var hit2D, layers: layers) ? hit2D.SceneObject : null;
        return raycastPreference == RaycastPreference.Collider2D ? found2D ?? found3D : found3D ?? found2D;
    }
}
