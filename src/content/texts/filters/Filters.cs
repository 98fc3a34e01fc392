using Kelvo.Engine;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Sets the caption's font size.</summary>
public sealed class FontSizeFilter : RichTextFilter<FontSizeFilter.Data>
{
    public sealed class Data
    {
        public float FontSize;
    }

    public override string FilterTitle => "Font size filter";

    public override void Apply(RichTextBase caption, Data data)
    {
        caption.FontSize = data.FontSize;
        caption.Rebuild();
    }
}

/// <summary>Gives plain strike-through tags a colour of their own.</summary>
public sealed class StrikeColorInTagFilter : RichTextFilter<StrikeColorInTagFilter.Data>
{
    public sealed class Data
    {
        public Color color;
    }

    public override string FilterTitle => nameof(StrikeColorInTagFilter);

    public override void Apply(RichTextBase caption, Data data)
    {
        caption.Text = caption.Text.Replace("<s>", $"<s color=#{Byte(data.color.r):X2}{Byte(data.color.g):X2}{Byte(data.color.b):X2}>");
        caption.Rebuild();
    }

    private static int Byte(float channel) => Mathf.RoundToInt(Mathf.Clamp01(channel) * 255);
}

/// <summary>Outlines the letters of the caption. Other captions with the same font do not change.</summary>
public sealed class TextOutlineFilter : RichTextFilter<TextOutlineFilter.Data>
{
    private static readonly int OutlineColor = Shader.PropertyId("_OutlineColor"), OutlineWidth = Shader.PropertyId("_OutlineWidth");

    public sealed class Data
    {
        public Color Color = Color.Magenta;

        /// <summary>The width of the outline, from 0 to 1.</summary>
        public float Size;
    }

    public override string FilterTitle => "Text outline filter";

    public override void Apply(RichTextBase caption, Data data)
    {
        var material = caption.FontMaterial;
        material.EnableKeyword("OUTLINE_ON");
        material.SetColor(OutlineColor, data.Color);
        material.SetFloat(OutlineWidth, data.Size);
        caption.Rebuild();
    }
}
