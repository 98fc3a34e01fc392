using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

public sealed partial class Stage_Draw
{
    /// <summary>Pictures that are coloured together. Pictures that are destroyed, hidden or no longer paintable do not count.</summary>
    public sealed class DrawEntry
    {
        public readonly List<ContourDrawable> drawables;
        public float MarkerScale = 1, EraserScale = 1;

        /// <summary>
        /// The offset from the screen's middle to the middle of the pictures when the entry was made, as shares of the screen's width and
        /// height.
        /// </summary>
        public readonly Vector2 cam_offset;
        private bool wonAlready;

        public DrawEntry(IEnumerable<SceneObject?> objects, bool ignoreContourRadius)
        {
            var found = objects.Select(o => o ? o.GetComponent<ContourDrawable>() : null).OfType<ContourDrawable>();
            drawables = [.. found.Where(CanBePainted)];
            foreach (var drawable in drawables) drawable.IgnoreContourRadius = ignoreContourRadius;
            cam_offset = screen_rect.Center.Div(Screen.Size) - Vector2.One / 2;
        }

        public bool is_active { get; private set; }
        public bool is_empty => drawables.Count == 0;
        public bool next_on_complete => All(d => d.NextOnComplete);
        public bool all_complete => All(d => d.IsComplete);
        public bool completeness_is_calculated => All(d => d.CompletenessIsCalculated);
        public bool drawing_enabled => Any(d => d.DrawingEnabled);

        /// <summary>True while a picture is being painted or is fading out.</summary>
        public bool is_drawing => Any(d => d.IsLiving || d.DrawingEnabled);
        public bool is_transitionary_state => Any(d => d.FadeAlpha is > 0 and < 1);
        public bool is_painting_state => All(d => d.FadeAlpha >= 1);

        /// <summary>The camera's size when the painting began. If a picture has been scaled since then, the size is scaled too.</summary>
        public float camera_size => drawables.Find(IsShown) is { } first ? first.CameraSize * first.PixelSize : 1;

        /// <summary>Where the camera stood when the painting began.</summary>
        public Vector3 camera_pos =>
            drawables.Find(IsShown) is { } first ? first.Transform.Position + first.CameraDiff : CameraPlace.Now.Position;

        /// <summary>The completeness of the least painted picture.</summary>
        public float completeness
        {
            get
            {
                var least = 1f;
                foreach (var drawable in drawables)
                    if (IsShown(drawable) && drawable.HasTemplate) least = Math.Min(least, drawable.Completeness);
                return least;
            }
        }

        public Rect screen_rect
        {
            get
            {
                var middle = new Rect(Screen.Size / 2, default);
                if (Camera.Main is not { } camera) return middle;
                Rect? all = null;
                foreach (var drawable in Shown)
                {
                    if (!drawable.HasMesh) continue;
                    var zone = drawable.DrawingZoneBounds.ToRect();
                    foreach (var corner in MeshUtils.IterTransformedBBoxCorners(zone, drawable.Transform.LocalToWorld))
                    {
                        Vector2 point = camera.WorldToScreen(corner);
                        all = all?.Encapsulate(point) ?? new(point, default);
                    }
                }
                return all ?? middle;
            }
        }

        private List<ContourDrawable> Shown => drawables.FindAll(IsShown);

        public void Begin(bool force)
        {
            if (is_active && !force) return;
            var shown = Shown;
            if (shown.Count == 0) return;
            foreach (var drawable in shown)
            {
                ObjectUtils.EnableAllComponents(drawable.SceneObject, true);
                drawable.DrawingEnabled = true;
                PostponeLooker(drawable);
                ContourAnalyzisSettings.DrawingBeginHandler?.Invoke(drawable);
            }
            if (Settings is { } settings)
            {
                settings.MarkerScale = MarkerScale;
                settings.EraserScale = EraserScale;
            }
            var first = shown[0];
            MouseEmulator.Instance?.SetPos(first.Transform.TransformPoint(first.DrawingZoneBounds.center));
            is_active = true;
        }

        public void End(bool force, int fade_direction)
        {
            if (!is_active && !force) return;
            // Pictures that have been hidden meanwhile must end too.
            foreach (var drawable in drawables.FindAll(drawable => drawable))
            {
                drawable.DrawingEnabled = false;
                drawable.FadeDirection = fade_direction;
                if (drawable.LookerStateSave) drawable.GetComponent<Looker>()?.Enabled = true;
                ContourAnalyzisSettings.DrawingEndHandler?.Invoke(drawable);
            }
            is_active = false;
        }

        public void Reset() => Shown.ForEach(drawable => drawable.ResetDrawable());

        /// <summary>Paints the pictures at once. A fast script calls this method in every frame, but only the first call paints.</summary>
        public void AutoWin()
        {
            if (wonAlready) return;
            Shown.ForEach(drawable => drawable.AutoWin());
            wonAlready = true;
        }

        /// <summary>The place from which the camera shows the pictures as it did when the entry was made.</summary>
        internal CameraPlace Framing()
        {
            if (Camera.Main is not { } camera) return default;
            var presentSize = camera.Size;

            // The camera gets its new size for a moment, so that the pictures are measured at that size.
            camera.Size = camera_size;
            var position = FramingPosition(camera);
            camera.Size = presentSize;
            return new(position, camera_size);
        }

        private Vector3 FramingPosition(Camera camera)
        {
            var middle = Screen.Size / 2;
            var shift = screen_rect.Center - cam_offset.Mul(Screen.Size) - middle;
            // Without a shift, the camera still stands at camera_pos, and this value has no rounding errors.
            if (shift == default) return camera_pos;
            return camera.ScreenToWorld(middle + shift);
        }

        /// <summary>
        /// A looker would move the picture towards the finger that paints it, so the looker is switched on only when the painting ends.
        /// </summary>
        private static void PostponeLooker(ContourDrawable drawable)
        {
            var looker = drawable.GetComponent<Looker>();
            drawable.LookerStateSave = looker != null;
            looker?.Enabled = false;
        }

        /// <summary>
        /// A picture that only shows its saved painting or its source cannot be painted. "draw" would wait for it for ever.
        /// </summary>
        private static bool CanBePainted(ContourDrawable drawable) => !drawable.LoadedUserData && !drawable.deriv_info.UseSource;

        private static bool IsShown(ContourDrawable drawable) =>
            drawable && drawable.SceneObject.ActiveInHierarchy && CanBePainted(drawable);

        private bool All(Predicate<ContourDrawable> holds)
        {
            foreach (var drawable in drawables)
                if (IsShown(drawable) && !holds(drawable)) return false;
            return true;
        }

        private bool Any(Predicate<ContourDrawable> holds)
        {
            foreach (var drawable in drawables)
                if (IsShown(drawable) && holds(drawable)) return true;
            return false;
        }
    }
}
