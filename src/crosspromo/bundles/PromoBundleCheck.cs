using System.Buffers.Binary;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Refuses downloaded bundles that contain more than pictures, texts and animations. An animation may only change objects of its own
/// bundle. The files are first checked as plain text, since loading an object already runs the code of its components.
/// </summary>
internal static partial class PromoBundleCheck
{
    private const int MostFiles = 200, MostBytes = 8 << 20, MostObjects = 500, MostTextLength = 2000;
    private const int MostPixelsAcross = 4096, MostPixels = 16 << 20, MostEntries = 20, MostLetters = 2000, MostDifferentLetters = 300;

    private const string Command = @"\*?anim|wait|setactive|show|hide|end", Word = @"\w+";

    /// <summary>A number such as "2.5", "L=3", "From=-1" or "1:2".</summary>
    private const string Number = "([LSTP]=|From=)?-?[0-9.]+(:[0-9.]+)?";

    /// <summary>A reference to an object, as <see cref="TextWithFields"/> writes it.</summary>
    private const string Reference = @"\x03&object=[0-9]+\x02";

    private static readonly string[] Kinds = [".yaml", ".clip.yaml", ".material.yaml", ".mesh.yaml", ".svg", ".png"];
    private static readonly string[] ObjectKeys = ["name", "active", "at", "turn", "scale", "with", "children"];

    private static readonly Type[] Components =
    [
        typeof(Picture), typeof(RichText), typeof(MeshFilter), typeof(MeshRenderer), typeof(SpriteRenderer), typeof(Animation),
        typeof(ScenarioPlayer), typeof(AdaptToScreenSize), typeof(BannerRichTextLangAdaptator),
    ];

    /// <summary>
    /// Returns null when the bundle has no template of that name. Throws when the bundle is refused. Any thread may call this method.
    /// </summary>
    public static SceneObject? Load(Bundle bundle, string name)
    {
        // The bundle counts as refused until PromoTrial accepts it. If reading it crashes the game, or if the bundle has no such template,
        // the bundle stays refused.
        BundleCache.Refuse(bundle.Name, CrossBundleLoader.hashSet);
        CheckFiles([.. bundle.Files]);
        if (bundle.Load<SceneObject>(name) is not { } template) return null;
        // The game will attach the banner's close button to the root. What moves or stretches the root could hide the button.
        Require(!template.GetComponent<Animation>(), "the root must not be animated");
        Require(!template.GetComponent<AdaptToScreenSize>(), "the root must not be stretched");
        foreach (var animation in template.GetComponentsInChildren<Animation>(includeInactive: true))
            foreach (var state in animation) CheckClip(state.Clip);
        foreach (var player in template.GetComponentsInChildren<ScenarioPlayer>(includeInactive: true))
            CheckScript(player.source_code, template.Transform);
        CheckCaptions(template.GetComponentsInChildren<RichText>(includeInactive: true));
        // CheckFiles has counted the pixels of each whole drawing. Here the parts of the drawings are counted, because each part that is
        // shown gets a further texture of its own.
        var pictures = template.GetComponentsInChildren<Picture>(includeInactive: true);
        var parts = pictures.Select(picture => picture.Content).OfType<PicturePart>().Distinct();
        Require(parts.Sum(part => PixelsOf(part.Texture)) <= MostPixels, "its pictures are too large");
        return template;
    }

    private static void CheckFiles(AssetFile[] files)
    {
        Require(files.Length <= MostFiles, "it has too many files");
        // Even a small download can unpack into files or pictures that fill the memory, so both are limited.
        Require(files.Sum(file => file.Size) <= MostBytes, "it is too large");
        var pixels = 0L;
        var objects = 0;
        foreach (var file in files)
        {
            Require(Kinds.Contains(file.Extension), $"{file} is no kind of file that a promo needs");
            if (file.Extension is ".png" or ".svg") pixels += PixelsOf(file) ?? throw Refusal($"{file} is no picture of a usable size");
            if (file.Extension == ".yaml") objects += CheckObject(file.Yaml());
            Require(pixels <= MostPixels, "its pictures are too large");
            Require(objects <= MostObjects, "it has too many objects");
        }
    }

    private static long? PixelsOf(AssetFile file)
    {
        if (file.Extension == ".png") return PixelsOf(file.Bytes());
        return file.Load(file.Path, typeof(Texture)) is Texture drawing ? PixelsOf(drawing) : null;
    }

    private static long PixelsOf(Texture texture) => (long)texture.Width * texture.Height;

    /// <summary>Reads the size from the header, without unpacking the picture.</summary>
    private static long? PixelsOf(ReadOnlySpan<byte> png)
    {
        if (png.Length <= 24 || !png[1..].StartsWith("PNG"u8) || !png[12..].StartsWith("IHDR"u8)) return null;
        var width = BinaryPrimitives.ReadUInt32BigEndian(png[16..]);
        var height = BinaryPrimitives.ReadUInt32BigEndian(png[20..]);
        return Math.Max(width, height) <= MostPixelsAcross ? (long)width * height : null;
    }

