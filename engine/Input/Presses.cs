/*
 * Presses and releases move a value in and out of the held set, and note each real change in two
 * other sets until NextFrame empties those.
 */
namespace Kelvo.Engine;

/// <summary>Which buttons or keys are held, and which changed in this frame.</summary>
internal class Presses<T> where T : notnull
{
    private readonly HashSet<T> held = [], pressed = [], released = [];

    public bool AnyHeld => held.Count > 0;
    public bool AnyPressed => pressed.Count > 0;
    public bool AnyReleased => released.Count > 0;
    public virtual bool Held(T which) => held.Contains(which);
    public virtual bool Pressed(T which) => pressed.Contains(which);
    public virtual bool Released(T which) => released.Contains(which);

    /// <summary>Whether nothing is still held from an earlier frame.</summary>
    protected bool IsAllNew => held.IsSubsetOf(pressed);

    public virtual void Press(T which)
    {
        // A repeated press of something already held adds nothing, so it does not count as pressed
        // again.
        if (held.Add(which)) pressed.Add(which);
    }

    public void Release(T which)
    {
        if (held.Remove(which)) released.Add(which);
    }

    public void ReleaseAll()
    {
        // The held values are copied before the clearing, or they would vanish without counting as
        // released.
        released.UnionWith(held);
        held.Clear();
    }

    public void NextFrame()
    {
        pressed.Clear();
        released.Clear();
    }

    public void Clear()
    {
        NextFrame();
        // Unlike ReleaseAll, this leaves no releases to see.
        held.Clear();
    }
}
