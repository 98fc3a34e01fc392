using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Speaks one of the newest games' instructions. With <see cref="dontPlayFromAction"/> the action only stores the folder and the name of
/// the instruction.
/// </summary>
public sealed class QX_PathToIntrodactionSound : MachineAction
{
    public enum Sound
    {
        Advice_clean_car, Advice_gas_station, Advice_make_cookie, Advice_phone_side, Advice_phone_side_letter, Advice_press_car,
        Advice_superhero_jump, Advice_superhero_shoot, Advice_tablet_side, Advice_tablet_side_letter, Advice_tort,
    }

    public Sound sound;
    public Var<bool> waitForEnd = false, dontPlayFromAction = false;
    public Var<string> name = new(), path = new();

    private readonly JD4_WJ_PlaySoundByName playSound = new();

    private static string Folder => $"{GameLanguage.Name}/_INSTRUCTIONS/";

    public override void Enter()
    {
        // The source may still play the sound of an earlier visit, and this visit must not wait for that sound.
        playSound.audioSource = null;
        if (dontPlayFromAction.Value)
        {
            path.Value = Folder;
            name.Value = sound.ToString();
        }
        // A missing clip is allowed here. The check comes first, because Do would log a warning about a missing clip.
        else if (JW_SoundLoader.GetAudioclip(Folder + sound)) Do(sound);
        if (!waitForEnd.Value || !playSound.audioSource) Finish();
    }

    /// <summary>If other code calls <see cref="Do"/> meanwhile, the action waits for the end of that instruction.</summary>
    public override void Update()
    {
        if (playSound.audioSource is not { Playing: true }) Finish();
    }

    public void Do(Sound instruction) => playSound.DoPlaySound(Folder, instruction.ToString());
}
