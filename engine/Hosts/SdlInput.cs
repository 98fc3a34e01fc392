using System.Runtime.InteropServices;
using SDL;

namespace Kelvo.Engine;

/// <summary>
/// Turns SDL's events into the game's input events. SDL counts positions in window units from the top left, the game in pixels from the
/// bottom left.
/// </summary>
internal sealed unsafe class SdlInput(GlWindow window)
{
    private readonly Dictionary<SDL_PenID, Pen> pens = [];

    /// <summary>Returns false when the event is no input.</summary>
    public bool Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Add(new(InputKind.MouseMove, 0, Pixel(e.motion.x, e.motion.y)));
                return true;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                var kind = e.button.down ? InputKind.MouseDown : InputKind.MouseUp;
                Add(new(kind, Button(e.button.Button), Pixel(e.button.x, e.button.y)));
                return true;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Add(new(InputKind.Wheel, 0, new(e.wheel.x, e.wheel.y)));
                return true;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: return Finger(InputKind.TouchDown, e.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: return Finger(InputKind.TouchMove, e.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_UP: return Finger(InputKind.TouchUp, e.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: return Finger(InputKind.TouchCancel, e.tfinger);
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                var key = SdlKeys.Name(e.key.key);
                if (!e.key.repeat && key != Keys.None) Add(new(e.key.down ? InputKind.KeyDown : InputKind.KeyUp, (long)key));
                return true;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Add(new(InputKind.Text) { Text = Marshal.PtrToStringUTF8((nint)e.text.text) ?? "" });
                return true;
            default: return TakePen(e);
        }
    }

    private bool TakePen(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                PenOf(e.paxis.which).Set(e.paxis.axis, e.paxis.value);
                return true;
            case SDL_EventType.SDL_EVENT_PEN_MOTION:
                AddPen(InputKind.TouchMove, e.pmotion.which, e.pmotion.x, e.pmotion.y);
                return true;
            case SDL_EventType.SDL_EVENT_PEN_DOWN or SDL_EventType.SDL_EVENT_PEN_UP:
                AddPen(e.ptouch.down ? InputKind.TouchDown : InputKind.TouchUp, e.ptouch.which, e.ptouch.x, e.ptouch.y);
                return true;
            default: return false;
        }
    }

    private void AddPen(InputKind kind, SDL_PenID id, float x, float y)
    {
        var pen = PenOf(id);
        // The ids of fingers are 0 or more, so pens get negative ids.
        Add(new(kind, -1 - (long)(uint)id, Pixel(x, y)) { TouchKind = TouchKind.Pen, Pen = pen.AsTouch });
    }

    private Pen PenOf(SDL_PenID id)
    {
        if (pens.TryGetValue(id, out var known)) return known;
        var pen = new Pen();
        pens.Add(id, pen);
        return pen;
    }

    private bool Finger(InputKind kind, in SDL_TouchFingerEvent e)
    {
        var box = window.Box;
        // Negative ids belong to pens, so the highest bit, which would make the id negative, is cleared.
        var id = (long)(ulong)e.fingerID & long.MaxValue;

        // SDL gives the place of a finger in shares of the window's width and height. The box has both in pixels.
        var pixel = box.ToPicture(e.x * box.WindowWidth, e.y * box.WindowHeight);
        Add(new(kind, id, pixel));
        return true;
    }

    private Vector2 Pixel(float x, float y)
    {
        var density = window.PixelDensity;
        return window.Box.ToPicture(x * density, y * density);
    }

    private static int Button(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        // The buttons at the side of the mouse follow.
        _ => (int)button - 1,
    };

    private static void Add(InputEvent e) => InputState.Add(e);

    private sealed class Pen
    {
        private float pressure = 1, tiltX, tiltY;

        public void Set(SDL_PenAxis axis, float value)
        {
            if (axis == SDL_PenAxis.SDL_PEN_AXIS_PRESSURE) pressure = value;
            if (axis == SDL_PenAxis.SDL_PEN_AXIS_XTILT) tiltX = value;
            if (axis == SDL_PenAxis.SDL_PEN_AXIS_YTILT) tiltY = value;
        }

        public Touch AsTouch
        {
            get
            {
                // How far the pen leans to the right and upwards on the surface.
                var lean = new Vector2(MathF.Tan(tiltX * Mathf.Deg2Rad), -MathF.Tan(tiltY * Mathf.Deg2Rad));
                return new()
                {
                    Pressure = pressure,
                    Altitude = 90 - MathF.Atan(lean.Magnitude) * Mathf.Rad2Deg,
                    Azimuth = Mathf.Repeat(MathF.Atan2(lean.y, lean.x) * Mathf.Rad2Deg, 360),
                };
            }
        }
    }
}
