using Kelvo.Engine;

namespace JD2;

/// <summary>Brings its object to a local scale along an easing curve, then removes itself.</summary>
public sealed class ScaleToByTime : Script
{
    public Vector3 destinationScale = Vector3.One;
    public float time;
    public EaseCurvesFunctions.EaseType easeType;

    private float elapsed;
    private Vector3 startScale;

    protected override void OnEnable()
    {
        elapsed = 0;
        startScale = Transform.LocalScale;
    }

    /// <summary>The code that adds this script may change the object's scale afterwards, so the scale is read again at the start.</summary>
    protected override void OnStart() => OnEnable();

    protected override void OnUpdate()
    {
        if (time <= 0 || elapsed > time)
        {
            Transform.LocalScale = destinationScale;
            Destroy(this);
            return;
        }
        var curve = EaseCurvesFunctions.GetMethod(easeType);
        Transform.LocalScale = EaseCurvesFunctions.EaseForVector(startScale, destinationScale, elapsed / time, curve);
        elapsed += Time.Delta;
    }
}
