using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

public sealed class PipeEnd
{
    /// <summary>The number of this end of the pipe, 0 or 1.</summary>
    public int id;

    /// <summary>The bone at this end of a tube.</summary>
    public Transform? tfm;
    public float dropScale;

    /// <summary>The width of the opening, in the units of <see cref="tfm"/>.</summary>
    public float dropSize;

    /// <summary>The neighbour, and which of its ends this one joins.</summary>
    public SplinePipe? pipe;
    public int side = -1;

    /// <summary>An end that is not free follows the free end it is linked to.</summary>
    public bool free = true;

    /// <summary>How far the tube swells here when the front passes; a reset keeps it.</summary>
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
        // Without a pipe the side does not count.
        side = 0;
        free = true;
        tfm = null;
        dropScale = 0;
        dropSize = 0;
    }

    public PipeEnd? GetEnd() => pipe ? pipe.GetEnd(side) : null;
}
