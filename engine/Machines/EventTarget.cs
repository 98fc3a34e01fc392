namespace Kelvo.Engine;

/// <summary>Tells where an event goes: to the action's own machine unless something else is named.</summary>
public sealed class EventTarget
{
    /// <summary>Stands in place of a machine's name and means all machines of the object.</summary>
    public const string AllMachines = "all";

    /// <summary>The event goes to every machine in the loaded scenes, the sender included.</summary>
    public static EventTarget All => new() { Everywhere = true };

    public static EventTarget On(SceneObject? target, string? machine = null) => new() { Object = target, Machine = machine };

    public OwnerVar Object { get; set; } = new();

    /// <summary>
    /// The name of a machine on the object. When the object is the owner, null means the action's own machine. On any other object, null
    /// means the first machine.
    /// </summary>
    public string? Machine { get; set; }
    public bool Everywhere { get; set; }

    internal bool IsOwnMachine => !Everywhere && Object.IsOwner && Machine == null;
}
