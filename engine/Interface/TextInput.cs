namespace Kelvo.Engine;

/// <summary>
/// A line of text that the player can type. Typing begins with a click, and ends with Enter, Escape or a press elsewhere.
/// </summary>
[Needs(typeof(Rectangle))]
public sealed class TextInput : Component
{
    private const float SecondsToFirstRepeat = 0.45f, SecondsBetweenRepeats = 0.05f;

    /// <summary>V pastes while any of these keys is held.</summary>
    private static readonly Keys[] PasteKeys = [Keys.LeftControl, Keys.RightControl, Keys.LeftCommand, Keys.RightCommand];

    private string text = "";
    private int caret;

    /// <summary>The seconds until the held key repeats.</summary>
    private float untilRepeat;

    /// <summary>The text input into which the player is typing.</summary>
    public static TextInput? Focused { get; private set; }

    static TextInput() => Statics.OnReset(() => Focused = null);

    public bool Interactable { get; set; } = true;

    /// <summary>The most letters that the text may have; 0 means no limit.</summary>
    public int Limit { get; set; }

    /// <summary>The text element that shows what was typed.</summary>
    public RichTextBase? Caption { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>Raised after every change of <see cref="Text"/>, except while the scene is being read.</summary>
    public Notice<string> Changed { get; set; } = new();

    /// <summary>Raised when the typing has ended.</summary>
    public Notice<string> Ended { get; set; } = new();

    [Authored]
    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (Limit > 0 && value.Length > Limit) value = Letters.CutTo(value, Limit);
            if (text == value) return;
            text = value;
            caret = Math.Min(caret, text.Length);
            Show();
            if (Woken) Changed.Raise(text);
        }
    }

    public bool IsFocused => Focused == this;

    private static Presses<Keys> Keyboard => InputState.Keyboard;

    public void Focus()
    {
        if (IsFocused || !Interactable || !IsActiveAndEnabled) return;
        Focused?.EndTyping();
        Focused = this;
        caret = text.Length;
        Desktop.Current.SetTyping(true);
        Show();
    }

    public void EndTyping()
    {
        if (!IsFocused) return;
        Focused = null;
        Desktop.Current.SetTyping(false);
        Show();
        Ended.Raise(text);
    }

    protected override void OnWake() => Show();

    protected override void OnEnable() => EventSystem.Pressed += Leave;

    protected override void OnDisable()
    {
        EventSystem.Pressed -= Leave;
        EndTyping();
    }

    protected override void OnUpdate()
    {
        if (!IsFocused || InputState.Swallowed) return;
        Insert(Input.TypedText);
        if (Array.Exists(PasteKeys, Keyboard.Held) && Keyboard.Pressed(Keys.V)) Insert(Device.Clipboard);
        Text = Letters.Edit(text, ref caret, Pressed);
        if (Keyboard.Pressed(Keys.Home)) caret = 0;
        if (Keyboard.Pressed(Keys.End)) caret = text.Length;
        if (Keyboard.Pressed(Keys.Enter) || Keyboard.Pressed(Keys.Escape)) EndTyping();
        else Show();
    }

    /// <summary><see cref="EventSystem"/> calls this by its name.</summary>
    private void OnClicked(PointerPress press) => Focus();

    private void Leave(Graphic? hit)
    {
        var isOwn = hit != null && hit.Transform.IsChildOf(Transform);
        if (!isOwn) EndTyping();
    }

    private void Insert(string typed)
    {
        typed = string.Concat(typed.Where(c => !char.IsControl(c)));
        var room = Limit > 0 ? Math.Max(0, Limit - text.Length) : typed.Length;
        if (typed.Length > room) typed = Letters.CutTo(typed, room);
        if (typed == "") return;
        var at = caret;
        // Setting Text also shows the caret, so the caret must already be at its new place.
        caret += typed.Length;
        Text = text.Insert(at, typed);
    }

    /// <summary>Whether the key was pressed in this frame, or repeats because it is held.</summary>
    private bool Pressed(Keys key)
    {
        if (Keyboard.Pressed(key))
        {
            untilRepeat = SecondsToFirstRepeat;
            return true;
        }
        return Keyboard.Held(key) && HeldKeyRepeats();
    }

    private bool HeldKeyRepeats()
    {
        untilRepeat -= Time.UnscaledDelta;
        if (untilRepeat > 0) return false;
        untilRepeat += SecondsBetweenRepeats;
        return true;
    }

    private void Show()
    {
        if (Placeholder) Placeholder.ActiveSelf = text == "" && !IsFocused;
        if (!Caption) return;
        // The typed text is shown as it is, even if it looks like a tag.
        Caption.RichText = false;
        var showsCaret = IsFocused && Time.Unscaled % 1 < 0.5;
        Caption.Text = showsCaret ? text.Insert(caret, "|") : text;
    }
}
