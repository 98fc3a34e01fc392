using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Opens the page about the app behind a fade. There can be a page for each language, in a wide and in a tall version.</summary>
public class InfoButton : ViewButton
{
    /// <summary>The seconds for which the screen stays covered before the page is made.</summary>
    private const float Rest = 0.25f;

    public InfoButtonSettings infoSettings = new();

    private bool isOpening;

    protected override VornAppUIViewMode ViewMode => infoSettings.infoUIViewMode;

    public void OnAction()
    {
        isOpening = true;
        FadedSwitch.Run(infoSettings.fadingOutTime, infoSettings.fadingInTime, Open, rest: Rest);
    }

    /// <summary>
    /// Makes the page for the current language or, if there is none, the page for the app's default language. The result tells whether a
    /// page was made.
    /// </summary>
    public bool CreateUIView(SceneObject? parent)
    {
        var path = infoSettings.UriTemplates.SafeGet(State.currentLang, or: AppSettings.instance.ui.defaultLang);
        if (path == null) return false;
        if (Screen.Width < Screen.Height) path += AppConfig.PortraitOrientationAssetSuffix;
        if (Assets.Load<SceneObject>(path) is not { } template) return false;
        var view = parent ? Clone(template, parent) : Clone(template);
        view.Name = template.Name;
        MarkViewOpen(view);
        return true;
    }

    protected override void DoStart()
    {
        if (!infoSettings.parentUIView) infoSettings.parentUIView = State.uiContainer;
    }

    protected override bool DoBreakTouch() => isOpening || base.DoBreakTouch();

    protected override void DoTouch() => this.PassGate(OnAction);

    private void Open()
    {
        isOpening = false;
        // The button may have been destroyed during the fade.
        if (!this) return;
        var hasListener = Messenger.eventTable.GetValueOrDefault(AMEvents.cpCreateUIView) != null;
        if (infoSettings.customInfoUIView || !hasListener) CreateUIView(infoSettings.parentUIView);
        else Messenger.Dispatch(AMEvents.cpCreateUIView, infoSettings.parentUIView);
    }

    public sealed class InfoButtonSettings
    {
        private const string DefaultUri = "UI/InfoUIViewControl";

        /// <summary>
        /// If true, the button makes the page. If false, a listener on the event bus makes the page, and the button does it only when there
        /// is no listener.
        /// </summary>
        public bool customInfoUIView = true;
        public VornAppUIViewMode infoUIViewMode = VornAppUIViewMode.InfoView;
        public SceneObject? parentUIView;
        public float fadingOutTime = 0.5f, fadingInTime = 0.5f;

        [Authored] private VornAppUILangAndStringDictionary? _uriTemplates;

        public VornAppUILangAndStringDictionary UriTemplates
        {
            get
            {
                if (_uriTemplates.IsNullOrEmpty())
                    _uriTemplates = new() { [VornAppUILang.en] = DefaultUri, [VornAppUILang.ru] = DefaultUri };
                return _uriTemplates;
            }
            set => _uriTemplates = value;
        }

        public sealed class VornAppUILangAndStringDictionary : SerializableDictionaryBase<VornAppUILang, string>;
    }
}
