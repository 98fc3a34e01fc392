namespace Kelvo.Engine;

/// <summary>Shows the chosen option. A click opens the list of all options.</summary>
[Needs(typeof(Rectangle))]
public sealed class Dropdown : PressedControl
{
    private int chosenIndex;
    private SceneObject? list;

    public List<string> Options { get; set; } = [];

    /// <summary>Raised after every change of <see cref="Value"/>, except while the scene is being read.</summary>
    public Notice<int> Changed { get; set; } = new();

    /// <summary>The text that shows the chosen option.</summary>
    public RichTextBase? Caption { get; set; }

    /// <summary>The index of the chosen option.</summary>
    [Authored]
    public int Value
    {
        get => chosenIndex;
        set
        {
            // The value is not limited while the scene is being read, because the options may not have been read yet.
            if (Woken) value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            if (chosenIndex == value) return;
            chosenIndex = value;
            Refresh();
            if (Woken) Changed.Raise(value);
        }
    }

    /// <summary>The text is empty when <see cref="Value"/> is the index of no option.</summary>
    public string Chosen => Options.ElementAtOrDefault(chosenIndex) ?? "";
    public bool IsOpen => list;

    /// <summary>Call it after a change of <see cref="Options"/>.</summary>
    public void Refresh()
    {
        if (Caption) Caption.Text = Chosen;
    }

    public void Close()
    {
        Destroy(list);
        list = null;
    }

    protected override void OnWake() => Refresh();
    protected override void OnEnable() => EventSystem.Pressed += CloseOutside;

    protected override void OnDisable()
    {
        base.OnDisable();
        EventSystem.Pressed -= CloseOutside;
        Close();
    }

    protected override void Click()
    {
        if (list) Close();
        else Open();
    }

    private void CloseOutside(Graphic? hit)
    {
        var isOwn = hit != null && hit.Transform.IsChildOf(Transform);
        if (!isOwn) Close();
    }

    private void Open()
    {
        list = new SceneObject("List");
        var panel = list.AddComponent<Rectangle>();
        panel.SetParent(Transform, keepWorld: false);
        var optionHeight = PlaceList(panel);
        // The list is drawn over everything else on the canvas.
        list.AddComponent<Canvas>(c => c.SortingOrder = 1000);
        list.AddComponent<PointerCatcher>();
        for (var i = 0; i < Options.Count; i++) AddOption(panel, i, optionHeight);
    }

    /// <summary>Puts the list where all of it is on the canvas. Returns the height of an option.</summary>
    private float PlaceList(Rectangle panel)
    {
        var own = (Rectangle)Transform;
        var (roomBelow, roomAbove) = MeasureRoom(own);
        // The options of a very long list are lower than the control. Otherwise the canvas would be too small for them.
        var optionHeight = MathF.Min(own.Size.y, (roomBelow + own.Size.y + roomAbove) / Options.Count);
        var height = optionHeight * Options.Count;
        // A list that just fits must not be refused because of rounding.
        const float tolerance = 1;
        var hangsBelow = height <= roomBelow + tolerance;
        // The list hangs from the lower edge of the control (0), or stands on its upper edge (1).
        var edge = hangsBelow ? 0 : 1;
        // A list that is too long for either side also covers the control.
        var overhang = hangsBelow ? 0 : MathF.Max(0, height - roomAbove);
        panel.AnchorMin = new(0, edge);
        panel.AnchorMax = new(1, edge);
        panel.Pivot = new(0.5f, 1 - edge);
        panel.SizeDelta = new(0, height);
        panel.AnchoredPosition = new(0, -overhang);
        return optionHeight;
    }

    /// <summary>Measures how far it is from the control to the lower and to the upper edge of the canvas.</summary>
    private (float below, float above) MeasureRoom(Rectangle own)
    {
        if (GetComponentInParents<Canvas>()?.Rectangle is not { } canvas) return (float.PositiveInfinity, float.PositiveInfinity);
        var lowest = own.InverseTransformPoint(canvas.TransformPoint(new(0, canvas.Rect.YMin))).y;
        var highest = own.InverseTransformPoint(canvas.TransformPoint(new(0, canvas.Rect.YMax))).y;
        return (own.Rect.YMin - lowest, highest - own.Rect.YMax);
    }

    private void AddOption(Rectangle panel, int option, float height)
    {
        var item = new SceneObject(Options[option]);
        item.Transform.SetParent(panel, keepWorld: false);
        var color = GetComponent<Image>()?.Color ?? Color.White;
        item.AddComponent<Image>().Color = option == chosenIndex ? color * PressedTint : color;
        PlaceRow((Rectangle)item.Transform, option, height);
        item.AddComponent<Button>().Clicked.Add(() =>
        {
            Value = option;
            Close();
        });
        AddLabel(item, Options[option]);
    }

    private void AddLabel(SceneObject item, string option)
    {
        var label = new SceneObject("Label");
        label.Transform.SetParent(item.Transform, keepWorld: false);
        var text = label.AddComponent<RichTextUI>();
        if (Caption is RichTextUI caption) CopySettings(caption, text);
        text.Text = option;
        var area = (Rectangle)text.Transform;
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = Vector2.One;
        area.SizeDelta = Vector2.Zero;
        area.AnchoredPosition = Vector2.Zero;
    }

    private static void PlaceRow(Rectangle r, int row, float height)
    {
        r.AnchorMin = new(0, 1);
        r.AnchorMax = new(1, 1);
        r.Pivot = new(0.5f, 1);
        r.SizeDelta = new(0, height);
        r.AnchoredPosition = new(0, -row * height);
    }
}
