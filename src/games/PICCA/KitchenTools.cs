using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The place where the dishes wait, just outside the window, and the place to which they go. The first place depends on the window's shape.
/// For a shape without a place of its own, <see cref="startPos"/> stays as the scene sets it.
/// </summary>
[AlsoNamed("DishPlaces")]
public sealed class ZJ_PizzaPlatePos : Script
{
    public Vector3 startPos, endPos, startiPhonex, start18x9, start16x9, start16x10, start3x2, start4x3, start1520x720;

    protected override void OnWake()
    {
        var place = PlaceFor(Camera.Main?.Aspect);
        if (place != Vector3.Zero) startPos = place;
    }

    private Vector3 PlaceFor(float? aspect) => aspect switch
    {
        >= 2.16f => startiPhonex,
        >= 2.1f => start1520x720,
        >= 2 => start18x9,
        >= 1.7f => start16x9,
        >= 1.6f => start16x10,
        >= 1.49f => start3x2,
        _ => start4x3,
    };
}

/// <summary>Stores the two places of the dishes.</summary>
[AlsoNamed("GetDishPlaces")]
public sealed class ZJ_GetPlateStartEndPos : InstantAction
{
    public OwnerVar plateBox = new();
    public Var<Vector3> startPos = new(), endPos = new();

    protected override void Work()
    {
        if (plateBox.Get<ZJ_PizzaPlatePos>() is { } places)
        {
            startPos.Value = places.startPos;
            endPos.Value = places.endPos;
        }
    }
}

/// <summary>Rolls the owner up and down with the tilt, for as long as the state lasts.</summary>
[AlsoNamed("RollWithTilt")]
public sealed class Picca_accelerometer : MachineAction
{
    /// <summary>How far the owner moves in a frame when the tilt is 1.</summary>
    private const float FullStep = 30;

    public Var<float> Y = new();
    public Var<bool> Stop = false;

    public override void Update()
    {
        Y.Value = Input.Acceleration.y;
        if (!Stop.Value) Owner.Transform.Translate(new(0, Input.Acceleration.y * FullStep));
    }
}

/// <summary>Shows the flour when a clip's event calls for it.</summary>
[AlsoNamed("FlourOnCue")]
public sealed class QV_AcrivateFlour : Script
{
    public SceneObject? go;

    public void On(ClipEvent animEvent) => go?.SetActive(true);
}

/// <summary>Plays the sound of the rolling pin while the pin moves fast.</summary>
[AlsoNamed("RollingPinSound")]
public sealed class QV_PICCA_Skalka : Script
{
    private const float FastStep = 5;

    public Vector3 ownPos, lastOwnPos;
    public AudioSource? audioSource;

    // A hidden pin is put back to its first place. It has not rolled there.
    protected override void OnEnable() => lastOwnPos = Transform.Position;

    protected override void OnStart()
    {
        audioSource = GetComponent<AudioSource>();
        ownPos = Transform.Position;
        lastOwnPos = Transform.Position;
    }

    protected override void OnUpdate()
    {
        ownPos = Transform.Position;
        if (Vector3.Distance(ownPos, lastOwnPos) > FastStep && audioSource is { Playing: false }) audioSource.Play();
        lastOwnPos = ownPos;
    }
}
