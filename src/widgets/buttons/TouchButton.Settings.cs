using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public abstract partial class TouchButton
{
    public sealed class ButtonWidgetSettings
    {
        /// <summary>What is scaled; null means the button itself.</summary>
        public SceneObject? widget;

        /// <summary>Buttons that lead to what is for grown-ups ask the gate first.</summary>
        public bool parentalGate = true;
        public bool isAudioEffect = true;

        /// <summary>Acts on the press, not on the release.</summary>
        public bool useMouseDown;

        /// <summary>The button's own, found when it wakes.</summary>
        public Collider? widgetCollider;
        public bool isTouchEffect = true;
        public TouchEffectParameters touchEffect = new();

        /// <summary>A switch of the editor, kept for old scenes.</summary>
        public bool showAdvncedMode;

        /// <summary>The number of frames in which the widget goes back to rest after its wobble.</summary>
        public int afterTouchSkipFrames;

        /// <summary>Refuses a touch while that of another button of the same kind is in progress.</summary>
        public bool ignoreMultiTouch = true;

        /// <summary>Acts while the wobble plays.</summary>
        public bool asyncTouch;

        /// <summary>The number of frames after which the button acts with <see cref="asyncTouch"/>.</summary>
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
