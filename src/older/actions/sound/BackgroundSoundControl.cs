using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Turns a game's music on or off, and shows or hides the object in the global "BackgroundSound".</summary>
public sealed class BackgroundSoundControl : MachineAction
{
    public enum Status { ON, OFF }

    public Status OnOff;

    public override void Enter()
    {
        Messenger.Broadcast(OnOff == Status.ON ? MusicEvents.On : MusicEvents.Off);
        (Globals.Find("BackgroundSound")?.Boxed as SceneObject)?.SetActive(OnOff == Status.ON);
        Finish();
    }
}
