namespace Kelvo.ToolKit.Colouring;

/// <summary>The part of a pool that does not depend on the type of its items. <see cref="PoolManager"/> uses it.</summary>
public abstract class Pool
{
    /// <summary>
    /// The items above the capacity are the surplus. This is the share of the surplus that was needed lately. The value rises at once when
    /// more items are in use, and sinks slowly when fewer are.
    /// </summary>
    public float decayingMaximum { get; set; }

    /// <summary>
    /// When <see cref="decayingMaximum"/> has sunk to this value, the part of the surplus that is not needed is destroyed.
    /// </summary>
    public float decayThreshold { get; set; } = 0.75f;

    /// <summary>The most items that <see cref="RequiredCapacity_Update"/> has found in use since the last reset.</summary>
    public int requiredCapacity { get; set; }
    public string name { get; protected set; } = "";
    public bool autoClear { get; set; }
    public bool autoUnregister { get; set; }

    /// <summary>
    /// Setting 5 makes the missing items at once. Setting −5 also means a capacity of 5, but the items are made when needed.
    /// </summary>
    public abstract int capacity { get; set; }

    /// <summary>
    /// The seconds in which <see cref="decayingMaximum"/> sinks to half. With 0, the surplus is destroyed at once. With infinity, it stays.
    /// </summary>
    public abstract float decay { get; set; }
    public abstract int count { get; }
    public abstract int countActive { get; }

    /// <summary>
    /// Destroys n_inactive released items, or all of them when the number is negative. Items in use are destroyed only when n_active is
    /// negative, and then all of them.
    /// </summary>
    public abstract void Clear(int n_inactive = -1, int n_active = 0);

    public void RequiredCapacity_Update() => requiredCapacity = Math.Max(requiredCapacity, countActive);
    public void RequiredCapacity_Reset() => requiredCapacity = 0;

    /// <summary>Does nothing: a pool writes no log.</summary>
    public void RequiredCapacity_Log(bool reset = false) { }

    /// <summary>
    /// Lets <see cref="decayingMaximum"/> sink from its highest value. At that value, the whole surplus counts as needed.
    /// </summary>
    internal void BeginDecay() => decayingMaximum = 1;

    /// <summary>
    /// Updates <see cref="decayingMaximum"/>, and destroys the unneeded items when the value has sunk far enough. <see cref="PoolManager"/>
    /// calls this in each frame, but not for a <see cref="decay"/> of 0 or infinity.
    /// </summary>
    internal void Decay(float seconds)
    {
        var surplus = count - capacity;
        if (surplus <= 0) return;
        var inUse = (float)(countActive - capacity) / surplus;
        if (decayingMaximum <= inUse)
        {
            decayingMaximum = inUse;
            return;
        }
        if (decayingMaximum > decayThreshold)
        {
            decayingMaximum *= MathF.Pow(2, -seconds / decay);
            return;
        }
        var unneeded = (1 - decayingMaximum) * surplus;
        Clear((int)MathF.Ceiling(unneeded));
        // What is left of the surplus decays from the beginning.
        BeginDecay();
    }
}
