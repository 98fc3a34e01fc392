namespace Kelvo.ToolKit.Core;

/// <summary>Names, times and formats that hold for the whole app.</summary>
public static partial class AppConfig
{
    public const string ToolKitPrefsPrefix = "vnk_";
    public const string UIContainerName = "UIContainer";
    public const string AutoObjectPrefix = "_auto_";
    public const string UniLanguage = "uni";
    public const string UniLanguageAssetSuffix = "_uni";
    public const string AlphaTextureSuffix = "_Alpha";
    public const string MeshAssetSuffix = "_mesh";
    public const string PortraitOrientationAssetSuffix = "_P";
    public const string AppConfigContainer = "app-config";
    public const string AppCommunicationContainer = "app-communication";
    public const string AppFilesContainer = "app-files";

    /// <summary>The folder for the released app. Each of the three containers above has such a folder.</summary>
    public const string BuildModeContainer = "release";

    /// <summary>Seconds to wait before the services start.</summary>
    public const float TimeWaitRunServices = 1.0f;

    /// <summary>Seconds to wait while the app finishes.</summary>
    public const float TimeWaitFinishing = 0.2f;

    /// <summary>The version of a bundle consists of digits and dots.</summary>
    public const string BundleVersionPattern = @"^([\d\.]+)$";

    public const string DefaultProductName = "dummy";
    public const string CustomUrlAppPrefix = "id";
    public const string UtcDateTimeFormat = "yyyy.MM.dd HH:mm:ss.fff";

    /// <summary>The separate alpha texture goes to the first of these shader properties that the material has.</summary>
    public static readonly IReadOnlyList<string> AlphaTextureShaderProperties = ["_MainTex_Alpha", "_AlphaMap"];
}
