namespace Kelvo.Engine;

/// <summary>
/// The operating system's services. This base class only records calls; the window host uses a subclass that performs them.
/// </summary>
internal class Desktop
{
    // Only hosts without a window make a reset.
    static Desktop() => Statics.OnReset(() => Current = new());

    public static Desktop Current { get; set; } = new();

    public List<string> OpenedLinks { get; } = [];
    public virtual string Clipboard { get; set; } = "";
    public virtual string[] Languages { get; set; } = ["en-US"];
    public virtual Resolution[] Resolutions => [new(Screen.Width, Screen.Height)];

    /// <summary>True while the game's window is the active one on the desktop.</summary>
    public virtual bool HasFocus { get; set; } = true;

    /// <summary>Returns false when no program opens the link.</summary>
    public virtual bool Open(Uri link)
    {
        OpenedLinks.Add(link.OriginalString);
        return true;
    }

    public virtual void SetScreen(int width, int height, bool fullScreen) => Screen.Changed(width, height, fullScreen);

    /// <summary>Switches to full screen in the desktop's own resolution.</summary>
    public virtual void FillScreen() => Screen.Changed(Screen.Width, Screen.Height, fullScreen: true);

    public virtual void SetSleepless(bool on) { }

    /// <summary>The game receives typed text only while typing is on.</summary>
    public virtual void SetTyping(bool on) { }
}
