using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

public sealed class VornAppUILangAndBoolDictionary : SerializableDictionaryBase<VornAppUILang, bool>;

public sealed partial class AppSettings
{
    /// <summary>Settings of the languages, the interface's resource folders, the click sound and the screen's sleep.</summary>
    public sealed class UISettings
    {
        /// <summary>
        /// A table of supported languages with at least this many entries counts as complete. When the format of the table was made, there
        /// were 19 languages.
        /// </summary>
        public const int langCount = 19;
        private const string DefaultClick = "SingleClick";

        [Authored] private bool _isMultiLang = true;
        [Authored] private VornAppUILang _defaultLang = VornAppUILang.en;
        [Authored] private VornAppUILangAndBoolDictionary? _supportedLang;
        [Authored] private string _clickName = DefaultClick;

        /// <summary>The value −2 keeps the system's own setting.</summary>
        public int sleepTimeout = -2;

        public bool isMultiLang
        {
            get => _isMultiLang;
            set
            {
                _isMultiLang = value;
                // The default of a game in several languages is English.
                if (value) _defaultLang = VornAppUILang.en;
            }
        }

        /// <summary>The value none is never accepted. If isMultiLang is on, only a supported language is accepted.</summary>
        public VornAppUILang defaultLang
        {
            get => _defaultLang;
            set
            {
                if (!_isMultiLang)
                {
                    if (value != VornAppUILang.none) _defaultLang = value;
                    return;
                }
                var isSupported = supportedLang.GetValueOrDefault(value);
                if (isSupported && value != VornAppUILang.none)
                {
                    _defaultLang = value;
                    return;
                }
                // The misspelt text comes from older builds, and tools may search the log for it.
                EngineConsole.Error($"AppSettings:DefaultLang: '{value}' is not suppoerted lang!".WithTime());
            }
        }

        public string defaultLangStr => _defaultLang.ToString();

        /// <summary>
        /// The setter accepts only a table in the original format, with exactly <see cref="langCount"/> entries. But a settings file can
        /// hold a table of any size. The getter completes a table that has fewer entries: English becomes supported, and the added
        /// languages are not supported.
        /// </summary>
        public VornAppUILangAndBoolDictionary supportedLang
        {
            get
            {
                if (_supportedLang is not { Count: >= langCount }) _supportedLang = Complete(_supportedLang ?? []);
                return _supportedLang;
            }
            set
            {
                if (value is { Count: langCount }) _supportedLang = value;
            }
        }

        // Each of these values can be read under two names.
        public string uriHome => AppConfig.HomeUrl;
        public string UrlHome => uriHome;
        public string uriTexts => "UI/Texts/";
        public string UriTexts => uriTexts;
        public string uriTextures => "UI/Textures/";
        public string UriTextures => uriTextures;
        public string uriSounds => "UI/Sounds/";
        public string UriSounds => uriSounds;

        public string clickName { get => _clickName; set => _clickName = value.Or(DefaultClick); }
        public string uriClick => uriSounds + _clickName;

        private static VornAppUILangAndBoolDictionary Complete(VornAppUILangAndBoolDictionary table)
        {
            foreach (var language in Enum.GetValues<VornAppUILang>()) table.TryAdd(language, false);
            table[VornAppUILang.en] = true;
            return table;
        }
    }
}
