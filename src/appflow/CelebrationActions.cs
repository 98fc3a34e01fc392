using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Picks a start below the screen, away from the previous one, and a goal above the screen.</summary>
public sealed class Omnix_FanfaresControl : InstantAction
{
    private const int MostDraws = 100;

    public Var<Vector3> resultPosition = new(), moveToPos = new();
    public Var<float> distsance = 0f;

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var (centre, half) = (camera.Transform.Position, camera.HalfView());
        Vector3 Draw() => centre + new Vector3(Rng.Range(-half.x, half.x), -1.7f * half.y, Rng.Range(2f, 15f));

        var place = Draw();
        for (var draws = 1; draws < MostDraws && Vector3.Distance(place, resultPosition.Value) <= distsance.Value; draws++) place = Draw();
        resultPosition.Value = place;
        moveToPos.Value = new(place.x * Rng.Range(0.7f, 1.3f), centre.y + 1.2f * half.y, place.z);
    }
}
