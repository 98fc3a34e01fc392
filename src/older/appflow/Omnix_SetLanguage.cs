using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// A language menu whose buttons are named after their languages. A picked language changes the texts at once, and the app's language when
/// the menu closes.
/// </summary>
public sealed class Omnix_SetLanguage : Script
{
    /// <summary>The event bus sends this event with the picked button.</summary>
    public const string PickEvent = "SET_NEW_LANG";

    private static readonly Color Selected = new(0.627f, 0, 1), Unselected = new(0.243f, 0.709f, 1);

    public string selectedLanguage = "", previousLanguage = "", startLanguage = "";
    public RichTextBase? textComponent;
    public SceneObject? textSceneObject;

    protected override void OnStart()
    {
        var country = CountryAnalyzer.UserCountry;
        var traditionalChinese = SceneObject.FindChild("zhTW");
        var simplifiedChinese = SceneObject.FindChild("zh");
        traditionalChinese?.SetActive(country == VornAppCountryCode.TW);
        // Taiwan hides the button for simplified Chinese, and China shows it. In any other country, the button stays as the scene has it.
        if (country == VornAppCountryCode.TW) simplifiedChinese?.SetActive(false);
        if (country == VornAppCountryCode.CN) simplifiedChinese?.SetActive(true);
        startLanguage = GameLanguage.Name;
        previousLanguage = startLanguage;
        selectedLanguage = startLanguage;
        textSceneObject = SceneObject.FindChild(startLanguage);
        Mark(textSceneObject, selected: true);
        Messenger.Subscribe<SceneObject>(PickEvent, Pick);
    }

    protected override void OnDestroy()
    {
        var hasStarted = startLanguage != "";
        if (!hasStarted) return;
        Messenger.Unsubscribe<SceneObject>(PickEvent, Pick);
        if (selectedLanguage == startLanguage) return;
        // GameLanguage needs AppState. When the game quits, AppState may be destroyed before this menu.
        if (!AppState.instance) return;
        if (GameLanguage.Parse(selectedLanguage) is not { } language) return;
        GameLanguage.Set(language);
        CrossPromoHelper.RestartIcons();
    }

    private void Pick(SceneObject button)
    {
        previousLanguage = selectedLanguage;
        selectedLanguage = button.Name;
        Mark(SceneObject.FindChild(previousLanguage), selected: false);
        Mark(button, selected: true);
        // The app itself does not read this preference. Graphs may read it.
        PlayerPrefs.SetString("JD2/GameLang", selectedLanguage);
        GameLanguage.Publish(selectedLanguage);
    }

    private void Mark(SceneObject? button, bool selected)
    {
        if (!button) return;
        button.GetComponent<BoxCollider>()?.Enabled = !selected;
        // The labels of these two buttons have another name.
        var label = button.Name is "msMY" or "id" ? "Text (1)" : "Text";
        textComponent = button.FindChild(label)?.GetComponent<RichTextBase>();
        textComponent?.Color = selected ? Selected : Unselected;
    }
}
