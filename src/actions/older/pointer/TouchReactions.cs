using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Passes a press on a character to its head, "GOLOVA", as the event "MOUSE DOWN".</summary>
public sealed class GetMouseDown : Script
{
    private void OnMouseDownMT() => StateMachine.Send(SceneObject.FindChild("GOLOVA"), "MOUSE DOWN");
}

/// <summary>A flying firecracker that goes off, once, when it is pressed or a held finger sweeps over it.</summary>
public sealed class WJ_FirecrackerExploser : Script
{
    /// <summary>A path below "Sounds/".</summary>
    public string soundName = "";
    public float volume;

    /// <summary>It goes into the variable "yspd" of the firecracker's machine.</summary>
    public float slowSpeed = 400;

    private int explodedFrame = -1;

    private void OnMouseEnterMT()
    {
        if (InputMT.GetMouseButton(0)) OnMouseDownMT();
    }

    private void OnMouseDownMT()
    {
        // A finger that lands on it both enters and presses in one frame, but sets it off only once.
        if (explodedFrame == Time.FrameCount) return;
        explodedFrame = Time.FrameCount;
        if (GetComponent<Animator>() is { } animator) animator.Enabled = true;
        GetComponent<StateMachine>()?.Set("yspd", slowSpeed);
        if (GetComponent<TouchArea>() is { } area)
        {
            area.Enabled = false;
            Destroy(area);
        }
        Audio.PlaySound(soundName, volume);
    }
}
