using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

public sealed class PipeEnd
{
    /// <summary>The number of this end of the pipe, 0 or 1.</summary>
    public int id;

    /// <summary>The bone at this end of a tube.</summary>
    public Transform? tfm;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public float dropScale;

    /// <summary>The width of the opening, in the units of <see cref="tfm"/>.</summary>
    public float dropSize;

    /// <summary>The pipe that is linked to this end.</summary>
    public SplinePipe? pipe;

    /// <summary>
    /// The end of the linked pipe that meets this end: 0 or 1. While <see cref="pipe"/> is null, the number can be −1 or 0, and has no
    /// meaning.
    /// </summary>
    public int side = -1;

    /// <summary>A free end stays at its own place. An end that is not free moves to the free end to which it is linked.</summary>
    public bool free = true;

    /// <summary>How far the tube swells at this end when the front of the water passes. A reset keeps this value.</summary>
    public float inflation;

    public static PipeEnd Reset(PipeEnd? end, int id)
    {
        end ??= new();
        end.Reset(id);
        return end;
    }

    public void Reset(int id)
    {
        this.id = id;
        pipe = null;
        side = 0;
        free = true;
        tfm = null;
        dropScale = 0;
        dropSize = 0;
    }

    public PipeEnd? GetEnd() => pipe ? pipe.GetEnd(side) : null;
}
