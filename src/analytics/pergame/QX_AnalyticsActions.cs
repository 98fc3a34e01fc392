/*
 * Names the choices for how a game or the start scene is left and how far the child came. The
 * member names are data: EscapeReport turns some into text with ToString, so renaming a member
 * changes what is reported.
 */
namespace JollyDishes;

/// <summary>Values that graphs can choose. Analytics reports the name of the chosen value.</summary>
public static class QX_AnalyticsActions
{
    public static class MiniGamesAction
    {
        public enum EscapeSource { back_button, autorestart, restart_button, nothing }
        /// <summary>
        /// SetEscapeStage compares with the texts "in_and_out" and "started", so these spellings
        /// must match. After one_done, a later started is ignored.
        /// </summary>
        public enum EscapeStage { in_and_out, started, one_done, all_done, after_fanfar }
    }

    public static class StartScene
    {
        public enum Tap { TAP_INTERACTIVE, TAP_INFO, TAP_EXIT }
        public enum SourceExit { play, tray, exit }
        public enum Source { go_home, auto }
    }

    public static class EventJD3
    {
        /// <summary>
        /// Going back is exit here but back_button in MiniGamesAction, and EscapeReport.SendAll
        /// picks both.
        /// </summary>
        public enum EscapeSource { start, autorestart, restart_button, exit }
    }

    public static class MiniGame
    {
        public enum ButtonEscape { back, restart }

        public static class FactoryOfCookie
        {
            public enum EscapeStage { in_and_out_1, baking, in_and_out_2, decoration, in_and_out_3, packing, finished, autorestart }
        }

        public static class GasStation
        {
            public enum EscapeStage { in_and_out, started, finished, autorestart }
        }

        public static class SuperHero
        {
            public enum EscapeStage { in_and_out, pass_1, pass_2, finished, autorestart }
        }

        public static class JellyRope
        {
            public enum EscapeStage { in_and_out, pass_1, pass_2, pass_3, pass_4, finished, autorestart }
        }
    }
}
