/*
 * Lists the shell's remote values as static fields, each with a topic, an action and a default. No
 * value is stored here: reading Value goes through RemoteSettingsController to RemoteConfig, which
 * asks the registered providers in order and otherwise returns the default. Texts that hold a JSON
 * record can be parsed with Read, which does so anew at every call. Before RemoteConfig.Initialize
 * has run, a read logs an error and gives the default.
 */
namespace Kelvo.ToolKit.Remote;

/// <summary>All remote values of the shell, by area.</summary>
public static class RemotesData
{
    public static class StartScreenRemotes
    {
        public static readonly RemoteEventStringData Screens = new("sc", "screens", "0,1,2,3,4,5,6");
        /// <summary>
        /// Read takes either the remote record or this default as a whole and does not merge them.
        /// A remote text {} gives a record that lacks the "None" from here.
        /// </summary>
        public static readonly RemoteEventStringData PlayButtonsType = new("sc", "playButtonsType", """{ "Type": "None" }""");
        /// <summary>
        /// The names in this text are those of Meeting, ShowType and Unit, so a rename there must
        /// be repeated here by hand. The action differs from "Meeting" in RemoteData, so the two
        /// records are changed separately.
        /// </summary>
        public static readonly RemoteEventStringData FirstMeeting = new("pu", "MeetingFirst", """
            {
              "UsedType": "Start",
              "meetingSettings": {
                "Start": { "MaxShow": 9999, "FirstShow": 0, "NextShow": 0, "Units": ["Questionnaire"] },
                "Game": { "MaxShow": 9999, "FirstShow": 0, "NextShow": 0, "Units": ["Questionnaire"] }
              }
            }
            """);
        public static readonly RemoteEventStringData NewGamePopup = new("pu", "NewGame", """{ "NewGame": false, "Menu": "MenuA" }""");
        /// <summary>
        /// The compiler does not check the JSON. A syntax error here shows only when Read falls
        /// back to this default: it is logged, and Read returns null.
        /// </summary>
        public static readonly RemoteEventStringData ComingSoonSettings = new("sc", "comingSoonSettings", """
            {
              "DressUpComingSoon": { "WantType": "PopUp" },
              "KitchenComingSoon": { "WantType": "PopUp" },
              "MathComingSoon": { "WantType": "PopUp" },
              "PetsComingSoon": { "WantType": "Cloud" },
              "LanguagesComingSoon": { "WantType": "Cloud" },
              "PeekabooComingSoon": { "WantType": "Cloud" },
              "MagicComingSoon": { "WantType": "Cloud" },
              "ScienceComingSoon": { "WantType": "Cloud" }
            }
            """);
    }

    public static class QuizRemotes
    {
        public static readonly RemoteEventStringData Survey = new("pu", "Survey",
            """{ "Skip": true, "Close": true, "ShowCountLimit": 10, "Pages": "1,2,3,4,5", "FinishPage": true }""");
    }

    public static class UI
    {
        public static readonly RemoteEventBoolData IsCountryFlagEnabled = new("ui", "isFlagsEnabled", false);
        public static readonly RemoteEventBoolData IsMetaVideoBuild = new("general", "isMetaVideoBuild", false);
        public static readonly RemoteEventBoolData IsDebugBuild = new("general", "isDebugBuild", false);
        public static readonly RemoteEventBoolData IsCrossPromoEnabled = new("ui", "isCrossPromoEnabled", true);
        public static readonly RemoteEventBoolData IsChooseModeEnabled = new("boxes", "isChooseModeMenuEnabled", true);
        public static readonly RemoteEventBoolData IsQuizSkipButtonEnabled = new("parents", "isSkipButtonEnabled", false);
        /// <summary>
        /// Shares its action with IsQuizSkipButtonEnabled. Only the topic keeps the two keys apart,
        /// and their defaults are opposite.
        /// </summary>
        public static readonly RemoteEventBoolData IsRoadMapSkipButtonEnabled = new("roadMap", "isSkipButtonEnabled", true);
        public static readonly RemoteEventBoolData IsStartScreenCharactersEnabled = new("ui", "isStartScreenCharactersEnabled", true);
        public static readonly RemoteEventStringData LoadingPhrases = new("ui", "loadingPhrases", """{ "IsEnabled": true }""");
    }

