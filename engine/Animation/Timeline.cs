namespace Kelvo.Engine;

/// <summary>Tracks with items on one time line; a <see cref="TimelineDirector"/> plays them.</summary>
public sealed class Timeline : EngineObject
{
    private float length;

    /// <summary>The length in seconds; when it is not set, the end of the last item.</summary>
    [Authored]
    public float Length
    {
        get => length > 0 ? length : Tracks.SelectMany(t => t.AllItems).Select(i => i.At + i.Length).DefaultIfEmpty(0).Max();
        set => length = value;
    }

    public List<TimelineTrack> Tracks = [];
}

/// <summary>Items of one sort that work on one bound object. A game's own sorts derive from <see cref="TimelineTrack{TItem}"/>.</summary>
public abstract class TimelineTrack
{
    /// <summary>The bound object: a path from the director's object, or "/…" from the scene's root; unset, the director's own.</summary>
    public string Target = "self";

    internal abstract IEnumerable<TimelineItem> AllItems { get; }

    /// <summary>A track may have a behaviour that sees all its items at once, in each frame while the timeline plays.</summary>
    public virtual TimelineMixer? CreateMixer() => null;
}

public abstract class TimelineTrack<TItem> : TimelineTrack where TItem : TimelineItem
{
    public List<TItem> Items = [];
    internal override IEnumerable<TimelineItem> AllItems => Items;
}

/// <summary>Holds what an author sets on the time line; each playing makes a behaviour from it.</summary>
public abstract class TimelineItem
{
    public float At;
    [Authored] public virtual float Length { get; set; }
    public abstract TimelineBehaviour Create(TimelineDirector director);
}

/// <summary>An item at work, from the start of the playing to its stop.</summary>
public abstract class TimelineBehaviour
{
    public TimelineDirector Director { get; internal set; } = null!;
    public TimelineItem? Item { get; internal set; }

    /// <summary>The item becomes active.</summary>
    public virtual void Play() { }

    /// <summary>Runs in each frame while the item is active, with the track's object and the seconds since the item's begin.</summary>
    public virtual void Frame(EngineObject? bound, float time) { }

    /// <summary>It is active no more, also because the timeline stops.</summary>
    public virtual void Pause() { }

    /// <summary>The timeline has stopped. Every behaviour gets this call before the first gets <see cref="Destroy"/>.</summary>
    public virtual void GraphStop() { }
    public virtual void Destroy() { }
}

/// <summary>A behaviour that is active from begin to end of the playing; its time is the timeline's.</summary>
public abstract class TimelineMixer : TimelineBehaviour
{
    public IReadOnlyList<TimelineBehaviour> Inputs { get; internal set; } = [];
}

/// <summary>A scene object that an item names; files write its path, which is also its id.</summary>
public abstract class ExposedReference
{
    public string Id = "";
}

public sealed class ExposedReference<T> : ExposedReference where T : EngineObject
{
    public T? Default;

    /// <summary>
    /// The object that code put under the id with <see cref="TimelineDirector.SetReference"/>, else the one at that path, else the default.
    /// </summary>
    public T? Resolve(TimelineDirector director) => director.Resolve(Id, typeof(T)) as T ?? (Default ? Default : null);
}
