using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>This file shows one hint: the hand fades in, taps, drags a ghost along and fades out.</summary>
public abstract partial class AdaptiveHand
{
    protected const float TapSeconds = 0.4f;
    private const string WaveTemplate = "Prefabs/HAND/PS_Wave";
    private static readonly int[] CaptionColors =
        [Shader.PropertyId("_FaceColor"), Shader.PropertyId("_UnderlayColor"), Shader.PropertyId("_OutlineColor")];

    private readonly SlowMotion slowMotion = new();
    private Routine? showing, tracking;
    private SceneObject? ghost, wave;
    private (Vector3 scale, Quaternion turn) rest;

    protected Transform Hand => Owner.Transform;
    private Transform Container => Hand.Parent ?? Hand;
    private Material? HandMaterial => Owner.GetComponent<Renderer>()?.Material;

    /// <summary>Where the finger goes to touch an object.</summary>
    protected virtual Vector3 PointOn(SceneObject o) => o.Transform.Position;
    protected virtual void OnShow(Hint hint) { }

    /// <summary>Called when the hand begins to fade out, and once more when the hint has ended or was cut short.</summary>
    protected virtual void OnHide() { }

    protected virtual IEnumerator Tap(Hint hint)
    {
        CreateTapEffect();
        // Wait counts game time, which the hint may have slowed, so the factor turns real seconds into game seconds.
        yield return Wait.Seconds(TapSeconds * slowMotion.Factor);
    }

    protected void CreateTapEffect()
    {
        EngineObject.Destroy(wave);
        if (Assets.Load<SceneObject>(WaveTemplate) is not { } template) return;
        wave = EngineObject.Clone(template, Hand);
        wave.Name = template.Name;
        wave.Transform.LocalPosition = rules.WavePlace;
        wave.Transform.LocalScale = rules.WaveScale;
        if (rules.WaveOnHandLayer) wave.Layer = Owner.Layer;
        foreach (var particles in wave.GetComponentsInChildren<Particles>(includeInactive: true)) particles.UnscaledTime = true;
        wave.SetActive(true);
    }

    // The finally block also tidies up when the hint is cut short or the scene ends.
    private IEnumerator Show(Hint hint)
    {
        try
        {
            if (SlowTime.Value) slowMotion.Begin();
            PlaceAt(StartOf(hint));
            if (TrackOriginalGO.Value && hint.Thing) tracking = StartRoutine(HandTracker(hint.Thing));
            OnShow(hint);
            yield return HandAppearing();
            yield return Tap(hint);
            if (!hint.OnlyTap && !IsGone(hint.Thing) && !IsGone(hint.Target)) yield return Drag(hint);
            Skill.Hint();

            // After a hint that only taps, the game can already force the next hint while the hand fades out. The next hint then stops this
            // routine.
            if (hint.OnlyTap) AllowNextHint();
            yield return HandDisappearing();
            // The thing may have moved under the hand, so the way of a tap is the last place of the hand alone.
            if (hint.OnlyTap) ShownMove.Begin(Owner);
            ShownMove.End();
        }
        finally { Tidy(); }

        // The hand has gone. The full waiting time begins now, also after a hint that only taps.
        AllowNextHint();
        Send(HandManager, MoveFinishedAction);
    }

    private IEnumerator HandAppearing()
    {
        foreach (var share in Shares(AppearingTime.Value))
        {
            SetHandAlpha(share);
            Pose(share);
            yield return null;
        }
    }

    private IEnumerator HandTracker(SceneObject thing)
    {
        while (thing)
        {
            PlaceAt(PointOn(thing));
            yield return null;
        }
    }

    private IEnumerator Drag(Hint hint)
    {
        tracking?.Stop();
        var way = WayOf(hint);
        PlaceAt(way[0]);
        if (hint.Thing) ghost = CreateClone(hint.Thing);
        if (way.Count == 1 && rules.HoldsWithoutTarget)
        {
            // Without a target, this hand stands still until it is switched off, for old scenes.
            Note("Alert");
            slowMotion.End();
            yield return Wait.While(() => InProcess);
        }
        // When the hand reaches a point in the middle of a frame, the rest of the frame counts for the next leg. So the hand keeps its
        // speed even along many short legs.
        var travelled = 0f;
        ShownMove.Begin(Owner);
        for (var leg = 1; leg < way.Count; leg++)
        {
            var from = Hand.Position;

            // After the first leg the hand keeps its depth, for old scenes.
            var to = Raised(way[leg], keepDepth: leg > 1);
            var length = Vector3.Distance(from, to);
            while (travelled < length && MoveSpeed.Value > 0)
            {
                Hand.Position = Between(from, to, travelled / length);
                ShownMove.GoOn(Owner);
                yield return null;
                var realSeconds = Time.Delta / slowMotion.Factor;
                travelled += MoveSpeed.Value * realSeconds;
            }
            Hand.Position = to;
            ShownMove.GoOn(Owner);
            travelled = MathF.Max(0, travelled - length);
        }
    }

