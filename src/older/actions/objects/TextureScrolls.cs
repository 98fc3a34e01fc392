using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Scrolls an object's texture by one step in y.</summary>
public class JD2_Tile : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = 0f;

    public override void Enter()
    {
        Scroll();
        Finish();
    }

    protected void Scroll() => sceneObject.Get<Renderer>()?.Material?.MainTextureOffset -= new Vector2(0, speed.Value);
}

/// <summary>
/// Scrolls a rolling pin's texture by one step each time the graph enters the state. The action never finishes, so the graph leaves the
/// state by an event. The sound of the object "KATAET" is on while the pin moves.
/// </summary>
public sealed class JD1_Tile : JD2_Tile
{
    private const int StillEntriesUntilSilence = 40;
    private const float RollingVolume = 0.5f;

    /// <summary>The pin's height when the state was entered the last time.</summary>
    public Var<float> Ypos = 0f;

    /// <summary>How often the state was entered while the pin stood still. The count does not begin again when the pin moves.</summary>
    public Var<int> Index = 0;
    public Var<bool> OffSound = false;

    private AudioSource? sound;

    public override void Enter()
    {
        Scroll();
        if (OffSound.Value || sceneObject.Value?.Transform.Position.y is not { } y) return;
        if (!sound) sound = Search.Find("KATAET")?.GetComponent<AudioSource>();
        if (Ypos.Value == y)
        {
            Index.Value++;
            if (Index.Value >= StillEntriesUntilSilence) sound?.Enabled = false;
            return;
        }
        Ypos.Value = y;
        if (!sound) return;
        sound.Enabled = true;
        sound.Volume = RollingVolume;
    }
}
