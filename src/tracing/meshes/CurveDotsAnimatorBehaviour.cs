using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Marches the dots along a stroke, and shows only those near the point that the child has reached.</summary>
public sealed class CurveDotsAnimatorBehaviour : Script
{
    /// <summary>The length along the stroke that the dots cover in a second.</summary>
    public const float Speed = 50;

    /// <summary>
    /// The dots show fully from the child's point to this length ahead of it. Outside that stretch they fade over half this length.
    /// </summary>
    public const float OneAlphaLength = 150;

    /// <summary>The local z of the dots, which lies a little in front of their group.</summary>
    private const float DotDepth = -0.01f;

    private RenderedBackgroundSettings renderedSettings = null!;
    private DrawingCurve drawingCurve = null!;

    /// <summary>Converts a length along the stroke to the position that the curve's formula needs.</summary>
    private Engine.Curve lengthCurve = null!;

    /// <summary>Tells how visible a dot is at a length along the stroke.</summary>
    private Engine.Curve dotsAlphaCurve = null!;
    private List<Dot> dots = [];
    private float curveLength;

    public static void AnimateDots(RenderedBackgroundSettings renderedSettings, DrawingCurve drawingCurve, SceneObject dotsParent,
        Engine.Curve dotCurve, Engine.Curve lengthCurve)
    {
        var animator = dotsParent.AddComponent<CurveDotsAnimatorBehaviour>();
        var group = dotsParent.Transform.GetChild(0);
        animator.renderedSettings = renderedSettings;
        animator.drawingCurve = drawingCurve;
        animator.dotsAlphaCurve = dotCurve;
        animator.lengthCurve = lengthCurve;
        animator.curveLength = drawingCurve.Curve.length;
        var spacing = animator.curveLength / group.ChildCount;
        animator.dots =
            [.. group.Children.Select((dot, i) => new Dot(dot.SceneObject, spacing * i, dot.GetComponent<Renderer>()!.Material!))];
    }

    public void UpdateDotPosition(Dot dot, float delta)
    {
        dot.Length += delta;
        if (dot.Length > curveLength) dot.Length -= curveLength;
        SetDotAlpha(dot, dot.Length);
        SetDotTransform(dot.Length, dot.SceneObject.Transform);
    }

    public void SetDotAlpha(Dot dot, float length)
    {
        const float ramp = OneAlphaLength / 2;
        var ahead = length - drawingCurve.Progress * curveLength;
        var outside = MathF.Max(-ahead, ahead - OneAlphaLength);
        var visibility = Mathf.Clamp01(1 - outside / ramp);
        var color = Color.Lerp(renderedSettings.dotsColorStart, renderedSettings.dotsColorEnd, length / curveLength);
        dot.Material.Color = color.WithAlpha(color.a * visibility * dotsAlphaCurve.Evaluate(length));
    }

    public void SetDotTransform(float length, Transform dot)
    {
        var point = BezierMath.PointAtLength(drawingCurve.Curve, lengthCurve, length);
        var nextPoint = BezierMath.PointAtLength(drawingCurve.Curve, lengthCurve, length + 1);
        dot.LocalPosition = new(point.x, point.y, DotDepth);
        dot.LocalRotation = MeshGenerator.UpAlong(nextPoint - point);
    }

    protected override void OnUpdate()
    {
        foreach (var dot in dots) UpdateDotPosition(dot, Time.Delta * Speed);
    }

    public sealed class Dot(SceneObject sceneObject, float length, Material material)
    {
        public readonly SceneObject SceneObject = sceneObject;
        public readonly Material Material = material;

        /// <summary>How far along the stroke the dot lies.</summary>
        public float Length = length;
    }
}
