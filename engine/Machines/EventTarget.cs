namespace Kelvo.Engine;

/// <summary>Where an event goes: the action's own machine unless something else is named.</summary>
public sealed class EventTarget
{
    /// <summary>As a machine's name: all machines of the object.</summary>
    public const string AllMachines = "all";

    /// <summary>Every machine in the loaded scenes, the sender included.</summary>
    public static EventTarget All => new() { Everywhere = true };

    public static EventTarget On(SceneObject? target, string? machine = null) => new() { Object = target, Machine = machine };

    public OwnerVar Object { get; set; } = new();

    /// <summary>A machine of this name on the object; null means its first.</summary>
    public string? Machine { get; set; }
    public bool Everywhere { get; set; }

    internal bool IsOwnMachine => !Everywhere && Object.IsOwner && Machine == null;
}
