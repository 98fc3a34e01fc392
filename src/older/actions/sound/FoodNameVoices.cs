using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Which of a character's names is meant.</summary>
public enum MuteTypes { FoodName, PersName, SizeName, Purity, ColorName }

/// <summary>Finds a character's names in the ancestors of the character's head. A missing ancestor gives null.</summary>
internal static class CharacterNames
{
    /// <summary>Gives "APPLE" for "APPLE_GREEN", and also for "APPLE(Clone)", the name of a copy.</summary>
    public static string? Stem(string? name) => name?.Split('_', '(')[0];

    /// <summary>Returns the character's root object, which lies two levels above the head.</summary>
    public static SceneObject? Root(SceneObject head) => head.Ancestor(2);

    public static string? Food(SceneObject head) => Stem(Root(head)?.Name);

    /// <summary>Gives "BANANA" for the old template "BANAN".</summary>
    public static string? Current(string? food) => food == null ? null : Stem(JW_OldNameComparer.ConvertToNew(food));

    /// <summary>
    /// Returns the tag of the animal's object. In the two oldest editions this object lies one level above the head, and in the newer
    /// editions four levels.
    /// </summary>
    public static string? Animal(SceneObject head, int levels) => head.Ancestor(levels)?.Tag.Replace("_ANIMALS/", "");

    /// <summary>
    /// The name of a clip can begin with the grammatical gender "HE", "SHE" or "IT", which a character has as its tag. A character without
    /// a tag counts as "HE".
    /// </summary>
    public static string OrHe(string tag) => tag == "Untagged" ? "HE" : tag;
}

/// <summary>
/// Says a character's name. The action runs on the character's head. Without a finish event, the action does not wait for the end of the
/// name.
/// </summary>
public abstract class FoodNameVoice : SoundAction
{
    public MuteTypes MuteType;
    public Var<float> speed = 1f;
    public string? finishEvent;

    private string name = "";

    protected virtual string Language => GameLanguage.Name;
    protected virtual float Speed => speed.Value;

    /// <summary>When true, the finish event comes after the name. When false, the finish event comes in the next frame.</summary>
    protected virtual bool WaitsForName => true;

    public override void Enter()
    {
        if (NameToSay() is { } said) name = said;
        var clip = Find(name, out var group);
        Audio.PlaySound(clip, volume: 1, speed: Speed, group_name: group);
        if (clip) ReportAfter(WaitsForName ? clip.Length : 0, finishEvent);
        else WithoutClip();
    }

    /// <summary>Returns the name to say. With null, the action says the same name as on the previous visit to the state.</summary>
    protected virtual string? NameToSay() => MuteType switch
    {
        MuteTypes.FoodName => CharacterNames.Food(Owner),
        MuteTypes.PersName => CharacterNames.Animal(Owner, levels: 4),
        _ => null,
    };

    protected virtual AudioClip? Find(string name, out string group) => JW_SoundLoader.GetAudioclip($"{Language}/{name}", out group);

    protected virtual void WithoutClip() => Finish();
}

/// <summary>Says the name of an animal or a food. The name of a food can include its size or colour.</summary>
public class JD1_WJ_PlayFoodName : FoodNameVoice
{
    /// <summary>The names of the clips for animals whose tags are Russian words. The clip of the cat is spelt KAT.</summary>
    private static readonly Dictionary<string, string> Animals = new()
    {
        ["ENOT"] = "RACCOON",
        ["KOT"] = "KAT",
        ["SOBAKA"] = "DOG",
        ["LEV"] = "LION",
        ["TIGR"] = "TIGER",
    };

    /// <summary>
    /// This action never reads the value. Only <see cref="JD2_WJ_PlayFoodName"/> does, and says it for <see cref="MuteTypes.Purity"/>.
    /// </summary>
    public Var<string> tag = "";

    protected override string? NameToSay() => MuteType switch
    {
        MuteTypes.FoodName => CharacterNames.Current(CharacterNames.Food(Owner)),
        MuteTypes.PersName => Owner.Ancestor(1)?.Tag is { } animal ? Animals.GetValueOrDefault(animal, animal) : null,
        MuteTypes.Purity => Purity(),
        _ => SizeOrColour(),
    };

    /// <summary>
    /// Gives "SHECLEAN" for a head with the tag "SHE" and a root with the tag "Clean", and "CLEAN" for a head without a tag.
    /// </summary>
    private string Purity()
    {
        var gender = Owner.Tag == "Untagged" ? "" : Owner.Tag;
        return gender + CharacterNames.Root(Owner)?.Tag.ToUpperInvariant();
    }

    /// <summary>
    /// Gives "SHEBIG" for a head with the tag "SHE" and a root with the tag "BIG_1", and "HEBIG" for a head without a tag.
    /// </summary>
    private string SizeOrColour() => CharacterNames.OrHe(Owner.Tag) + CharacterNames.Stem(CharacterNames.Root(Owner)?.Tag);
}

/// <summary>
/// Says a character's name in the language of a global variable. When there is no clip for the name, the action looks for a clip with "HE"
/// before the name.
/// </summary>
public sealed class JD2_WJ_PlayFoodName : JD1_WJ_PlayFoodName
{
    protected override string Language => Globals.Get<string>("JD2/GameLang");

    protected override string? NameToSay() => MuteType switch
    {
        MuteTypes.PersName => CharacterNames.Animal(Owner, levels: 1),
        // In spite of its name, Purity says the gender here.
        MuteTypes.Purity => CharacterNames.OrHe(tag.Value),
        _ => base.NameToSay(),
    };

    protected override AudioClip? Find(string name, out string group) => JW_SoundLoader.GetNameClip($"{Language}/{name}", out group);
}

/// <summary>Says the name of a food or animal at normal speed, and does not wait for the end of the name.</summary>
public sealed class JD3_WJ_PlayFoodName : FoodNameVoice
{
    protected override float Speed => 1;
    protected override bool WaitsForName => false;

    protected override void WithoutClip()
    {
        Log.Info("Dont find clip");
        ReportAfter(0, finishEvent);
    }
}

/// <summary>Says the name of a food or animal in the language of a global variable.</summary>
public sealed class WJ_PlayFoodName : FoodNameVoice
{
    protected override string Language => Globals.Get<string>("Omnix/GameLang");
}

/// <summary>
/// Says the name of a food and does not wait for the end of the name. The food's name is the name of the action's own object.
/// </summary>
public sealed class JW_COO_PlayFoodNameByTag : FoodNameVoice
{
    protected override bool WaitsForName => false;

    protected override string? NameToSay() => MuteType == MuteTypes.FoodName ? CharacterNames.Stem(Owner.Name) : base.NameToSay();
}
