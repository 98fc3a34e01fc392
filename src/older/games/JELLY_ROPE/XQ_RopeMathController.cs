using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lays the particles of its object along a curve, with colours from black to red. The bend of the curve moves towards a target.
/// </summary>
[Needs(typeof(Particles))]
public sealed class XQ_RopeMathController : Script
{
    private const int Fewest = 10, Most = 100;
    private const float Increment = 0.1f;

    public int resolution = Fewest;
    public float powOfCurvature = 1;

    /// <summary>The bend, which is the height of the curve at x = 1 in hundredths of a unit. In spite of the name it is no angle.</summary>
    public int rotationDegrees;

    /// <summary>The wanted bend, and the change of the bend in a second.</summary>
    public int rotationTarget, speed;

    /// <summary>These three have no effect.</summary>
    public float length = 1, powOfLengthChanging = 1;
    public int maxLength = 1000;

    private Particle[] points = [];

    private Particles Effect => field ??= GetComponent<Particles>()!;

    public void CreatePoints()
    {
        if (resolution is < Fewest or > Most)
        {
            // This is Russian for "The resolution is out of range and was set to the least".
            EngineConsole.Warning("Разрешение вышло за границы, сброшено в минимум.", this);
            resolution = Fewest;
        }
        points = new Particle[resolution];
    }

    protected override void OnStart() => CreatePoints();

    protected override void OnUpdate()
    {
        if (resolution != points.Length) CreatePoints();
        for (var i = 0; i < points.Length; i++)
        {
            var x = Increment * i;
            var at = new Vector3(x, MathF.Pow(x, powOfCurvature) * rotationDegrees / 100, 0);
            points[i] = new() { position = at, startColor = new Color(x, 0, 0, 1), startSize = Increment, lifetime = 1 };
        }
        Effect.SetParticles(points);
        // The bend is cut to a whole number in every frame, so it never rises if it gains less than 1 per frame.
        rotationDegrees = (int)Mathf.MoveTowards(rotationDegrees, rotationTarget, speed * Time.Delta);
    }
}
