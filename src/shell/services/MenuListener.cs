using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>Knows whether a menu lies over the scene, so that buttons behind it keep still.</summary>
public static class MenuListener
{
    static MenuListener() => Statics.OnReset(() => IsAnyViewOpened = false);

    /// <summary>One of the shell's own views is open.</summary>
    public static bool IsAnyViewOpened { get; set; }

    /// <summary>A view of the rest of the game is open.</summary>
    public static bool IsOtherMenuOpened => AppState.instance is { Alive: true, isShowUIView: true };
    public static bool IsAnyMenuOpened => IsAnyViewOpened || IsOtherMenuOpened;

    public static void OnUISystemViewOpened(object? sender, EventArgs arguments) => IsAnyViewOpened = true;
    public static void OnUISystemViewClosed(object? sender, EventArgs arguments) => IsAnyViewOpened = false;

    public static string PrintWhichOneMenuOpened()
    {
        if (IsAnyViewOpened) return nameof(IsAnyViewOpened);
        return IsOtherMenuOpened ? nameof(IsOtherMenuOpened) : "nothing";
    }
}
