using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sends an event through the event bus.</summary>
public sealed class JW_MessengerSendEvent : InstantAction
{
    public Var<string> eventName = "";

    protected override void Work() => Messenger.Broadcast(eventName.Value);
}

/// <summary>Sends an event through the event bus with an object as its argument.</summary>
public sealed class JW_SendMessengerEventWithArgs : InstantAction
{
    public OwnerVar owner = new();
    public Var<string> eventName = "";

    protected override void Work() => Messenger.Broadcast(eventName.Value, owner.Value);
}

/// <summary>Sends an event through the event bus, with a view mode as its argument or without an argument.</summary>
public sealed class MessengerSendMessage : InstantAction
{
    public Var<string> targetEvent = "";
    public VornAppUIViewMode UIViewMode;
    public Var<bool> noArgs = false;

    protected override void Work()
    {
        if (noArgs.Value) Messenger.Broadcast(targetEvent.Value);
        else Messenger.Broadcast(targetEvent.Value, UIViewMode);
    }
}
