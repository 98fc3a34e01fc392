namespace Kelvo.Engine;

/// <summary>A wait of one's own, asked once a frame.</summary>
public interface IKeepsWaiting
{
    bool KeepWaiting { get; }
}

public enum WaitKind { Frames, Seconds, RealSeconds, Until, While, FrameEnd, PhysicsStep }

/// <summary>Holds what a routine may yield. Wait objects hold no state and can be kept and shared.</summary>
public sealed class Wait
{
    public static readonly Wait FrameEnd = new(WaitKind.FrameEnd), ForPhysics = new(WaitKind.PhysicsStep);

    private Wait(WaitKind kind, double amount = 0, Func<bool>? test = null)
    {
        Kind = kind;
        Amount = amount;
        Test = test;
    }

    internal WaitKind Kind { get; }
    internal double Amount { get; }
    internal Func<bool>? Test { get; }

    /// <summary>The routine goes on at once after 0 frames.</summary>
    public static Wait Frames(int count) => new(WaitKind.Frames, count);

    /// <summary>The routine goes on in the next frame after 0 seconds or less. So it does with <see cref="RealSeconds"/>.</summary>
    public static Wait Seconds(float gameSeconds) => new(WaitKind.Seconds, gameSeconds);
    public static Wait RealSeconds(float seconds) => new(WaitKind.RealSeconds, seconds);

    /// <summary>The test is asked once a frame, from the next frame on.</summary>
    public static Wait Until(Func<bool> test) => new(WaitKind.Until, test: test);
    public static Wait While(Func<bool> test) => new(WaitKind.While, test: test);
}
