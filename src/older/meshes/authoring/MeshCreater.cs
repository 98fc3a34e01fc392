using System.Buffers.Binary;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Does nothing.</summary>
public sealed class Mesh_Handler : Script;

/// <summary>Marks a picture for authoring tools. The CreateMesh commands do nothing in the game.</summary>
public sealed class MeshCreater : Script
{
    /// <summary>The first 24 bytes of a PNG file end with the width and the height, which take four bytes each.</summary>
    private const int HeaderLength = 24;

    private static ReadOnlySpan<byte> PngSignature => [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    public static void CreateMesh(SceneObject go) { }
    public void CreateMesh() { }

    /// <summary>
    /// For authoring tools: reads the size of a picture from the header of its file. Width and height are −1 when the file cannot be read.
    /// </summary>
    internal static bool GetPNGTextureSize(string pathToPNG, out float width, out float height)
    {
        width = -1;
        height = -1;
        Span<byte> header = stackalloc byte[HeaderLength];
        try
        {
            using var file = File.OpenRead(pathToPNG);
            // A file that ends earlier counts as if zeros followed.
            file.ReadAtLeast(header, header.Length, throwOnEndOfStream: false);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException) { return false; }

        if (!header.StartsWith(PngSignature))
        {
            // The message is misspelt on purpose.
            EngineConsole.Warning("Error! Texture os NOT png format!");
            return false;
        }
        width = BinaryPrimitives.ReadInt32BigEndian(header[^8..]);
        height = BinaryPrimitives.ReadInt32BigEndian(header[^4..]);
        return true;
    }
}
