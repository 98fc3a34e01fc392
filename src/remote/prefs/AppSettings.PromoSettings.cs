using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public enum IconMovementType { Static = 0, Dynamic = 1 }

public enum IconAnimationControlType { Auto = 0, ManualBckg = 1 }

public sealed partial class AppSettings
{
    /// <summary>Tells how the maker's other apps are promoted, and what is logged about it.</summary>
    public sealed class PromoSettings
    {
        /// <summary>Both delays are in seconds.</summary>
        public int loadNewLangDelay = 60, unloadUnusedPromoDelay = 120;
        public IconMovementType iconMovementType;
        public IconAnimationControlType iconAnimationControlType;
        public bool sendAnalyticsInEditor;

        /// <summary>Whether the parental gate is shown before the game opens the page or the installed copy of another app.</summary>
        public bool parentalGate = true;

        /// <summary>When this is off, none of the logs below is written.</summary>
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

            /// <summary>Both logs have the same options.</summary>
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
