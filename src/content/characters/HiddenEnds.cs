using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The limbs of a character reach behind its torso and head, and the torso reaches behind the head, so that no gap opens when they turn.
/// These hidden ends would show through a faded character. While it is faded, its parts therefore have pictures without hidden ends.
/// </summary>
internal sealed class HiddenEnds(Transform body)
{
    private static readonly string[] PartsWithHiddenEnds = [Rig.ArmL, Rig.ArmR, Rig.LegL, Rig.LegR, Rig.Leaves, Rig.Tail, Rig.Torso];

    // Every character has a head, and a game fades the whole character. So the head tells whether the character is faded. The parts of a
    // character's shadow all have the same name, so the head is found by its picture.
    private readonly Renderer? head = body.GetComponentsInChildren<Picture>(includeInactive: true)
        .FirstOrDefault(picture => picture.Part == Rig.Head)?.GetComponent<Renderer>();
    private bool faded;

    public void FollowFade()
    {
        if (!head || head.SharedMaterial is not { } material || IsFaded(material) == faded) return;
        faded = !faded;
        foreach (var picture in body.GetComponentsInChildren<Picture>())
        {
            if (!PartsWithHiddenEnds.Contains(picture.Part) || picture.GetComponent<Renderer>() is not { } renderer) continue;
            var uncovered = faded ? picture.Drawing?.Uncovered(picture.Part, CoversOf(picture.Part)) : null;
            // For null, ShowTexture shows the usual picture of the part again.
            StandIn.ShowTexture(renderer, uncovered);
        }
    }

    private static string[] CoversOf(string part) => part == Rig.Torso ? [Rig.Head] : [Rig.Head, Rig.Torso];

    private static bool IsFaded(Material material)
    {
        const float opaque = 0.97f;
        if (material.Has(Looks.ColorId) && material.GetColor(Looks.ColorId).a < opaque) return true;
        return material.Has(Looks.AlphaId) && material.GetFloat(Looks.AlphaId) < opaque;
    }
}
