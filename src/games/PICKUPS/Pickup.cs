using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>A lorry for the foods of one colour, which is its tag. Each food that takes a seat brings it a balloon.</summary>
public sealed class Pickup : Script
{
    /// <summary>All that is drawn of it, facing right.</summary>
    public Transform? shell;
    public Picture? paintwork;

    /// <summary>Their children are the places for the foods, and a balloon for each place.</summary>
    public Transform? seats, balloons;
    public bool facesLeft;

    private int taken;

    public int Capacity => seats?.ChildCount ?? 0;
    public bool Full => taken >= Capacity;

    /// <summary>The voice line that names its colour.</summary>
    public string ColourLine => SortedColours.LineOf(SceneObject.Tag);

    /// <summary>The level for which <see cref="FoodMovingToKuzov"/> finds the body on the side where this lorry has it.</summary>
    public int LoadingLevel => facesLeft ? 2 : 1;

    protected override void OnWake()
    {
        if (!facesLeft) return;
        shell?.LocalScale = new(-1, 1, 1);
        // The seats are moved, not mirrored, so that the foods still look where the finger is.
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
        balloon.ScaleTo(Vector3.One, 0.5f).With(Ease.OutBack);
        Audio.PlaySound($"GAMES/PICKUPS/BALLOON_{taken}");
    }
}
