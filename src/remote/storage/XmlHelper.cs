using System.Xml;
using System.Xml.Serialization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public static class XmlHelper
{
    /// <summary>XML from outside must not make the reader open other files or addresses.</summary>
    private static readonly XmlReaderSettings Safe = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    public static T? FromXml<T>(string xml) where T : class
    {
        using var reader = XmlReader.Create(new StringReader(xml), Safe);
        return (T?)new XmlSerializer(typeof(T)).Deserialize(reader);
    }

    public static string? LoadResourceText(string filename) => Assets.Load<TextAsset>(filename)?.Text;

    /// <summary>Reads a file in the game's own data. The extension begins with its dot, as in ".xml".</summary>
    public static string LoadAsset(string filepath, string extension) => File.ReadAllText(Path.Join(Assets.Folder, filepath + extension));

    /// <summary>Throws an XmlException if the file is missing or is not valid XML.</summary>
    public static XmlDocument LoadResourceDocument(string filename)
    {
        var document = new XmlDocument { XmlResolver = null };
        using var reader = XmlReader.Create(new StringReader(LoadResourceText(filename) ?? ""), Safe);
        document.Load(reader);
        return document;
    }
}
