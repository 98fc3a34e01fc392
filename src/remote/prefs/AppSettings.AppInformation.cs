using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

public sealed class VornAppTypesAndStringDictionary : SerializableDictionaryBase<VornAppType, string>;

public sealed class VornAppTypeAndBoolDictionary : SerializableDictionaryBase<VornAppType, bool>;

public sealed partial class AppSettings
{
    /// <summary>
    /// The names, identifiers and versions of the app's editions. The properties read and write the values of the active edition.
    /// </summary>
    public sealed class AppInformation
    {
        private static readonly VornAppType[] Editions = [VornAppType.free, VornAppType.freemium, VornAppType.paid];

        /// <summary>Has no effect, but old files carry this table.</summary>
        public VornAppTypesAndStringDictionary? _appIds;
        [Authored] private VornAppTypesAndStringDictionary _productNames = [];
        [Authored] private VornAppType _activeAppType = VornAppType.paid;
        [Authored] private VornAppTypesAndStringDictionary _bundleVersions = [];
        [Authored] private bool _prerenderedIcon = true;
        [Authored] private VornAppTypesAndStringDictionary _shortBundleIds = [];
        [Authored] private VornAppTypesAndStringDictionary _prefixBundleId = [];
        [Authored] private string _appTag = "";
        [Authored] private VornAppTypesAndStringDictionary _googleProjectNumber = [];
        [Authored] private VornAppTypeAndBoolDictionary _splitBinary = [];

        public string? companyName => AppConfig.GetCompanyName();
        public VornAppType activeAppType { get => _activeAppType; set => _activeAppType = value; }
        public string activeAppTypeStr => _activeAppType.ToString();
        public bool prerenderedIcon { get => _prerenderedIcon; set => _prerenderedIcon = value; }

        /// <summary>The app's name in the maker's services.</summary>
        public string appTag { get => _appTag; set => _appTag = value; }

        public string productName
        {
            get => _productNames.SafeGet(_activeAppType, value: AppConfig.DefaultProductName);
            set => _productNames[_activeAppType] = value;
        }

        public string bundleVersion
        {
            get => _bundleVersions.SafeGet(_activeAppType, value: "1.0.0.0");
            set => _bundleVersions[_activeAppType] = GetAppVersion(value).ToString(4);
        }

        public string shortBundleId
        {
            get => Entry(_shortBundleIds, _activeAppType);
            set => _shortBundleIds[_activeAppType] = value;
        }
        public string prefixBundleId
        {
            get => Entry(_prefixBundleId, _activeAppType);
            set => _prefixBundleId[_activeAppType] = value;
        }
        public string googleProjectNumber
        {
            get => Entry(_googleProjectNumber, _activeAppType);
            set => _googleProjectNumber[_activeAppType] = value;
        }

        public bool splitBinary
        {
            get => SplitBinaries.SafeGet(_activeAppType);
            set => SplitBinaries[_activeAppType] = value;
        }

        /// <summary>
        /// Throws if the table of short identifiers has no entry for the active edition. <see cref="GetBundleIdentifier"/> does not throw
        /// then.
        /// </summary>
        public string bundleIdentifier => Identifier(prefixBundleId, shortBundleId);
        public string appId => bundleIdentifier;
        public string appUrlScheme => bundleIdentifier;

        /// <summary>The settings know only phones, so a desktop counts as an Android phone.</summary>
        public bool isAndroid => true;
        public int assetBundleCode => GetAssetBundleCode(GetAppVersion(bundleVersion));

        /// <summary>An empty table is first filled, so that the settings list every edition, and not only the active one.</summary>
        private VornAppTypeAndBoolDictionary SplitBinaries
        {
            get
            {
                if (_splitBinary.Count == 0) _splitBinary.SetValueForEnumKeys(false);
                return _splitBinary;
            }
        }

        public void UpdateAppTag(string tag) => appTag = tag;

        /// <param name="updatePlayerSettings">Has no effect.</param>
        public void UpdateBuildVersion(string newVersion, bool updatePlayerSettings = false) => bundleVersion = newVersion;

        // These two methods do the same as GetAppVersion and GetAppBundleCode.
        public Version GetVersion(string version) => GetAppVersion(version);
        public int GetBundleCode(Version version) => GetAppBundleCode(version);

        public static Version GetAppVersion(string version) => BuildVersion.Parse(version);
        public static int GetAppBundleCode(Version version) => BuildVersion.AppCode(version);
        public static int GetAppBundleCode(string version) => BuildVersion.AppCode(GetAppVersion(version));
        public static int GetAssetBundleCode(Version version) => BuildVersion.AssetCode(version);
        public static int GetAssetBundleCode(string version) => BuildVersion.AssetCode(version);

        public string GetPrefixBundleId(VornAppType appType) => Entry(_prefixBundleId, appType);
        public string GetLowerInvariantPrefixBundleId() => prefixBundleId.ToLowerInvariant();

        /// <summary>
        /// If no edition has an identifier yet, first gives one to every edition. <see cref="shortBundleId"/> does not do this.
        /// </summary>
        public string GetShortBundleId(VornAppType appType)
        {
            __InitShortBundlesId();
            return Entry(_shortBundleIds, appType);
        }

        /// <summary>An edition without an entry in the table of short identifiers counts as one with an empty identifier.</summary>
        public string GetBundleIdentifier(VornAppType appType)
        {
            var prefix = GetPrefixBundleId(appType);
            // SafeGet would add an entry to the empty table, and then GetShortBundleId would no longer fill the table with identifiers.
            if (_shortBundleIds.IsNullOrEmpty()) return Identifier(prefix, shortId: "");
            return Identifier(prefix, _shortBundleIds.SafeGet(appType, value: ""));
        }

        /// <summary>Tells whether one of this app's editions has the short identifier.</summary>
        public bool IsCurrentAppProduct(string shortBundleId)
        {
            __InitShortBundlesId();
            return Editions.Any(edition => _shortBundleIds.GetValueOrDefault(edition) == shortBundleId);
        }

        private void __InitShortBundlesId()
        {
            if (!_shortBundleIds.IsNullOrEmpty()) return;
            _shortBundleIds = [];
            foreach (var edition in Editions) _shortBundleIds[edition] = AppConfig.DefaultProductName + edition;
        }

        /// <summary>An empty short identifier is written as "*".</summary>
        private static string Identifier(string prefix, string shortId) => $"{prefix}.{shortId.Or("*")}";

        private static string Entry(VornAppTypesAndStringDictionary? map, VornAppType appType) =>
            map?.GetValueOrDefault(appType)
                ?? throw new KeyNotFoundException($"The app's settings say nothing about the edition {appType}");
    }
}
