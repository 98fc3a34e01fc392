using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Tells fingers that do something from fingers that only rest on the screen. Children often rest a whole hand there.</summary>
internal sealed class FingerWatch
{
    /// <summary>A finger that has not moved for so long is resting.</summary>
    private const float RestSeconds = 4;

    /// <summary>A resting hand trembles. So only a move of more than this share of the screen's height counts.</summary>
    private const float LeastMove = 0.05f;

    /// <summary>Where each finger has landed, or has moved to since.</summary>
    private readonly Dictionary<int, Vector2> places = [];
    private double busyUntil;

    /// <summary>Whether a finger has landed since the last frame.</summary>
    public bool HasLanded { get; private set; }

    /// <summary>Whether a finger is down, and a finger has landed or moved lately.</summary>
    public bool IsBusy => Input.TouchCount > 0 && Time.Real < busyUntil;

    /// <summary>Called in every frame.</summary>
    public void Watch()
    {
        HasLanded = false;
        foreach (var touch in Input.Touches)
        {
            var isNew = touch.Phase == TouchPhase.Began || !places.ContainsKey(touch.Finger);
            if (isNew) HasLanded = true;
            if (isNew || HasMoved(touch)) Note(touch);
        }
    }

    private bool HasMoved(Touch touch) => Vector2.Distance(touch.Position, places[touch.Finger]) > LeastMove * Screen.Height;

    private void Note(Touch touch)
    {
        places[touch.Finger] = touch.Position;
        busyUntil = Time.Real + RestSeconds;
    }
}
