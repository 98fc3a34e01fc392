using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public enum IconMovementType { Static = 0, Dynamic = 1 }

public enum IconAnimationControlType { Auto = 0, ManualBckg = 1 }

public sealed partial class AppSettings
{
    /// <summary>How the maker's other apps are shown, and which steps of that are logged.</summary>
    public sealed class PromoSettings
    {
        /// <summary>Both delays are in seconds.</summary>
        public int loadNewLangDelay = 60, unloadUnusedPromoDelay = 120;
        public IconMovementType iconMovementType;
        public IconAnimationControlType iconAnimationControlType;
        public bool sendAnalyticsInEditor;

        /// <summary>Whether a grown-up is asked before a link leaves the game. Icons and banners always open freely.</summary>
        public bool parentalGate = true;

        /// <summary>Allows the logs below; when this is off, none of them is written.</summary>
        public bool logMessages;
        public LogOptions appsIdentifiersStateLog = new(), appsCountriesStateLog = new();
        public ProcessingAndAnalyticsLog crossPromoStateLog = new();
        public PromoUsageLog promoUsageLog = new();
        public ProcessingAndAnalyticsLog loadingBundlesLog = new();

        public class LogOptions
        {
            [Authored] private bool _enabled;
            public Color messageColor = Color.Cyan;

            public bool enabled => instance.promo.logMessages && _enabled;
        }

        public sealed class ProcessingAndAnalyticsLog
        {
            public LogOptions processing = new(), analytics = new();
        }

        public sealed class PromoUsageLog
        {
            public LogOptions processing = new();
            public PromoUsageAnalyticsLog analytics = new(), animation = new();
        }

        public sealed class PromoUsageAnalyticsLog : LogOptions
        {
            [Authored] private bool _drawIconBoundingBox;
            public Color iconIsVisibleColor = Color.Green, iconIsChangingStateColor = Color.Gray, iconIsHiddenColor = Color.Red;
            public Color cameraColor = Color.Cyan, iconOverlappingObjectsColor = Color.Magenta;

            public bool drawIconBoundingBox => enabled && _drawIconBoundingBox;
        }
    }
}
