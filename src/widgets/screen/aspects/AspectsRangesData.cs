using Kelvo.Engine;
using Kelvo.ToolKit.Presets;

namespace Kelvo.ToolKit.Widgets;

/// <summary>The shapes that screens are sorted into, and which stand in for each other.</summary>
public interface IAspectsRangesData
{
    List<AspectData> Aspects { get; }

    /// <summary>Each falls back to those before it, the nearest first.</summary>
    List<AspectRatioType> TabletsGroup { get; }
    List<AspectRatioType> PhonesGroup { get; }
}

public class AspectsRangesData : DataAsset, IAspectsRangesData
{
    public List<AspectData> Aspects { get; set; } = [];
    public List<AspectRatioType> TabletsGroup { get; set; } = [];
    public List<AspectRatioType> PhonesGroup { get; set; } = [];
}
