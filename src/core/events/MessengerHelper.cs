using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Cleans up the event bus when the game ends.</summary>
public sealed class MessengerHelper : Script
{
    protected override void OnWake() => Scenes.Keep(SceneObject);

    protected override void OnDisable() => Messenger.Cleanup();
}
