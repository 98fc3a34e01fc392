using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>Knows whether a menu covers the scene. Buttons behind an open menu ask here, and then ignore touches.</summary>
public static class MenuListener
{
    static MenuListener() => Statics.OnReset(() => IsAnyViewOpened = false);

    /// <summary>Whether a view of the shell is open.</summary>
    public static bool IsAnyViewOpened { get; set; }

    /// <summary>Whether a view is open that does not belong to the shell.</summary>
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
