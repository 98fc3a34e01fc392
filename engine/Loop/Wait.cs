namespace Kelvo.Engine;

/// <summary>For objects that routines can wait for. A waiting routine reads <see cref="KeepWaiting"/> once a frame.</summary>
public interface IKeepsWaiting
{
    bool KeepWaiting { get; }
}

public enum WaitKind { Frames, Seconds, RealSeconds, Until, While, Drawing, FrameEnd, PhysicsStep }

/// <summary>The waits that a routine can yield. A Wait never changes, so several routines can use the same object.</summary>
public sealed class Wait
{
    /// <summary>The routine goes on right before the frame is drawn, after all updates.</summary>
    public static readonly Wait ForDrawing = new(WaitKind.Drawing);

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

    /// <summary>With 0 frames, the routine goes on at once, unlike after a wait of 0 seconds.</summary>
    public static Wait Frames(int count) => new(WaitKind.Frames, count);

    /// <summary>With 0 seconds or less, the routine goes on in the next frame.</summary>
    public static Wait Seconds(float gameSeconds) => new(WaitKind.Seconds, gameSeconds);

    /// <summary>With 0 seconds or less, the routine goes on in the next frame.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.RealSeconds, seconds);

    /// <summary>The test is called once a frame, from the next frame on.</summary>
    public static Wait Until(Func<bool> test) => new(WaitKind.Until, test: test);
    public static Wait While(Func<bool> test) => new(WaitKind.While, test: test);
}
