using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>A lorry for the foods of one colour. The colour is the lorry's tag. For each food that is loaded, a balloon appears.</summary>
public sealed class Pickup : Script
{
    /// <summary>The drawn parts of the lorry. They are drawn facing right.</summary>
    public Transform? shell;
    public Picture? paintwork;

    /// <summary>
    /// The children of <see cref="seats"/> are the places for the foods. Each place has a balloon in <see cref="balloons"/>.
    /// </summary>
    public Transform? seats, balloons;
    public bool facesLeft;

    private int taken;

    public int Capacity => seats?.ChildCount ?? 0;
    public bool Full => taken >= Capacity;

    /// <summary>The voice line that names the lorry's colour.</summary>
    public string ColourLine => SortedColours.LineOf(SceneObject.Tag);

    /// <summary>
    /// The value for the field Level of <see cref="FoodMovingToKuzov"/>. The loading space lies behind the cab. If the lorry faces left,
    /// the space is on the right side, which is level 2. Otherwise it is on the left side, which is level 1.
    /// </summary>
    public int LoadingLevel => facesLeft ? 2 : 1;

    protected override void OnWake()
    {
        if (!facesLeft) return;
        shell?.LocalScale = new(-1, 1, 1);
        // The eyes of the foods follow the child's finger. On mirrored seats, they would look to the wrong side. So the seats are moved,
        // but not mirrored.
        seats?.LocalPosition = seats.LocalPosition with { x = -seats.LocalPosition.x };
    }

    public void Paint(string colour)
    {
        SceneObject.Tag = colour;
        paintwork?.Show(paintwork.File, colour);
        foreach (var balloon in balloons?.GetComponentsInChildren<Picture>(includeInactive: true) ?? [])
            balloon.Show(balloon.File, "BALLOON_" + colour);
    }

    public void Load(SceneObject food)
    {
        if (Full || seats is null || balloons is null) return;
        food.Transform.SetParent(seats.GetChild(taken));
        food.Transform.MoveLocalTo(Vector3.Zero, 0.2f);
        food.Transform.ScaleTo(Vector3.One, 0.2f);

        var balloon = balloons.GetChild(taken);
        taken++;
        balloon.SceneObject.SetActive(true);
        balloon.LocalScale = new(0, 0, 1);
        balloon.ScaleTo(Vector3.One, 0.5f).With(Ease.OutBack).As(Wiggles.Resizing);
        Audio.PlaySound($"GAMES/PICKUPS/BALLOON_{taken}");
    }
}
