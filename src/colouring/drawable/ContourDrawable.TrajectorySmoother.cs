using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

public sealed partial class ContourDrawable
{
    /// <summary>
    /// Gets one pointer position in each frame and draws a curve of neighbouring canvas points. The callback gets true with a stroke's
    /// first point.
    /// </summary>
    public sealed class TrajectorySmoother(float tau)
    {
        /// <summary>
        /// The time constant in frames. The value from the constructor has no effect, because <see cref="NewPoint"/> sets the value anew
        /// before using it.
        /// </summary>
        public float tau = Mathf.Clamp01(tau);

        /// <summary>True while a stroke is under way. Setting it to false ends the stroke.</summary>
        public bool previous_data;
        private readonly SplineInterpolator spline = new(SplineType.Hermite);

        /// <summary>The last four points of the stroke, the newest last.</summary>
        private Vector2 p0, p1, p2, p3;

        /// <summary>The direction in which the previous piece of the curve ended. It is zero at the beginning of a stroke.</summary>
        private Vector2 heading;
        private Vector2i last;

        /// <summary>
        /// Draws the curve up to the position of the previous frame. The new position only decides how the curve bends. Long jumps are
        /// damped.
        /// </summary>
        public void NewPoint(Vector3 p, Action<Vector2i, bool> callback, bool ignore_tau)
        {
            var settings = ContourAnalyzisSettings.Instance!;

            // The result is 1 up to the length MarkerDistNoTau, and falls towards 0 for longer ways.
            float Falloff(Vector2 way)
            {
                var isShort = way.Magnitude <= settings.MarkerDistNoTau;
                return isShort ? 1 : MathF.Pow(settings.MarkerDistNoTau / way.Magnitude, settings.MarkerTauPow);
            }
            tau = settings.MarkerTau / Math.Max(Time.Delta, 0.00001f);
            if (Begins(p, callback)) return;

            // The new point is drawn back towards the previous point by this share of the way.
            var pull = ignore_tau ? 0 : (1 - Falloff((Vector2)p - p3)) * tau / (tau + 1);
            p0 = p1;
            p1 = p2;
            p2 = p3;
            p3 = (Vector2)p * (1 - pull) + p3 * pull;
            spline.tension = ignore_tau ? 1 : Falloff(p2 - p1);
            spline.spline_type = ignore_tau ? SplineType.Linear : SplineType.Hermite;
            Draw(p0, p1, p2, p3, callback);
        }

        /// <summary>Draws the curve up to the new position. Each piece begins in the direction in which the previous piece ended.</summary>
        public void ReachPoint(Vector3 p, Action<Vector2i, bool> callback)
        {
            if (Begins(p, callback)) return;
            Vector2 from = p3, to = p, way = to - from;
            var distance = way.Magnitude;
            var leaving = heading == default ? way : heading * distance;

            // The stroke turns from leaving to way, and then goes on turning by half as much. If it went on by the full turn, the curve
            // would swing from side to side.
            var turn = way - leaving;
            heading = (way + turn / 2).Normalized;
            var arriving = heading * distance;
            p3 = to;
            spline.tension = 0;
            spline.spline_type = SplineType.Hermite;

            // The spline leaves in the direction (to - before) / 2, and arrives in the direction (after - from) / 2.
            var before = to - leaving * 2;
            var after = from + arriving * 2;
            Draw(before, from, to, after, callback);
        }

        private bool Begins(Vector2 p, Action<Vector2i, bool> callback)
        {
            if (previous_data) return false;
            p0 = p;
            p1 = p;
            p2 = p;
            p3 = p;
            previous_data = true;
            last = p;
            heading = default;
            callback(last, true);
            return true;
        }

        private void Draw(Vector2 before, Vector2 from, Vector2 to, Vector2 after, Action<Vector2i, bool> callback)
        {
            var steps = EnoughSteps(before, from, to, after);
            for (var i = 1; i <= steps; i++)
            {
                var w = spline.Item((float)i / steps);
                var onCurve = before * w.x + from * w.y + to * w.z + after * w.w;
                // Rounding errors would make a line exactly between two rows of pixels jump from row to row. So the point is drawn a little
                // towards the last one.
                Vector2i point = Vector2.MoveTowards(onCurve, last, 0.001f);
                if (point != last) callback(point, false);
                last = point;
            }
        }

        /// <summary>
        /// A rule of thumb for how many steps the curve needs. It gives more steps than the curve has pixels, so that the line has no gaps.
        /// </summary>
        private static int EnoughSteps(Vector2 before, Vector2 from, Vector2 to, Vector2 after)
        {
            Vector2 previousWay = from - before, way = to - from, nextWay = after - to;
            var difference = way - previousWay - nextWay;
            return (int)MathF.Ceiling(2 * (previousWay.Magnitude + nextWay.Magnitude + difference.Magnitude));
        }
    }
}