    public static class RateApp
    {
        public static readonly RemoteEventBoolData IsEnabled = new("rta", "isRateAppEnabled", true);
        /// <summary>
        /// A remote text such as "2.5" is no integer. The provider logs the error and uses the
        /// cached value, or this 2 if nothing is cached.
        /// </summary>
        public static readonly RemoteEventIntData FirstChance = new("rta", "rateAppChanceFirst", 2);
        public static readonly RemoteEventIntData OtherChance = new("rta", "rateAppChanceOther", 4);
        public static readonly RemoteEventIntData StartScreenChances = new("rta", "startScreenChances", 4);
    }

    public static class Manual
    {
        public static readonly RemoteEventBoolData DisableTutorialButtons = new("startScreen", "disableManualButtons", false);
        public static readonly RemoteEventIntData DelayBeforeOpenTutorial = new("manual", "delay", 1);
        public static readonly RemoteEventIntData TypeOfCloseButton = new("general", "closeManualVersion", 1);
    }

    public static class GameFlow
    {
        public static readonly RemoteEventBoolData IsNewStartScreenEnabled = new("ui", "isNewStartScreenEnabled", true);
        public static readonly RemoteEventBoolData BoxesReadingMode = new("boxes", "isLetterMode", false);
        public static readonly RemoteEventIntData OnShowingSoundFade = new("onShowingMenu", "soundFade", -15);
    }

    /// <summary>
    /// Inside RemotesData this name hides the record class CrossPromo of the namespace. These texts
    /// separate their parts with slashes, unlike the comma lists in that record.
    /// </summary>
    public static class CrossPromo
    {
        public static readonly RemoteEventStringData BoxesCrossPromo = new("boxes", "crossPromo", "en_26/3/7/11/16/20/23");
        public static readonly RemoteEventStringData NumbersCrossPromo = new("sn", "crossPromo", "9/1/3/5/7");
        public static readonly RemoteEventStringData AlphabetCrossPromo = new("sa", "crossPromo", "en_26/3/7/11/16/20/23");
        public static readonly RemoteEventStringData PhonicsCrossPromo = new("sp", "crossPromo", "en_1/3/5");
        public static readonly RemoteEventStringData RoadMapCrossPromo = new("map", "crossPromo", "");
    }

    public static class AdRemotes
    {
        public static readonly RemoteEventBoolData InterstitialOnBackButtonEnabled = new("ad", "interstitialOnBackButtonEnabled", true);
        public static readonly RemoteEventBoolData InterstitialOnReloadButtonEnabled = new("ad", "interstitialOnReloadButtonEnabled", true);
        public static readonly RemoteEventBoolData InterstitialOnNextGameButtonEnabled = new("ad", "interstitialOnNextGameButtonEnabled",
            true);
        /// <summary>
        /// The action has no "Enabled" at its end, unlike the field. Remote values are found by the
        /// action, so renaming the field is harmless, but changing the text loses them.
        /// </summary>
        public static readonly RemoteEventBoolData InterstitialOnStartMiniGameEnabled = new("ad", "interstitialOnStartMiniGame", false);
        public static readonly RemoteEventBoolData RewardIconEnabled = new("ad", "rewardIconEnable", false);
    }

    public static class Parental
    {
        /// <summary>
        /// A remote false is also cached, so it still wins over this default when the key is later
        /// missing from the remote values.
        /// </summary>
        public static readonly RemoteEventBoolData ParentalGate = new("parental", "enabled", true);
    }
}
