using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>How words are divided for reading. Tsherby and Avenosova are two ways of writing Russian sounds.</summary>
public enum ReadingMode { Syllables = 0, Letters = 1, Tsherby = 2, Avenosova = 3 }

public interface IReadingModeService
{
    ReadingMode CurrentMode { get; set; }
}

/// <summary>Stores a reading mode for each language.</summary>
public sealed class PlatformReadingModeService : IReadingModeService
{
    private static string Key => "platform_currentReadingMode_" + AppState.instance.currentLangStr;

    public ReadingMode CurrentMode
    {
        get
        {
            var stored = (ReadingMode)Settings.GetInt(Key);
            return Enum.IsDefined(stored) ? stored : default;
        }
        set => Settings.SetInt(Key, (int)value);
    }
}

/// <summary>Sets the reading mode. All buttons of a row share one tick, which stays on the chosen button.</summary>
public sealed class SetReadingModeButton : UIButton
{
    public ReadingMode ReadingMode;
    public Transform? Tick;
    [Inject] private IReadingModeService? readingMode;

    /// <summary>Raised with the name of the new mode.</summary>
    public Notice<string> OnModeChanged { get; set; } = new();

    /// <summary>The button may still move or grow, and each language has its own mode, so the tick is placed in every frame.</summary>
    protected override void OnLateUpdate()
    {
        if (readingMode!.CurrentMode == ReadingMode) Tick?.SetLocalX(Transform.TransformPoint(Vector3.Zero, Tick.Parent).x);
    }

    protected override void OnClick()
    {
        if (readingMode!.CurrentMode == ReadingMode) return;
        readingMode.CurrentMode = ReadingMode;
        OnModeChanged.Raise(ReadingMode.ToString());
    }
}
