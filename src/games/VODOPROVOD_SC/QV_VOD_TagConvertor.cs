using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Replaces the three-letter code of a shape by the name of the shape. Any other text stays.</summary>
[AlsoNamed("GetShapeName")]
public sealed class QV_VOD_TagConvertor : InstantAction
{
    public Var<string> tag = new();

    protected override void Work() => tag.Value = tag.Value switch
    {
        // The code "DIA" stands for a rhombus. The name "DIAMOND" belongs to the pentagon.
        "SQU" => "KVADRAT",
        "SEM" => "MESYAC",
        "OVA" => "OVAL",
        "DIA" => "ROMB",
        "CIR" => "KRUG",
        "HEX" => "HEXAGON",
        "REC" => "PRYAMOUG",
        "HEA" => "SERDCE",
        "TRA" => "TRAPEZE",
        "TRI" => "TREUG",
        "PEN" => "DIAMOND",
        var other => other,
    };
}
