using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stops the name of the character that it sits on, or in the other modes the clip of a given name.</summary>
[AlsoNamed("JD1_WJ_MuteSound", "JD2_WJ_MuteSound", "JD3_WJ_MuteSound")]
public sealed class WJ_MuteSound : MachineAction
{
    public Var<string> SoundName = "";
    public MuteTypes MuteType;

    public override void Enter()
    {
        var name = MuteType switch
        {
            MuteTypes.PersName => CharacterNames.Animal(Owner, levels: 4),
            MuteTypes.FoodName => CharacterNames.Food(Owner),
            _ => null,
        };
        if (name != null) SoundName.Value = name;
        PlayingSounds.Stop(SoundName.Value);
        // The food of an old template is spoken by its present name, so the clip of that name is stopped too.
        if (MuteType == MuteTypes.FoodName && CharacterNames.Current(name) is { } current) PlayingSounds.Stop(current);
        Finish();
    }
}

/// <summary>Stops the clips of the listed names.</summary>
public sealed class ZJ_MuteSoundByName : MachineAction
{
    public List<Var<string>> SoundName = [];

    public override void Enter()
    {
        foreach (var name in SoundName) PlayingSounds.Stop(name.Value);
        Finish();
    }
}

/// <summary>Stops every sound of the sound manager.</summary>
public sealed class ZJ_MuteAllSounds : MachineAction
{
    public override void Enter()
    {
        PlayingSounds.Stop(PlayingSounds.All);
        Finish();
    }
}

/// <summary>Stops the clips whose name contains a text, or only the oldest of them.</summary>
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
