namespace Kelvo.Engine;

/// <summary>Tracks whose items begin and end at fixed times. A <see cref="TimelineDirector"/> plays them.</summary>
public sealed class Timeline : EngineObject
{
    private float length;

    /// <summary>The length in seconds. Without a length of its own, the timeline ends with its last item.</summary>
    [Authored]
    public float Length
    {
        get => length > 0 ? length : Tracks.SelectMany(t => t.AllItems).Select(i => i.At + i.Length).DefaultIfEmpty(0).Max();
        set => length = value;
    }

    public List<TimelineTrack> Tracks = [];
}

/// <summary>Items of one kind that change one bound object. A game's own tracks derive from <see cref="TimelineTrack{TItem}"/>.</summary>
public abstract class TimelineTrack
{
    /// <summary>
    /// The path from the director's object to the bound object. "self" is the director's object, and "/…" starts at the scene's root.
    /// </summary>
    public string Target = "self";

    internal abstract IEnumerable<TimelineItem> AllItems { get; }

    /// <summary>Makes a behaviour that runs in each frame and sees all items of the track. Most tracks need none.</summary>
    public virtual TimelineMixer? CreateMixer() => null;
}

public abstract class TimelineTrack<TItem> : TimelineTrack where TItem : TimelineItem
{
    public List<TItem> Items = [];
    internal override IEnumerable<TimelineItem> AllItems => Items;
}

/// <summary>What an author places on a track. Each time the timeline plays, Create makes a behaviour that does the work.</summary>
public abstract class TimelineItem
{
    public float At;
    public virtual float Length { get; set; }
    public abstract TimelineBehaviour Create(TimelineDirector director);
}

/// <summary>Does the work of one item. The behaviour lives from the start of the timeline until its stop.</summary>
public abstract class TimelineBehaviour
{
    public TimelineDirector Director { get; internal set; } = null!;
    public TimelineItem? Item { get; internal set; }

    /// <summary>The item becomes active.</summary>
    public virtual void Play() { }

    /// <summary>The time has gone back within the active item, for example because the item fills a timeline that loops.</summary>
    public virtual void BeginAgain() { }

    /// <summary>Runs in each frame while the item is active, with the track's object and the seconds since the item's begin.</summary>
    public virtual void Frame(EngineObject? bound, float time) { }

    /// <summary>The item has ended, or the timeline stops during the item.</summary>
    public virtual void Pause() { }

    /// <summary>The timeline has stopped. No behaviour is destroyed before all have got this call.</summary>
    public virtual void GraphStop() { }
    public virtual void Destroy() { }
}

/// <summary>A behaviour that is active as long as the timeline plays. Frame gets the seconds since the start of the timeline.</summary>
public abstract class TimelineMixer : TimelineBehaviour
{
    public IReadOnlyList<TimelineBehaviour> Inputs { get; internal set; } = [];
}

/// <summary>Names a scene object that an item needs. In files the id is the path of the object.</summary>
public abstract class ExposedReference
{
    public string Id = "";
}

public sealed class ExposedReference<T> : ExposedReference where T : EngineObject
{
    public T? Default;

    /// <summary>
    /// Gives the object that code has set with <see cref="TimelineDirector.SetReference"/>, or else the object at the path, or else the
    /// default.
    /// </summary>
    public T? Resolve(TimelineDirector director)
    {
        if (director.Resolve(Id, typeof(T)) is T found) return found;
        return Default is { Alive: true } ? Default : null;
    }
}
