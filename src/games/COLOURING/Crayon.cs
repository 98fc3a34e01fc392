using Kelvo.Engine;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A crayon or the eraser in the box. The child chooses a crayon with a tap, and the chosen crayon stands out of the row.
/// </summary>
public sealed class Crayon : Script
{
    private const float LiftSpeed = 600, TakenGrowth = 0.18f, BeforeTheBox = -8;

    public Color32 color = Color.White;
    public bool erases;
    public float lift = 44;

    /// <summary>The voice line that says the name of the crayon.</summary>
    public string line = "";

    private ContourAnalyzisSettings settings = null!;

    private bool IsTaken
    {
        get
        {
            if (settings.MarkerIsEraser != erases) return false;
            return erases || settings.MarkerColor == color;
        }
    }

    protected override void OnStart()
    {
        settings = ContourAnalyzisSettings.Instance!;
        GetComponent<Renderer>()!.Material!.Color = color;
    }

    protected override void OnUpdate()
    {
        var height = Mathf.MoveTowards(Transform.LocalPosition.y, IsTaken ? lift : 0, LiftSpeed * Time.Delta);
        // Each crayon is alone in its slot of the box, so its x is 0.
        Transform.LocalPosition = new(0, height, IsTaken ? BeforeTheBox : 0);
        // The slot grows instead of the crayon, because Wobble changes the crayon's own scale.
        var slot = Transform.Parent!;
        slot.LocalScale = Vector3.One * (1 + TakenGrowth * height / lift);
    }

    private void OnMouseDownMT()
    {
        settings.MarkerIsEraser = erases;
        if (!erases) settings.MarkerColor = color;
        Transform.Wobble();
        Audio.PlaySound("CLICK");
        Narrator.Remark(line);
    }
}
