using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sets the rate and the size of an object's particles in each frame. Values that the graph leaves out stay as they are. In spite of the
/// action's name, the speed of the particles does not change. The action never finishes.
/// </summary>
public sealed class SetRateAndSpeed : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> emissionRate = new(), size = new();

    private Particles? particles;

    public override void Enter() => particles = sceneObject.Get<Particles>();

    public override void Update()
    {
        if (particles)
        {
            particles.Rate = emissionRate.Or(particles.Rate);
            particles.StartSize = size.Or(particles.StartSize);
        }
    }
}
