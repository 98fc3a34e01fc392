using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public enum SLogType
{
    ADS = 1, REMOTES = 2, REMOTES_CLOUD = 3, REMOTES_ENGINE = 4, GAME = 5, MISC = 6, UI = 7, ERROR = 8, SOUND = 9, ANALYTICS = 10, TEST = 11
}

public enum LogColor
{
    blue = 0, red = 1, green = 2, yellow = 3, purple = 4, brown = 5, black = 6, white = 7, coral = 8, yellowgreen = 9, orange = 10
}

/// <summary>Writes coloured console lines for developers. A release build writes none.</summary>
public static class SLogger
{
    public static readonly bool IsEnabled = Game.DebugBuild;

    public static void Print(SLogType type, string message) => Print(type, message, ColorOf(type));
    public static void Print(SLogType type, string message, LogColor color) => Write($"<color={color}>[{type}]: {message}</color>");
    public static void Print(string type, string message) => Write($"#{type}#: {message}");
    public static void PrintError(string message) => Print(SLogType.ERROR, message, LogColor.red);

    private static LogColor ColorOf(SLogType type) => type switch
    {
        SLogType.ADS => LogColor.purple,
        SLogType.REMOTES or SLogType.REMOTES_CLOUD => LogColor.orange,
        SLogType.REMOTES_ENGINE => LogColor.yellow,
        SLogType.GAME => LogColor.green,
        SLogType.MISC => LogColor.red,
        SLogType.UI => LogColor.brown,
        SLogType.ANALYTICS => LogColor.yellowgreen,
        SLogType.TEST => LogColor.white,
        _ => LogColor.black,
    };

    private static void Write(string line)
    {
        if (IsEnabled) EngineConsole.Log(line);
    }
}
