using Kelvo.Engine;
using Kelvo.ToolKit.Presets;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Lists the shapes of screens that the app knows, and tells which shape can replace another.</summary>
public interface IAspectsRangesData
{
    List<AspectData> Aspects { get; }

    /// <summary>
    /// The shapes of tablets. If a preset stores no position for one of them, it uses the position for the nearest shape before it in this
    /// list.
    /// </summary>
    List<AspectRatioType> TabletsGroup { get; }

    /// <summary>The same kind of list as <see cref="TabletsGroup"/>, for phones.</summary>
    List<AspectRatioType> PhonesGroup { get; }
}

public class AspectsRangesData : DataAsset, IAspectsRangesData
{
    public List<AspectData> Aspects { get; set; } = [];
    public List<AspectRatioType> TabletsGroup { get; set; } = [];
    public List<AspectRatioType> PhonesGroup { get; set; } = [];
}
