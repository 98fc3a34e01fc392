using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>The baked data of one picture.</summary>
public sealed class ContourDerivativeInfo
{
    public const string CURRENT_VERSION = "2014-02-28";

    /// <summary>
    /// The main texture of this material holds the contour. If the material is null, the child paints anywhere on the screen.
    /// </summary>
    public Material? DstMat;
    public List<Material?> DstFrames = [];

    /// <summary>
    /// The slope of the distance fields, multiplied by the width (x) and the height (y) of the picture. If a field rises by 2 from pixel to
    /// pixel, and the picture is 800 pixels wide, x is 1600.
    /// </summary>
    public Vector2 MaskDFSize;
    public bool GenerateDistanceFields;
    public BytesAsset? MetadataFile;

    /// <summary>The saved painting's file is named after this path. If the path is left out, the file is named after the object.</summary>
    public string SrcPath = "";
    public float PixelsPerCmOverride = -1;

    /// <summary>True for an object that shows its source picture and is never painted.</summary>
    public bool UseSource;

    /// <summary>
    /// True if a script paints the picture in <see cref="MostCommonColor"/>. The strokes are then not smoothed, the painting is not saved,
    /// and the game does not measure how much is painted.
    /// </summary>
    public bool ReproductionMode;
    public Color32 MostCommonColor;

    // These values tell how the data was derived. Scenes contain the values, but the game does not use them.
    public string? Version;
    public Mesh? DstMesh;
    public Bounds DstBounds, SrcBounds;
    public Vector2 DstPivot, DstPivotOffset, SrcPivot;
    public Rect DstRect;
    public ContourDrawable? drawable;
    public float DilationRadius, DashMinSize, DashScale, DashFactor, SkeletonCapResolutionFactor, DistanceFieldDownsample;
    public float DilationRadiusTweak = 1, DashMinSizeTweak = 1, DashScaleTweak = 1, DashFactorTweak = 1, DistanceFieldDownsampleTweak = 1;
    public int SkeletonMaxResolution, SkeletonMaxResolutionOverride = -1;
    public AssetWeakref? _SrcMesh, _SrcMat;
    public TextureAssetInfo? SrcTexInfo;
    public List<TextureAssetInfo> SrcFrameInfos = [];
    public bool GeneratePoints, ForceRebuild, UsedSource = true;
    [Authored] private bool initialized;

    private ContourMetadata? metadata;
    private BytesAsset? parsedFile;

    /// <summary>
    /// The metadata is null if there is no file or if the file is broken. Setting null forgets the file. Setting any other value does
    /// nothing, because the metadata always comes from the file.
    /// </summary>
    public ContourMetadata? Metadata
    {
        get
        {
            if (parsedFile == MetadataFile) return metadata;
            parsedFile = MetadataFile;
            metadata = Parse(parsedFile);
            return metadata;
        }
        set
        {
            if (value == null) MetadataFile = null;
        }
    }

    // The game does not use the members from here to SkeletonMaxResolution_New.
    public bool IsInitialized => initialized;
    public bool DashDependsOnRadius => DashScale / DashScaleTweak >= 1;
    public Mesh? SrcMesh { get => (_SrcMesh ??= new()).Asset as Mesh; set => (_SrcMesh ??= new()).Asset = value; }
    public Material? SrcMat { get => (_SrcMat ??= new()).Asset as Material; set => (_SrcMat ??= new()).Asset = value; }

    public int SkeletonMaxResolution_New(ContourAnalyzisSettings settings) =>
        SkeletonMaxResolutionOverride > 0 ? SkeletonMaxResolutionOverride : settings.SkeletonMaxResolution;

    /// <summary>The keyword VECTOR_ON tells a shader that the material's texture holds distance fields and not a plain picture.</summary>
    public static void SetVectorKeyword(Material material, bool enable)
    {
        material.SetKeyword("VECTOR_ON", enable);
        material.SetKeyword("VECTOR_OFF", !enable);
    }

    public void SetVectorKeyword(Material material) => SetVectorKeyword(material, GenerateDistanceFields);

    private static ContourMetadata? Parse(BytesAsset? file)
    {
        try { return file ? ContourMetadata.FromBytes(file.Bytes) : null; }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            EngineConsole.Error($"The contour data \"{file!.Name}\" is broken: {e.Message}");
            return null;
        }
    }
}
