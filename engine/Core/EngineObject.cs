using System.Diagnostics.CodeAnalysis;

namespace Kelvo.Engine;

[Flags]
public enum ObjectFlags
{
    None = 0, Generated = 1, Hidden = 2, NeverSaved = 4, KeptLoaded = 8, HideAndDontSave = Generated | Hidden | NeverSaved | KeptLoaded
}

/// <summary>Anything that the engine can destroy: test it with <c>if (thing)</c>, never with a bare null check.</summary>
public abstract partial class EngineObject
{
    private static int lastLoaded, lastMade;

    /// <summary>This is true while the thread makes things that come from files.</summary>
    [ThreadStatic] internal static bool Loading;

    protected EngineObject()
    {
        Id = Loading ? Interlocked.Increment(ref lastLoaded) : Interlocked.Decrement(ref lastMade);
        if (this is not (SceneObject or Component)) LiveObjects.Add(this);
    }

    public virtual string Name { get; set; } = "";

    /// <summary>The id is negative for what was made at run time.</summary>
    public int Id { get; }

    [NotCopied] public ObjectFlags Flags { get; set; }

    /// <summary>This is true until destruction has taken effect, at the end of the frame in which it was asked for.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>The object is going to be destroyed. It is still alive, but gets no updates or events and is not drawn.</summary>
    public bool IsMarked { get; internal set; }

    public static implicit operator bool([NotNullWhen(true)] EngineObject? thing) => thing is { Alive: true };

    /// <summary>Takes effect at the end of this frame, or of the one in which <paramref name="delay"/> game seconds are over.</summary>
    public static void Destroy(EngineObject? thing, float delay = 0) => Destruction.Mark(thing, delay);

    /// <summary>Serves the few callers that cannot wait for the frame's end.</summary>
    public static void DestroyNow(EngineObject? thing) => Destruction.Now(thing);

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>It is called once, and frees what the garbage collector does not.</summary>
    protected virtual void Release() { }

    internal void DestroySelf()
    {
        if (!Alive) return;
        Alive = false;
        IsMarked = true;
        Release();
    }
}

/// <summary>Marks a member that is loaded from files and copied, although it is private or has code of its own.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a member that is neither loaded from files nor copied.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotCopiedAttribute : Attribute;

/// <summary>Adding a second component of this type to an object gives the one that is there.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;

/// <summary>Adding the component adds these first when they are missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type type) : Attribute
{
    public Type Type => type;
}
