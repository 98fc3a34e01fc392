using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Keeps the rate and size of an object's particles at the values of two variables; their speed stays, in spite of the name. It never
/// finishes.
/// </summary>
public sealed class SetRateAndSpeed : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> emissionRate = 0f, size = 0f;

    private Particles? particles;

    public override void Enter() => particles = sceneObject.Get<Particles>();

    public override void Update()
    {
        if (particles)
        {
            particles.Rate = emissionRate.Value;
            particles.StartSize = size.Value;
        }
    }
}
