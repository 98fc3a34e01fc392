using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

// These values tell how the pictures' data was derived. Scenes contain the values, but the game does not use them.
public sealed partial class ContourAnalyzisSettings
{
    public const float SkinDistancePower = 4, SkinSmoothingFactor = 0.5f;
    public const int SkinSmoothingPasses = 10;

    public bool CanBuildDerivatvies, GeneratePoints, GenerateMetadataViz, ForceRebuild;
    public bool OverwriteMesh = true, OverwriteTexMat = true, OverwriteMetadata = true, GenerateDistanceFields = true;
    public string[] IgnoreTags = ["EXCLUDE_CONTOUR", "EditorOnly", "MainCamera", "GameController"];
    public int IgnoreLayers, FillingThinningPasses = 2, SkeletonMaxResolution = 64;
    public float DilationRadius = 64, DashMinSize = 75, DashScale = 0.0125f, DashFactor = 0.4f, MetadataDistancePoints = 100;
    public float SkeletonCapResolutionFactor = 4, SkeletonSizeToTextureSize = 0.5f, DistanceFieldDownsample = 1, DownsampleThreshold = 1;
    public Material? FrameMaterial, DerivativeMaterial;
}
