using System.Buffers.Binary;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Keeps a downloaded bundle to data: pictures, texts, and clips and scripts that move its own objects. Its templates are read as plain
/// text before anything is built from them, since building already runs the code of the components that they name.
/// </summary>
internal static partial class PromoBundleCheck
{
    private const int MostFiles = 200, MostBytes = 8 << 20, MostObjects = 500, MostPixelsAcross = 4096;

    private static readonly string[] Kinds = [".yaml", ".clip.yaml", ".material.yaml", ".mesh.yaml", ".svg", ".png"];
    private static readonly string[] ObjectKeys = ["name", "active", "at", "turn", "scale", "with", "children"];

    private static readonly string[] Components =
    [
        nameof(Picture), nameof(RichText), nameof(MeshFilter), nameof(MeshRenderer), nameof(SpriteRenderer), nameof(Animation),
        nameof(ScenarioPlayer), nameof(AdaptToScreenSize), nameof(BannerRichTextLangAdaptator),
    ];

    /// <summary>Null without a template of that name; throws with the reason when the bundle is refused. Runs on any thread.</summary>
    public static SceneObject? Load(Bundle bundle, string name)
    {
        CheckFiles([.. bundle.Files]);
        if (bundle.Load<SceneObject>(name) is not { } template) return null;
        // The banner's close button will hang below the root, so nothing of the bundle may reach from there.
        Require(!template.GetComponent<Animation>(), "the root must not be animated");
        foreach (var animation in template.GetComponentsInChildren<Animation>(includeInactive: true))
            foreach (var state in animation) CheckClip(state.Clip);
        foreach (var player in template.GetComponentsInChildren<ScenarioPlayer>(includeInactive: true))
            CheckScript(player.source_code, template.Transform);
        return template;
    }

    private static void CheckFiles(AssetFile[] files)
    {
        Require(files.Length <= MostFiles, "it has too many files");
        var bytes = 0L;
        var objects = 0;
        foreach (var file in files)
        {
            Require(Kinds.Contains(file.Extension), $"{file} is no kind of file that a promo needs");
            var content = file.Bytes();
            Require((bytes += content.Length) <= MostBytes, "it is too large");
            if (file.Extension == ".png") Require(IsSmallPng(content), $"{file} is no PNG of a usable size");
            if (file.Extension == ".yaml") Require((objects += CheckObject(file.Yaml())) <= MostObjects, "it has too many objects");
        }
    }

    /// <summary>A small file can unpack into a picture that fills the memory; its header tells.</summary>
    private static bool IsSmallPng(ReadOnlySpan<byte> png) =>
        png.Length > 24 && png[1..].StartsWith("PNG"u8) && png[12..].StartsWith("IHDR"u8)
        && Math.Max(BinaryPrimitives.ReadUInt32BigEndian(png[16..]), BinaryPrimitives.ReadUInt32BigEndian(png[20..])) <= MostPixelsAcross;

    /// <summary>Answers the number of objects in the tree.</summary>
    private static int CheckObject(YamlNode node)
    {
        var count = 1;
        foreach (var (key, value) in node.Entries)
        {
            Require(ObjectKeys.Contains(key.Text), $"{key.Place}: \"{key}\" is not allowed");
            if (key.Text == "children") count += value.Items.Sum(CheckObject);
            if (key.Text != "with") continue;
            foreach (var (component, fields) in value.Entries)
            {
                var isButton = component.Text == nameof(BoxCollider) && node["name"]?.Text == CrossConstants.BannerOpenAppLinkName;
                Require(isButton || Components.Contains(component.Text), $"{component.Place}: \"{component}\" is not allowed");
                CheckValues(fields);
            }
        }
        return count;
    }

    /// <summary>Paths from the scene's root or the parent would be looked up later, wherever the copy then stands.</summary>
    private static void CheckValues(YamlNode node)
    {
        Require(!OutsidePath().IsMatch(node.Text ?? ""), $"{node.Place}: \"{node}\" leads out of the template");
        foreach (var item in node.Items) CheckValues(item);
        foreach (var (key, value) in node.Entries)
            if (key.Text != "text") CheckValues(value);
    }

    private static void CheckClip(Clip clip)
    {
        Require(clip.Events.Count == 0, $"the clip {clip.Name} calls methods");
        foreach (var track in clip.Tracks)
            Require(Look().IsMatch(track.Member) && !track.Path.Contains("..") && !OutsidePath().IsMatch(track.Path),
                $"the clip {clip.Name} must not change \"{track.Path} {track.Member}\"");
    }

    private static void CheckScript(TextWithFields script, Transform root)
    {
        foreach (var line in script.lines) Require(ScriptLine().IsMatch(line), $"the script line \"{line.Trim()}\" is not allowed");
        Require(script.objects.All(thing => thing is SceneObject own && own.Transform != root && own.Transform.IsChildOf(root)),
            "a script names something that is not below its template's root");
    }

    private static void Require(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidDataException(otherwise);
    }

    [GeneratedRegex(@"^\s*(/|parent|asset )")]
    private static partial Regex OutsidePath();

    [GeneratedRegex(@"^((at|turn|scale)(\.[xyz])?|active|material\._\w+(\.[rgbaxyzw])?)\z")]
    private static partial Regex Look();

    /// <summary>A command with plain words and numbers, so no variables, then the objects that it is about.</summary>
    [GeneratedRegex(@"^\s*((\*?anim|wait|setactive|show|hide|end)( +(\w+|([LSTP]=|From=)?-?[0-9.]+(:[0-9.]+)?))*)?( *\x03&object=[0-9]+\x02)*\s*\z",
        RegexOptions.NonBacktracking)]
    private static partial Regex ScriptLine();
}