    private Vector3 Between(Vector3 from, Vector3 to, float share)
    {
        var straight = Vector3.Lerp(from, to, share);
        if (!SmoothMoving.Value) return straight;

        // Slerp leads along an arc around the origin of the world. The arc also comes nearer, so a hand with a long way would pass behind
        // the camera.
        return Vector3.Slerp(from, to, share) with { z = straight.z };
    }

    private IEnumerator HandDisappearing()
    {
        slowMotion.End();
        OnHide();
        // The hand changes its size while it fades out. The ghost moves from the hand to the container, so that it keeps its own size.
        if (ghost && Hand.Parent) ghost.Transform.SetParent(Container);
        // The container holds only the hand, the wave and the ghost, which all fade out together.
        var renderers = Container.GetComponentsInChildren<Renderer>(includeInactive: true);
        var color = HandMaterial?.Color ?? Color.White;
        var left = 1f;
        foreach (var share in Shares(DisappearingTime.Value))
        {
            var factor = (1 - share) / left;
            left = 1 - share;
            foreach (var renderer in renderers)
                if (renderer) Fade(renderer, factor, color);
            Pose(left);
            yield return null;
        }
    }

    /// <summary>The next hint comes after the waiting time, or at once if the game forces it.</summary>
    private void AllowNextHint()
    {
        InProcess = false;
        WaitAnew();
    }

    private void Tidy()
    {
        slowMotion.End();
        OnHide();
        EngineObject.Destroy(ghost);
        EngineObject.Destroy(wave);
        ghost = null;
        wave = null;
        tracking?.Stop();
        SetHandAlpha(0);
        Pose(0);
    }

    /// <summary>Whether an object of the hint was destroyed. A hint that never had this object goes on, so null is not gone.</summary>
    private static bool IsGone(SceneObject? thing) => thing is { Alive: false };
    private Vector3 StartOf(Hint hint) => hint.Thing ? PointOn(hint.Thing) : hint.Start;

    protected List<Vector3> WayOf(Hint hint) =>
        hint.Target ? [StartOf(hint), PointOn(hint.Target), .. hint.Points] : [StartOf(hint), .. hint.Points];

    private void PlaceAt(Vector3 point) => Hand.Position = Raised(point);

    private Vector3 Raised(Vector3 point, bool keepDepth = false)
    {
        var raised = point + OffsetVector.Value;
        if (UseOwnerZ.Value || keepDepth) raised.z = Hand.Position.z;
        return raised;
    }

    private void RememberPose() => rest = (Hand.LocalScale, Quaternion.Euler(0, 0, Hand.EulerAngles.z));

    /// <summary>
    /// Sets the scale and angle of the hand. With a share of 0 they are those of the hidden hand, and with 1 those of the shown hand.
    /// </summary>
    private void Pose(float share)
    {
        Hand.LocalScale = Vector3.Lerp(rest.scale, ScaleVector.Value, share);
        Hand.Rotation = Quaternion.Lerp(rest.turn, Quaternion.Euler(0, 0, RotationAngle.Value), share);
    }

    private void SetHandAlpha(float alpha)
    {
        if (HandMaterial is { } material) material.Color = material.Color.WithAlpha(alpha);
    }

    /// <summary>Multiplies the alpha, so that a soft shadow stays soft and a hidden part stays hidden while the thing fades out.</summary>
    private void Fade(Renderer renderer, float factor, Color handColor)
    {
        if (renderer is RichTextBase { FontMaterial: var font })
        {
            foreach (var id in CaptionColors) font.SetColor(id, Faded(font.GetColor(id)));
            return;
        }
        if (renderer.SharedMaterial is not { } material) return;
        if (renderer.MainColor() is not { } own)
        {
            // The material of a vector picture has no colour, but the picture can still fade.
            if (renderer.HasShader("SVG")) Fading.SetAlpha(renderer, material.GetFloat(Looks.AlphaId) * factor);
            return;
        }
        // Some hands tint their wave and their ghost in the colour of the hand while all three fade out.
        var tint = rules.KeepsColor(material) ? own : handColor.WithAlpha(own.a);
        renderer.Tint(Faded(tint));

        Color Faded(Color present) => present.WithAlpha(present.a * factor);
    }

    /// <summary>Counts from 0 to 1 within the given real seconds, with one value for each frame.</summary>
    protected static IEnumerable<float> Shares(float seconds)
    {
        for (var time = 0f; time < seconds; time += Time.UnscaledDelta) yield return time / seconds;
        yield return 1;
    }
}
