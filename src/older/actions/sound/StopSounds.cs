using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stops the sound that says a character's name, when the action runs on the character's head and the type is FoodName or PersName. With
/// the other types, the action stops the clip named in <see cref="SoundName"/>.
/// </summary>
[AlsoNamed("JD1_WJ_MuteSound", "JD2_WJ_MuteSound", "JD3_WJ_MuteSound")]
public sealed class WJ_MuteSound : MachineAction
{
    public Var<string> SoundName = "";
    public MuteTypes MuteType;

    public override void Enter()
    {
        var name = MuteType switch
        {
            // The object four levels above the head has the animal's name as its tag.
            MuteTypes.PersName => CharacterNames.Animal(Owner, levels: 4),
            MuteTypes.FoodName => CharacterNames.Food(Owner),
            _ => null,
        };

        // Other actions may read the name from the variable.
        if (name != null) SoundName.Value = name;
        PlayingSounds.Stop(SoundName.Value);
        // The name may be an old one, such as "BANAN". The voice then says the present name, so the clip of that name stops too.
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
