using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stops all sounds whose clip name contains a text. With <see cref="oneSoundOff"/> only the oldest of these sounds stops.
/// </summary>
[AlsoNamed("StopSounds")]
public sealed class QY_Mute_Sound : MachineAction
{
    public Var<string> nameSound = "";
    public Var<bool> oneSoundOff = new();

    public override void Enter()
    {
        SoundName(nameSound.Value);
        Finish();
    }

    public void SoundName(string name)
    {
        var matching = PlayingSounds.All.Where(source => source.Clip!.Name.Contains(name, StringComparison.Ordinal));
        PlayingSounds.Stop(oneSoundOff.Value ? matching.Take(1) : matching);
    }
}
