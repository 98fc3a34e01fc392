using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public abstract partial class TouchButton
{
    public sealed class ButtonWidgetSettings
    {
        /// <summary>The object that is scaled and wobbles. Null means the button itself.</summary>
        public SceneObject? widget;

        /// <summary>
        /// Only buttons that open something for grown-ups read this setting. If it is true, they show the parental gate first.
        /// </summary>
        public bool parentalGate = true;
        public bool isAudioEffect = true;

        /// <summary>If true, the button acts as soon as it is pressed. If false, it acts when it is released.</summary>
        public bool useMouseDown;

        /// <summary>The button's own collider. The button sets this field when it wakes.</summary>
        public Collider? widgetCollider;
        public bool isTouchEffect = true;
        public TouchEffectParameters touchEffect = new();

        /// <summary>The value is stored and has no effect.</summary>
        public bool showAdvncedMode;

        /// <summary>The number of frames in which the widget returns to its scale at rest after the wobble.</summary>
        public int afterTouchSkipFrames;

        /// <summary>If true, the button refuses a touch while another button of the same kind still handles one.</summary>
        public bool ignoreMultiTouch = true;

        /// <summary>If true, the button acts while it still wobbles. If false, it acts after the wobble.</summary>
        public bool asyncTouch;

        /// <summary>With <see cref="asyncTouch"/>, the button acts this many frames after the wobble began.</summary>
        public int asyncFrameRunTouch = 2;

        [Authored] private bool _canExecute = true;

        /// <summary>The button gets no touches while this is off.</summary>
        public bool canExecute
        {
            get => _canExecute;
            set
            {
                _canExecute = value;
                if (widgetCollider) widgetCollider.Enabled = value;
            }
        }
    }
}
