using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Each part of the dough shows the sign of a sauce in turn, and the child brings the bottle with that sign.</summary>
public sealed class PourSauce : KitchenStep
{
    private const float BottleGap = 205, BottleSize = 1.25f;

    public SceneObject bottles = null!, sign = null!;

    /// <summary>The colour of each bottle's sauce.</summary>
    public List<Color> colors = [];
    public Var<SceneObject?> layer = new();

    /// <summary>If the number of sauces is 0, the pizza has one part, and any bottle is right.</summary>
    public Var<int> sauceCount = 0, bottleCount = 1;

    /// <summary>The bottle on which the finger has come down in this frame.</summary>
    private Transform? Touched => Pressed?.Transform is { } thing && thing.Parent == bottles.Transform ? thing : null;

    protected override IEnumerator Steps()
    {
        Transform[] offered = [.. bottles.Transform.Children.Take(bottleCount.Value)];
        foreach (var (i, bottle) in offered.Index())
        {
            bottle.LocalPosition = bottle.LocalPosition with { x = (i - (offered.Length - 1) / 2f) * BottleGap };
            GrowIn(bottle, BottleSize);
        }
        // The bottles keep their places, but the child is asked for them in a random order.
        Rng.Shuffle(offered);
        for (var i = 0; i < Math.Max(1, sauceCount.Value); i++)
            yield return StartRoutine(Fill(layer.Value!.Transform.GetChild(i), offered[i % offered.Length]));
        // The last bottle is still on its way back.
        yield return Wait.Until(() => !Array.Exists(offered, Tweens.Any));
        foreach (var bottle in offered) ShrinkAway(bottle);
        // The toppings appear at the same place, so the stage waits until the bottles are gone.
        yield return Wait.Seconds(0.25f);
    }

    private IEnumerator Fill(Transform part, Transform asked)
    {
        if (sauceCount.Value > 0) Ask(part, asked);
        while (true)
        {
            // The hint hand points at the wanted thing. While the child carries a bottle, nothing is wanted.
            Want(asked.SceneObject);
            while (Touched is not { } touched || IsTappedAgain(touched)) yield return null;
            var bottle = Touched!;
            wanted = null;
            // The bottle may still be on its way back from the pizza.
            Tweens.Complete(bottle);
            var home = bottle.Position;
            yield return Carry(bottle);
            if (Finger.IsBrokenOff)
            {
                PutBack(bottle, home);
                continue;
            }
            Remember(bottle);
            var pours = sauceCount.Value == 0 || bottle == asked;
            if (pours) yield return StartRoutine(Pour(bottle, part));
            else Answers.Wrong(sign);
            PutBack(bottle, home);
            if (pours) yield break;
        }
    }

    private void Ask(Transform part, Transform bottle)
    {
        part.SceneObject.SetActive(true);
        Tint(part, colors[bottle.SiblingIndex].WithAlpha(0.3f));
        sign.GetComponentInChildren<Picture>(includeInactive: true)!.Show("Games/PICCA/SIGNS", bottle.Name);
        sign.Transform.Position = part.Position with { z = sign.Transform.Position.z };
        GrowIn(sign.Transform);
    }

    private IEnumerator Pour(Transform bottle, Transform part)
    {
        var color = colors[bottle.SiblingIndex];
        bottle.TurnTo(new Vector3(0, 0, -140), 0.3f);
        var aboveLeft = part.Position + new Vector3(-110, 130);
        yield return bottle.MoveTo(aboveLeft with { z = bottle.Position.z }, 0.3f);
        Audio.PlaySound("GAMES/PICCA/SQUIRT");
        sign.SetActive(false);
        GrowIn(part);
        Tint(part, color);
        // WJ_SetSousCount has moved the highlight away from its part. It belongs right in front of the part.
        var highlight = part.GetChild(0);
        highlight.LocalPosition = new(0, 0, -1);
        highlight.SceneObject.SetActive(true);
        yield return bottle.PunchPosition(new(20, -30), 0.5f, vibrations: 6);
        AnswerRight(part.SceneObject);
        bottle.TurnTo(Vector3.Zero, 0.3f);
    }
}
