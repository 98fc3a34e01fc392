using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>The fingers on the screen, in world coordinates. A held mouse button counts as a finger.</summary>
public sealed class InputManager : Script
{
    private static InputManager? instance;
    private int lastFrameUpdated = -1;

    static InputManager() => Statics.OnReset(() => instance = null);

    public enum TouchState { Start = 0, Continue = 1, End = 2 }

    /// <summary>Reading the instance also updates <see cref="Touches"/>, once a frame.</summary>
    public static InputManager Instance
    {
        get
        {
            if (!instance)
            {
                instance = new SceneObject(nameof(InputManager)).AddComponent<InputManager>();
                Scenes.Keep(instance.SceneObject);
            }
            instance.UpdateTouches();
            return instance;
        }
    }

    public List<Touch> Touches { get; } = new(10);

    public Touch? GetTouchById(int id)
    {
        foreach (var touch in Touches)
            if (touch.TouchId == id) return touch;
        return null;
    }

    public Touch GetOrCreateTouch(int id) => GetTouchById(id) ?? CreateTouch(id);

    public Touch CreateTouch(int id)
    {
        Touches.Add(new(id, TouchState.Start, Vector2.Zero));
        return Touches[^1];
    }

    protected override void OnUpdate() => UpdateTouches();

    protected override void OnLateUpdate() => Touches.RemoveAll(static touch => touch.TouchState == TouchState.End);

    private void UpdateTouches()
    {
        if (lastFrameUpdated == Time.FrameCount) return;
        lastFrameUpdated = Time.FrameCount;

        // Touches that the input does not report any more have ended. The loop below gives the others their new state.
        foreach (var touch in Touches) touch.TouchState = TouchState.End;
        if (Input.TouchCount == 0 || Camera.Main is not { } camera) return;
        for (var i = 0; i < Input.TouchCount; i++)
        {
            var finger = Input.GetTouch(i);
            var touch = GetOrCreateTouch(finger.Finger);
            touch.TouchState = StateOf(finger);
            // A touch that has just begun has no previous position yet.
            if (finger.Phase != TouchPhase.Began) touch.PreviousTouchPosition = touch.TouchPosition;
            touch.TouchPosition = camera.ScreenToWorld(finger.Position);
        }
    }

    private static TouchState StateOf(in Engine.Touch finger)
    {
        if (finger.Over) return TouchState.End;
        return finger.Phase == TouchPhase.Began ? TouchState.Start : TouchState.Continue;
    }

    public sealed class Touch(int id, TouchState state, Vector2 position)
    {
        public int TouchId = id;
        public TouchState TouchState = state;
        public Vector2 TouchPosition = position, PreviousTouchPosition;
    }
}
