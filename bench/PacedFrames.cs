using System.Diagnostics;

namespace Kelvo.Bench;

/// <summary>Runs and draws frames as a window does, and times them by the clock, without the <see cref="PixelWork"/>.</summary>
public sealed class PacedFrames(HeadlessHost host)
{
    private const double FrameLength = 1000.0 / 60;
    private const int FilledEvery = 60;

    /// <summary>Gives the milliseconds that the main thread took.</summary>
    public double Step()
    {
        var begun = Stopwatch.GetTimestamp();
        var aside = PixelWork.Aside;
        host.Step();
        var took = Since(begun) - (PixelWork.Aside - aside).TotalMilliseconds;
        // Workers get the rest of the frame, as in a window; with none at work there is nothing to wait for.
        while (WorkersAreBusy && Since(begun) < FrameLength - 1) Thread.Sleep(1);
        if (Time.FrameCount % FilledEvery == 0) Fill();
        return took;
    }

    private static bool WorkersAreBusy
    {
        get
        {
            ThreadPool.GetMaxThreads(out var all, out _);
            ThreadPool.GetAvailableThreads(out var idle, out _);
            return idle < all || ThreadPool.PendingWorkItemCount > 0;
        }
    }

    private static double Since(long timestamp) => Stopwatch.GetElapsedTime(timestamp).TotalMilliseconds;

    /// <summary>Draws the same frame again with its pixels, so that the renderer's memory counts too.</summary>
    private static void Fill()
    {
        if (!GraphicsDevice.Attached) return;
        PixelWork.On = true;
        DrawingStep.DrawCameras();
        GraphicsDevice.Gl.Finish();
        PixelWork.On = false;
    }
}
