using System.Diagnostics.CodeAnalysis;

namespace Kelvo.Engine;

/// <summary>
/// <see cref="Search"/> skips hidden objects. Assets with KeptLoaded stay in memory when others are unloaded. The engine ignores the other
/// flags.
/// </summary>
[Flags]
public enum ObjectFlags
{
    None = 0, Generated = 1, Hidden = 2, NeverSaved = 4, KeptLoaded = 8, HideAndDontSave = Generated | Hidden | NeverSaved | KeptLoaded
}

/// <summary>
/// Anything that the engine can destroy. A destroyed object is not null, so ask <c>if (thing)</c> whether it still exists.
/// </summary>
public abstract partial class EngineObject
{
    private static int lastLoaded, lastMade;

    /// <summary>This is true while the thread creates objects from files.</summary>
    [ThreadStatic] internal static bool Loading;

    protected EngineObject()
    {
        Id = Loading ? Interlocked.Increment(ref lastLoaded) : Interlocked.Decrement(ref lastMade);
        // LiveObjects finds scene objects and components in their scenes, so only assets are added to its list.
        if (this is not (SceneObject or Component)) LiveObjects.Add(this);
    }

    public virtual string Name { get; set; } = "";

    /// <summary>Objects from files have positive ids, and objects created by code have negative ones.</summary>
    public int Id { get; }

    [NotCopied] public ObjectFlags Flags { get; set; }

    /// <summary>After a call of <see cref="Destroy"/> the object stays alive until the end of the frame.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>A marked object is destroyed at the end of the frame. Until then it gets no updates or events and is not drawn.</summary>
    public bool IsMarked { get; internal set; }

    public static implicit operator bool([NotNullWhen(true)] EngineObject? thing) => thing is { Alive: true };

    /// <summary>Destroys the thing at the end of the frame, or <paramref name="delay"/> game seconds later.</summary>
    public static void Destroy(EngineObject? thing, float delay = 0) => Destruction.Mark(thing, delay);

    /// <summary>Destroys the thing before the call returns.</summary>
    public static void DestroyNow(EngineObject? thing) => Destruction.Now(thing);

    /// <summary>
    /// Destroys a mesh, a material or a texture at the end of the frame, or later, once no object shows it any more and no graph has it in
    /// a variable.
    /// </summary>
    public static void DestroyIfUnused(EngineObject? asset)
    {
        if (asset) UnusedAssets.Release(asset);
    }

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Frees what the garbage collector does not free. The engine calls it once, when the object is destroyed.</summary>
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

/// <summary>An object has at most one component of the marked type. Adding a second one returns the first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;

/// <summary>The marked component needs a component of the given type, which is added to the object first if it is missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type type) : Attribute
{
    public Type Type => type;
}
