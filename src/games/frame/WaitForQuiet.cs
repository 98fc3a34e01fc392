using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Waits until the narrator has been silent and no finger has moved for a moment.</summary>
public sealed class WaitForQuiet : MachineAction
{
    /// <summary>A finger that lies still trembles by less than this share of the screen's height in a frame.</summary>
    private const float Tremor = 0.002f;

    public float seconds = 0.5f;
    public string? quiet;

    /// <summary>The wait begins only when the child has been asked again so many times, and has touched nothing since.</summary>
    public int repeats;

    private float silence;

    public override void Enter() => silence = 0;

    public override void Update()
    {
        silence += Time.Delta;
        // The other hand may rest on the screen all the time, so a finger that lies still does not count.
        if (Narrator.IsSpeaking || Wish.Repeats < repeats || Array.Exists(Input.Touches, IsMoving)) silence = 0;
        if (silence < seconds) return;
        Send(quiet);
        Finish();
    }

    private static bool IsMoving(Touch touch)
    {
        var landsOrLifts = touch.Phase == TouchPhase.Began || touch.Over;
        return landsOrLifts || touch.Delta.Magnitude > Tremor * Screen.Height;
    }
}
