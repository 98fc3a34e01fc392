using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sends the event "MOUSE DOWN" to a character's head, the object "GOLOVA", when the character is pressed.</summary>
public sealed class GetMouseDown : Script
{
    private void OnMouseDownMT() => StateMachine.Send(SceneObject.FindChild("GOLOVA"), "MOUSE DOWN");
}

/// <summary>A flying firecracker that goes off when it is pressed or when a held finger sweeps over it.</summary>
public sealed class WJ_FirecrackerExploser : Script
{
    /// <summary>A path below "Sounds/".</summary>
    public string soundName = "";
    public float volume = 1;

    /// <summary>The explosion writes this speed into the variable "yspd" of the firecracker's machine.</summary>
    public float slowSpeed = 400;

    private int explodedFrame = -1;

    private void OnMouseEnterMT()
    {
        if (InputMT.GetMouseButton(0)) OnMouseDownMT();
    }

    private void OnMouseDownMT()
    {
        // A finger that lands on the firecracker causes an enter message and a press message in the same frame. Only the first message
        // counts.
        if (explodedFrame == Time.FrameCount) return;
        explodedFrame = Time.FrameCount;
        if (GetComponent<Animator>() is { } animator) animator.Enabled = true;
        GetComponent<StateMachine>()?.Set("yspd", slowSpeed);
        if (GetComponent<TouchArea>() is { } area)
        {
            // Destroy only removes the area at the end of the frame. Until then, no other finger may find it.
            area.Enabled = false;
            Destroy(area);
        }
        Audio.PlaySound(soundName, volume);
    }
}
