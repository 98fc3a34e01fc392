/*
 * Gives the shell's remotely tuned settings one shared home: static entries that pair a topic and
 * an action with a default. An entry stores no fetched value; each read of Value asks RemoteConfig
 * under that key and passes the default along. Code that keeps a result must read again to see a
 * later change. Structured texts come back raw, so readers such as MainScreenRemoteReorder and
 * PlayButtonVariants split or parse them.
 */
namespace Kelvo.ToolKit.Shell;

/// <summary>All remote values of the shell, by area.</summary>
public static class RemotesData
{
    public static class StartScreenRemotes
    {
        /// <summary>
        /// Indices into the authored MainScreensData.Screens, counted from 0: "2,0" shows the third
        /// screen, then the first, and leaves out the rest. MainScreenRemoteReorder looks up every
        /// index, so this default needs at least seven authored screens.
        /// </summary>
        public static readonly RemoteEventData<string> Screens = new("sc", "screens", "0,1,2,3,4,5,6");
        /// <summary>
        /// PlayButtonVariants parses this into PlayButtonsSettings, so Type must name a
        /// PlayButtonType. With None, the variants under all other keys are hidden, and a button
        /// shows only if one is registered for None itself.
        /// </summary>
        public static readonly RemoteEventData<string> PlayButtonsType = new("sc", "playButtonsType", """{ "Type": "None" }""");
        /// <summary>
        /// UsedType matches a key of meetingSettings here; keep the two in step when renaming. The
        /// indentation of the closing quotes is cut from each line, so no line of the text may
        /// start left of them.
        /// </summary>
        public static readonly RemoteEventData<string> FirstMeeting = new("pu", "MeetingFirst", """
            {
              "UsedType": "Start",
              "meetingSettings": {
                "Start": { "MaxShow": 9999, "FirstShow": 0, "NextShow": 0, "Units": ["Questionnaire"] },
                "Game": { "MaxShow": 9999, "FirstShow": 0, "NextShow": 0, "Units": ["Questionnaire"] }
              }
            }
            """);
        public static readonly RemoteEventData<string> NewGamePopup = new("pu", "NewGame", """{ "NewGame": false, "Menu": "MenuA" }""");
        public static readonly RemoteEventData<string> ComingSoonSettings = new("sc", "comingSoonSettings", """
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
        /// <summary>
        /// Pages is a comma-separated text inside the JSON, not an array, unlike Units in
        /// FirstMeeting.
        /// </summary>
        public static readonly RemoteEventData<string> Survey = new("pu", "Survey",
            """{ "Skip": true, "Close": true, "ShowCountLimit": 10, "Pages": "1,2,3,4,5", "FinishPage": true }""");
    }

    public static class UI
    {
        public static readonly RemoteEventData<bool> IsCountryFlagEnabled = new("ui", "isFlagsEnabled", false);
        /// <summary>
        /// Read at run time like the other flags, so it does not depend on how the program was
        /// compiled.
        /// </summary>
        public static readonly RemoteEventData<bool> IsMetaVideoBuild = new("general", "isMetaVideoBuild", false);
        public static readonly RemoteEventData<bool> IsDebugBuild = new("general", "isDebugBuild", false);
        /// <summary>
        /// Separate from the property of the same name in StartScreenCrossPromoController, which
        /// looks only at the network and the loaded icons.
        /// </summary>
        public static readonly RemoteEventData<bool> IsCrossPromoEnabled = new("ui", "isCrossPromoEnabled", true);
        public static readonly RemoteEventData<bool> IsChooseModeEnabled = new("boxes", "isChooseModeMenuEnabled", true);
        public static readonly RemoteEventData<bool> IsQuizSkipButtonEnabled = new("parents", "isSkipButtonEnabled", false);
        /// <summary>
        /// Shares its action with IsQuizSkipButtonEnabled; only the topic keeps the two apart, and
        /// their defaults are opposite.
        /// </summary>
        public static readonly RemoteEventData<bool> IsRoadMapSkipButtonEnabled = new("roadMap", "isSkipButtonEnabled", true);
        public static readonly RemoteEventData<bool> IsStartScreenCharactersEnabled = new("ui", "isStartScreenCharactersEnabled", true);
        public static readonly RemoteEventData<string> LoadingPhrases = new("ui", "loadingPhrases", """{ "IsEnabled": true }""");
    }

    public static class RateApp
    {
        public static readonly RemoteEventData<bool> IsEnabled = new("rta", "isRateAppEnabled", true);
        public static readonly RemoteEventData<int> FirstChance = new("rta", "rateAppChanceFirst", 2);
        public static readonly RemoteEventData<int> OtherChance = new("rta", "rateAppChanceOther", 4);
        public static readonly RemoteEventData<int> StartScreenChances = new("rta", "startScreenChances", 4);
    }

    public static class Manual
    {
        /// <summary>
        /// Works in reverse to the Enabled flags: true means off.
        /// </summary>
        public static readonly RemoteEventData<bool> DisableTutorialButtons = new("startScreen", "disableManualButtons", false);
        public static readonly RemoteEventData<int> DelayBeforeOpenTutorial = new("manual", "delay", 1);
        public static readonly RemoteEventData<int> TypeOfCloseButton = new("general", "closeManualVersion", 1);
    }

    public static class GameFlow
    {
        public static readonly RemoteEventData<bool> IsNewStartScreenEnabled = new("ui", "isNewStartScreenEnabled", true);
        public static readonly RemoteEventData<bool> BoxesReadingMode = new("boxes", "isLetterMode", false);
        public static readonly RemoteEventData<int> OnShowingSoundFade = new("onShowingMenu", "soundFade", -15);
    }

    public static class CrossPromo
    {
        public static readonly RemoteEventData<string> BoxesCrossPromo = new("boxes", "crossPromo", "en_26/3/7/11/16/20/23");
        /// <summary>
        /// Has no language prefix, while the boxes, alphabet and phonics defaults begin with "en_".
        /// </summary>
        public static readonly RemoteEventData<string> NumbersCrossPromo = new("sn", "crossPromo", "9/1/3/5/7");
        public static readonly RemoteEventData<string> AlphabetCrossPromo = new("sa", "crossPromo", "en_26/3/7/11/16/20/23");
        public static readonly RemoteEventData<string> PhonicsCrossPromo = new("sp", "crossPromo", "en_1/3/5");
        public static readonly RemoteEventData<string> RoadMapCrossPromo = new("map", "crossPromo", "");
    }

    public static class AdRemotes
    {
        public static readonly RemoteEventData<bool> InterstitialOnBackButtonEnabled = new("ad", "interstitialOnBackButtonEnabled", true);
        public static readonly RemoteEventData<bool> InterstitialOnReloadButtonEnabled = new("ad", "interstitialOnReloadButtonEnabled", true);
        public static readonly RemoteEventData<bool> InterstitialOnNextGameButtonEnabled = new("ad", "interstitialOnNextGameButtonEnabled", true);
        /// <summary>
        /// The remote name lacks the ending "Enabled", so it cannot be derived from the field's
        /// name.
        /// </summary>
        public static readonly RemoteEventData<bool> InterstitialOnStartMiniGameEnabled = new("ad", "interstitialOnStartMiniGame", false);
        public static readonly RemoteEventData<bool> RewardIconEnabled = new("ad", "rewardIconEnable", false);
    }

    public static class Parental
    {
        /// <summary>
        /// Stays true as long as no remote value replaces it.
        /// </summary>
        public static readonly RemoteEventData<bool> ParentalGate = new("parental", "enabled", true);
    }
}
