namespace Kelvo.Engine;

/// <summary>Which buttons or keys are held, and which changed in this frame.</summary>
internal sealed class Presses<T> where T : notnull
{
    private readonly HashSet<T> held = [], pressed = [], released = [];

    public bool AnyHeld => held.Count > 0;
    public bool AnyPressed => pressed.Count > 0;
    public bool AnyReleased => released.Count > 0;
    public bool Held(T which) => held.Contains(which);
    public bool Pressed(T which) => pressed.Contains(which);
    public bool Released(T which) => released.Contains(which);

    public void Press(T which)
    {
        if (held.Add(which)) pressed.Add(which);
    }

    public void Release(T which)
    {
        if (held.Remove(which)) released.Add(which);
    }

    public void ReleaseAll()
    {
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
        held.Clear();
    }
}
