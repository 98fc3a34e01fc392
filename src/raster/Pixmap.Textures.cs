/*
 * Turns an engine texture into a map, with the element type deciding which of two pixel readers
 * supplies the array.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    /// <summary>Copies a texture's pixels. The elements must be Color or Color32.</summary>
    public static explicit operator Pixmap<T>(Texture tex)
    {
        if (tex is RenderTexture) throw new InvalidCastException($"\"{tex.Name}\" keeps its pixels on the graphics card");
        var w = tex.Width;
        var h = tex.Height;
        // The compiler knows no conversion from Color[] to T[], so the cast goes through object.
        if (typeof(T) == typeof(Color)) return new((T[])(object)tex.GetPixels(), w, h);
        if (typeof(T) == typeof(Color32)) return new((T[])(object)tex.GetPixels32(), w, h);
        throw new ArgumentException($"Texture->{typeof(T).Name} conversion was not defined");
    }
}
