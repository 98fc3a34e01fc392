namespace Kelvo.ToolKit.Colouring;

/// <summary>Holds what <see cref="PoolManager"/> knows of a pool, whatever that holds.</summary>
public abstract class Pool
{
    /// <summary>The share of the items above the capacity that the pool still expects to need.</summary>
    public float decayingMaximum { get; set; }

    /// <summary>The share at which the others are destroyed.</summary>
    public float decayThreshold { get; set; } = 0.75f;
    public int requiredCapacity { get; set; }
    public string name { get; protected set; } = "";
    public bool autoClear { get; set; }
    public bool autoUnregister { get; set; }

    /// <summary>A negative value sets it without making the items beforehand.</summary>
    public abstract int capacity { get; set; }

    /// <summary>The half-life of the surplus in seconds: 0 destroys it at once, infinity keeps it.</summary>
    public abstract float decay { get; set; }
    public abstract int count { get; }
    public abstract int countActive { get; }

    /// <summary>A negative count means all. Items in use go all together or not at all.</summary>
    public abstract void Clear(int n_inactive = -1, int n_active = 0);

    public void RequiredCapacity_Update() => requiredCapacity = Math.Max(requiredCapacity, countActive);
    public void RequiredCapacity_Reset() => requiredCapacity = 0;
    public void RequiredCapacity_Log(bool reset = false) { }

    internal void Decay(float seconds)
    {
        var surplus = count - capacity;
        if (surplus <= 0) return;
        var inUse = (float)(countActive - capacity) / surplus;
        if (decayingMaximum <= inUse) decayingMaximum = inUse;
        else if (decayingMaximum > decayThreshold) decayingMaximum *= MathF.Pow(2, -seconds / decay);
        else
        {
            Clear((int)MathF.Ceiling((1 - decayingMaximum) * surplus));
            decayingMaximum = 1;
        }
    }
}
