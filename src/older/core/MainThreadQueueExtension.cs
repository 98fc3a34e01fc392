namespace Kelvo.ToolKit.Core;

public static class MainThreadQueueExtension
{
    /// <summary>The queue may be null, because the waiting actions belong to the class and not to its component.</summary>
    public static void Execute(this MainThreadQueue? queue, Action action) => MainThreadQueue.Run(action);
}
