namespace Kelvo.Engine;

/// <summary>
/// Reads a material, which is written as <c>shader</c>, <c>queue</c>, <c>keywords</c>, <c>tags</c>, and <c>values</c> by property name.
/// </summary>
internal static class MaterialFile
{
    public static Material Read(AssetFile file)
    {
        var node = file.Yaml();
        var reader = AuthoredReader.ForAsset();
        var written = node["shader"] ?? throw node.Error("\"shader\" is missing");
        var shader = Shader.Find(written.Text ?? "") ?? throw written.Error($"there is no shader \"{written}\"");
        var material = new Material(shader) { Name = file.Name };
        foreach (var (key, value) in node.Entries)
        {
            try
            {
                switch (key.Text)
                {
                    case "shader": break;
                    case "queue": material.Queue = reader.Read<int>(value); break;
                    case "keywords": foreach (var word in reader.Read<string[]>(value)!) material.EnableKeyword(word); break;
                    case "tags": foreach (var (name, text) in value.Entries) material.SetTag(name.Text!, reader.Read<string>(text)!); break;
                    case "values": ReadValues(material, value); break;
                    default: throw key.Error($"a material has no \"{key.Text}\"");
                }
            }
            catch (AuthoringException e) { AuthoredReader.Report(e); }
        }
        return material;
    }

    private static void ReadValues(Material material, YamlNode values)
    {
        foreach (var (key, value) in values.Entries)
        {
            try
            {
                if (!material.Has(key.Text!)) throw key.Error($"the shader \"{material.Shader.Name}\" has no \"{key.Text}\"");
                Set(material, key.Text!, value);
            }
            catch (AuthoringException e) { AuthoredReader.Report(e); }
        }
    }

    /// <summary>
    /// The value is a number, a colour, a vector, the path of a picture, or a map with <c>texture</c>, <c>offset</c> and <c>scale</c>.
    /// </summary>
    private static void Set(Material material, string name, YamlNode value)
    {
        if (value.IsMap)
        {
            if (value["texture"] is { } texture) Set(material, name, texture);
            if (value["offset"] is { } offset) material.SetTextureOffset(name, AuthoredReader.ForAsset().Read<Vector2>(offset));
            if (value["scale"] is { } scale) material.SetTextureScale(name, AuthoredReader.ForAsset().Read<Vector2>(scale));
            // A picture that is tiled or shifted goes on beyond its edges.
            material.GetTexture(name)?.Wrap = TextureWrap.Repeat;
        }
        else if (value.IsList)
        {
            var parts = ValueReaders.Vector(value, 2, 3, 4);
            material.SetVector(name, new(parts[0], parts[1], parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3)));
        }
        // Without quotation marks, the # of a colour begins a comment, and the value is empty.
        else if (value.IsEmpty) throw value.Error("a value is missing; a colour stands in quotation marks");
        else if (Color.TryParse(value.Text, out var color)) material.SetColor(name, color);
        else if (LooksLikeNumber(value.Text!)) material.SetFloat(name, ValueReaders.Number(value));
        else material.SetTexture(name, (Texture?)AuthoredReader.ForAsset().ReadObject(value, typeof(Texture)));
    }

    /// <summary>
    /// A misspelt number such as "1,5" also looks like a number. The error then speaks of a number, and not of a missing picture.
    /// </summary>
    private static bool LooksLikeNumber(string text)
    {
        // A text with a slash is the path of a picture, even if it begins and ends with a digit.
        if (text.Contains('/')) return false;
        var unsigned = text.TrimStart('-', '.');
        return unsigned != "" && char.IsAsciiDigit(unsigned[0]) && char.IsAsciiDigit(unsigned[^1]);
    }
}