    /// <summary>Checks the object and its children. Returns the number of objects.</summary>
    private static int CheckObject(YamlNode node)
    {
        var count = 1;
        foreach (var (key, value) in node.Entries)
        {
            Require(ObjectKeys.Contains(key.Text), $"{key.Place}: \"{key}\" is not allowed");
            if (key.Text == "children") count += value.Items.Sum(CheckObject);
            if (key.Text != "with") continue;
            // The game puts copies of the scripts' objects into the open scene, where a picture would cover the game.
            var isScript = value[nameof(ScenarioPlayer)] != null;
            var isEmpty = value.Entries.Count == 1 && node["children"] == null;
            Require(!isScript || isEmpty, $"{key.Place}: the object of a script must be empty");
            foreach (var (component, fields) in value.Entries)
            {
                // The button that opens the store needs a collider, so that it can be touched. No other object may have one.
                var isTouchArea = component.Text == nameof(BoxCollider) && node["name"]?.Text == CrossConstants.BannerOpenAppLinkName;
                var isAllowed = isTouchArea || Components.Any(type => type.Name == component.Text);
                Require(isAllowed, $"{component.Place}: \"{component}\" is not allowed");
                Require(!fields.IsList, $"{component.Place}: only one {component} is allowed");
                CheckValues(fields);
            }
        }
        return count;
    }

    /// <summary>
    /// Refuses paths that begin with "/" or "parent", since they could lead to the game's own objects, and paths that begin with "asset",
    /// since they lead to the game's templates.
    /// </summary>
    private static void CheckValues(YamlNode node)
    {
        Require(!OutsidePath().IsMatch(node.Text ?? ""), $"{node.Place}: \"{node}\" leads out of the template");
        Require(node.Items.Count + node.Entries.Count <= MostEntries, $"{node.Place}: the {node} is too long");
        foreach (var item in node.Items) CheckValues(item);
        foreach (var (key, value) in node.Entries)
        {
            Require(value.Text is not { Length: > MostTextLength }, $"{value.Place}: the text is too long");
            // A text is only shown, so it may look like a path.
            if (key.Text != "text") CheckValues(value);
        }
    }

    private static void CheckCaptions(RichText[] captions)
    {
        var letters = captions.SelectMany(caption => caption.Text.EnumerateRunes()).ToArray();
        // Drawing a new letter takes time, and a place in the texture that the letters of all captions share.
        var areFew = letters.Length <= MostLetters && letters.Distinct().Count() <= MostDifferentLetters;
        Require(areFew, "its captions have too many letters");
        // A caption writes its letters into its material. If that were a material of a game, the game would lose its colours.
        var shaders = captions.Select(caption => caption.SharedMaterial?.Shader.Name);
        var areForText = shaders.All(shader => shader is RichTextBase.ShaderName or RichTextBase.MobileShaderName);
        Require(areForText, "a caption needs a text shader");
    }

    private static void CheckClip(Clip clip)
    {
        Require(clip.Events.Count == 0, $"the clip {clip.Name} calls methods");
        foreach (var track in clip.Tracks)
        {
            // The paths of a clip are followed when it plays. By then the template has a parent in the game, and ".." could lead there.
            var leadsOutside = track.Path.Contains("..") || OutsidePath().IsMatch(track.Path);
            var isAllowed = AllowedMember().IsMatch(track.Member) && !leadsOutside;
            Require(isAllowed, $"the clip {clip.Name} must not change \"{track.Path} {track.Member}\"");
        }
    }

    private static void CheckScript(TextWithFields script, Transform root)
    {
        foreach (var line in script.lines) Require(ScriptLine().IsMatch(line), $"the script line \"{line.Trim()}\" is not allowed");
        Require(script.objects.All(IsBelowRoot), "a script names something that is not below its template's root");

        bool IsBelowRoot(EngineObject? thing) => thing is SceneObject own && own.Transform != root && own.Transform.IsChildOf(root);
    }

    private static void Require(bool holds, string otherwise)
    {
        if (!holds) throw Refusal(otherwise);
    }

    private static InvalidDataException Refusal(string why) => new(why);

    [GeneratedRegex(@"^\s*(/|parent|asset )")]
    private static partial Regex OutsidePath();

    [GeneratedRegex(@"^((at|turn|scale)(\.[xyz])?|active|material\._\w+(\.[rgbaxyzw])?)\z")]
    private static partial Regex AllowedMember();

    /// <summary>
    /// A command with its words and numbers, then references to objects. All of this may be missing, as in an empty line. Variables are not
    /// allowed.
    /// </summary>
    [GeneratedRegex($@"^\s*(({Command})( +({Word}|{Number}))*)?( *{Reference})*\s*\z", RegexOptions.NonBacktracking)]
    private static partial Regex ScriptLine();
}
