using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores the clip at a path below "Sounds/". The path of a spoken clip begins with a language. When this language lacks the clip, the
/// action stores the English clip. When English lacks the clip too, the action stores null.
/// </summary>
[AlsoNamed("JD3_WJ_GetAudioClip")]
public class WJ_GetAudioClip : MachineAction
{
    public Var<string> clipName = "";
    public Var<AudioClip?> storeClip = new();

    public override void Enter()
    {
        storeClip.Value = Find(clipName.Value);
        Finish();
    }

    protected virtual AudioClip? Find(string name) => Assets.Load<AudioClip>($"Sounds/{name}") ?? JW_SoundLoader.GetAudioclip(name);
}

/// <summary>Looks for a clip in the resources first, then in the voice bundle, and then for the English clip.</summary>
public sealed class JD2_WJ_GetAudioClip : WJ_GetAudioClip
{
    protected override AudioClip? Find(string name) =>
        Assets.Load<AudioClip>($"Sounds/{name}")
            ?? WJExtensions.GetSoundFromAssetBundle($"Sounds/{name}")
            ?? JW_SoundLoader.GetAudioclip(name);
}

/// <summary>Stores the clip that the sound loader finds. When the language lacks the clip, the loader gives the English clip.</summary>
public sealed class QZ_GetAudioClip : WJ_GetAudioClip
{
    protected override AudioClip? Find(string name) => JW_SoundLoader.GetAudioclip(name);
}

/// <summary>Stores the named clip of the folder "Shop". In spite of the action's name, nothing is drawn at random.</summary>
public sealed class ShopGetRandSound : WJ_GetAudioClip
{
    protected override AudioClip? Find(string name) => Assets.Load<AudioClip>($"Shop/{name}");
}

/// <summary>
/// Puts a clip and its mixer group on an object's audio source. The source is disabled meanwhile and then enabled again, so that a source
/// that plays on enabling starts the new clip.
/// </summary>
public class JD1_JW_SetAudioClip : MachineAction
{
    public OwnerVar owner = new();
    public Var<string> audioClipPath = "";

    public override void Enter()
    {
        SetClip(alwaysEnable: false);
        Finish();
    }

    protected void SetClip(bool alwaysEnable)
    {
        if (owner.Get<AudioSource>() is not { } source) return;
        var enable = alwaysEnable || source.Enabled;
        source.Enabled = false;
        source.Clip = JW_SoundLoader.GetAudioclip(audioClipPath.Value, out var group);
        source.Group = VornAudioMixer.GetGroup(group);
        source.Enabled = enable;
    }
}

/// <summary>Puts a clip and its mixer group on an object's audio source, and enables the source even if it was off.</summary>
public sealed class JD2_JW_SetAudioClip : JD1_JW_SetAudioClip
{
    public string? finishEvent;

    public override void Enter()
    {
        SetClip(alwaysEnable: true);
        Send(finishEvent);
        Finish();
    }
}

/// <summary>
/// Builds the paths "a/bc" from all combinations of the texts in the three arrays, and logs each path that has no clip. The action never
/// finishes.
/// </summary>
public sealed class CheckSoundExist : MachineAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();
    public ArrayVar<string> arr = new(), arr2 = new(), arr3 = new();

    public override void Enter()
    {
        var paths = from a in arr.Items from b in arr2.Items from c in arr3.Items select $"{a}/{b}{c}";
        foreach (var path in paths)
            if (!Assets.Load<AudioClip>($"Sounds/{path}")) Log.Info(path);
    }
}
