/*
 * Looks up a fixed set of shaders by name, all together and no later than the first read of a
 * property, and keeps the results, so that later reads search for nothing.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The shaders that code switches to.</summary>
public static class Shaders
{
    public static Shader Picture { get; } = Named("KelvoUber/RGBA/TC/Blend: Alpha");
    public static Shader PictureWithAlphaTexture { get; } = Named("KelvoUber/RGB+A/TC/Blend: Alpha");
    public static Shader Silhouette { get; } = Named("KelvoUber/RGBA/TC/Color: Silhouette Alpha");
    public static Shader SilhouetteWithAlphaTexture { get; } = Named("KelvoUber/RGB+A/TC/Color: Silhouette Alpha");
    public static Shader Hue { get; } = Named("KelvoUber/RGB+A/TC/Color: HSV");
    public static Shader Outline { get; } = Named("KelvoUber/RGB+A/TC/Compose: Outline");
    public static Shader Fade { get; } = Named("Unlit/AlphaSelfIllumWithFade");
    public static Shader AddedColor { get; } = Named("Unlit/AndroidTransparentTovan");
    public static Shader Darken { get; } = Named("BlendMode/Darken");
    public static Shader VectorAlpha { get; } = Named("SVG/Complex/Alpha");
    public static Shader VectorAtlasAlpha { get; } = Named("SVG/LinearAtlas/Alpha");
    public static Shader VectorColor { get; } = Named("SVG/Complex/Colorize");
    public static Shader VectorFlat { get; } = Named("SVG/Color");

    /// <summary>
    /// A missing shader throws inside the static initializers, so callers get a
    /// TypeInitializationException with this one as its inner exception. One wrong name disables
    /// the whole class: without "SVG/Color", reading Picture fails too, and later reads fail again
    /// without a new search.
    /// </summary>
    private static Shader Named(string name) => Shader.Find(name) ?? throw new ArgumentException($"There is no shader \"{name}\"");
}
