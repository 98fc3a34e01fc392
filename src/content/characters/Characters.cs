using System.Runtime.CompilerServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Foods and animals by id. Each drawing in the two folders is a character. A character's templates have no files: they are made from its
/// id.
/// </summary>
public static class Characters
{
    public const string FoodPictures = "Pictures/Characters/", AnimalPictures = "Pictures/Animals/";

    /// <summary>
    /// The id of every animal. The ids are written out, because each character that loads is looked up here, and reading the folder each
    /// time would be slow.
    /// </summary>
    public static readonly string[] Animals = ["TIGER", "MONKEY", "DOG", "KAT", "LION", "PANDA", "RACCOON"];

    /// <summary>The id of every food that is drawn, in name order.</summary>
    public static string[] Foods => [.. Assets.PathsIn(FoodPictures).Select(path => path[FoodPictures.Length..])];

    /// <summary>The result is null for an unknown id.</summary>
    public static SceneObject? Template(string id) => Assets.Load<SceneObject>("Prefabs/" + id);

    /// <summary>What to load in advance, so that every character appears without a delay.</summary>
    public static string[] Files => [.. Foods.Concat(Animals).Select(id => "Prefabs/" + id), FaceParts.Drawing];

    /// <summary>Makes a live character at its parent's origin. Returns null for an unknown id.</summary>
    public static SceneObject? Create(string id, Transform? parent = null) => Template(id) is { } template ? Copy(template, parent) : null;

    /// <summary>The copy keeps the template's name, because voices and games recognise a character by its name.</summary>
    public static SceneObject Copy(SceneObject template, Transform? parent = null)
    {
        var copy = EngineObject.Clone(template, parent);
        copy.Name = template.Name;
        return copy;
    }

    internal static string PictureOf(string id) => (Animals.Contains(id) ? AnimalPictures : FoodPictures) + id;

    internal static string TagOf(string id) => Animals.Contains(id) ? "_ANIMALS/" + id : FoodGroups.TagOf(id);

    [ModuleInitializer]
    internal static void Register()
    {
        Derive(FoodPictures, "Food", "_FOOD", "FOOD");
        Derive(AnimalPictures, "Animal", "_ANIMALS", "ANIMALS", "PERS");
    }

    /// <summary>
    /// Makes a template for each drawing. The template lies in the folder "Prefabs", and again in the given subfolders, because some games
    /// look for it there.
    /// </summary>
    private static void Derive(string pictures, string rig, params string[] subfolders) => AssetKinds.Derive(pictures, id =>
    [
        ($"Prefabs/{id}.yaml", $$"""{ template: Prefabs/{{rig}}, name: {{id}}, with: { Character: { id: {{id}} } } }"""),
        .. subfolders.Select(folder => ($"Prefabs/{folder}/{id}.yaml", $"template: Prefabs/{id}")),
    ]);
}
