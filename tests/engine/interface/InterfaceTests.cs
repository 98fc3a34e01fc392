/*
 * Checks the interface as a player meets it: layout of rectangles, buttons, scroll views, sliders,
 * dropdowns, text inputs and debug windows. The constructor opens a window of 1000 × 500 pixels
 * with one canvas of 2000 × 1000 units. Add hangs images into it, to which tests give a control,
 * and Pixel turns canvas units into the window pixels that Host expects. Input goes in through
 * Host and is handled when a frame runs. After each test Dispose demands that no error was
 * reported, so a test can fail there even if its own checks passed.
 */
namespace Kelvo.Engine.Tests;

public sealed class InterfaceTests : HeadlessTest
{
    private readonly Rectangle canvas;

    public InterfaceTests() : base(1000, 500)
    {
        var o = new SceneObject("Canvas");
        // The window is 500 pixels high, so a height of 1000 makes each pixel two units, and the
        // width follows as 2000.
        o.AddComponent<Canvas>(c => c.Height = 1000);
        o.AddComponent<PointerCatcher>();
        // The canvas gives its object a Rectangle as Transform, so the cast has to come after it
        // was added.
        canvas = (Rectangle)o.Transform;
    }

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    /// <summary>An image of 200 × 200 units; the canvas's origin is the middle of the window, half a pixel is a unit.</summary>
    private static Rectangle Add(Rectangle parent, string name, Vector2 at = default, float width = 200, float height = 200)
    {
        var o = new SceneObject(name);
        o.AddComponent<Image>();
        var r = (Rectangle)o.Transform;
        // The parent comes first, because size and position below are counted from anchors in it.
        r.SetParent(parent, keepWorld: false);
        r.SizeDelta = new(width, height);
        r.AnchoredPosition = at;
        return r;
    }

    /// <summary>
    /// Marks its partner as changed whenever it has been built itself. Two that point at each other
    /// never come to rest, which is the case the next test needs.
    /// </summary>
    public sealed class Restless : Graphic
    {
        public Restless? Other;
        protected override void BuildMesh(Mesh mesh) { }
        protected override void Built() => Other?.MarkGeometry();
    }

    [Fact]
    public void Graphics_that_change_each_other_without_end_do_not_stop_the_game()
    {
        var one = Child(canvas.SceneObject, "One").AddComponent<Restless>();
        one.Other = Child(canvas.SceneObject, "Other").AddComponent<Restless>(other => other.Other = one);
        Host.Step(3);
        // Each step has to return although there is always something left to build.
        Assert.Equal(3, Time.FrameCount);
    }

    [Fact]
    public void A_mirrored_image_is_drawn_as_finely_as_any_other()
    {
        Author("resources/Sun.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 800"><circle r="400"/></svg>""");
        var image = Add(canvas, "Sun").GetComponent<Image>()!;
        image.Picture = Assets.Load<Texture>("Sun");
        // A scale of -1 makes width and height negative. The drawing of 800 units is shown on 100
        // pixels, an eighth, and this must be recognised in spite of the sign.
        image.Transform.LocalScale = new(-1, -1, 1);
        Host.Step(2);
        // Only a drawing that is shown much smaller than it is gets mipmaps.
        Assert.True(image.Picture!.MipMaps);
    }

    /// <summary>
    /// The canvas's origin is at pixel (500, 250) and two units make a pixel, so Pixel(600, 0) is
    /// (800, 250).
    /// </summary>
    private static Vector2 Pixel(float x, float y) => new(500 + x / 2, 250 + y / 2);

    [Fact]
    public void A_rectangle_stretches_with_its_parent_and_keeps_its_distance_from_the_anchors()
    {
        Assert.Equal(new Vector2(2000, 1000), canvas.Size);
        var bar = Add(canvas, "Bar");
        bar.AnchorMin = new(0, 1);
        bar.AnchorMax = new(1, 1);
        bar.Pivot = new(0.5f, 1);
        // The anchors span the top edge, so the width is counted against the parent's: 2000 - 100
        // = 1900. The pivot is at the top and hangs 10 below the edge at 500, which gives 490.
        bar.SizeDelta = new(-100, 80);
        bar.AnchoredPosition = new(0, -10);
        Assert.Equal((new Vector2(1900, 80), new Vector3(0, 490)), (bar.Size, bar.LocalPosition));
        var end = Add(bar, "End");
        end.AnchorMin = new(1, 0.5f);
        end.AnchorMax = new(1, 0.5f);

        // The canvas keeps its height of 1000 units, so a square window makes it 1000 wide and the
        // bar 900.
        Host.Resize(500, 500);

        Assert.Equal((new Vector2(900, 80), new Vector3(0, 490)), (bar.Size, bar.LocalPosition));
        // The end is anchored to the middle of the bar's right edge: half of 900, and half of 80
        // below the pivot at the top.
        Assert.Equal(new Vector3(450, -40), end.LocalPosition);
        // In pixels that is 450 / 2 right of the new middle, and (490 - 40) / 2 above it.
        Assert.Equal(new Vector3(250 + 225, 250 + 225), end.Position);

        // Moving the local position has to be written back as a distance from the anchors;
        // otherwise the next layout would undo it.
        end.LocalPosition += new Vector3(5, 0);
        Assert.Equal(new Vector2(5, 0), end.AnchoredPosition);
        // Axis 0 is the width. The child moves along to 700 / 2 and keeps its distance of 5, which
        // makes 355.
        bar.SetSize(0, 700);
        Assert.Equal((new Vector2(700, 80), new Vector3(355, -40)), (bar.Size, end.LocalPosition));
        // Offsets are the distances of the corners from the anchors: 1000 - 10 - 10 = 980 wide,
        // and 30 high from -30 to 0.
        bar.OffsetMin = new(10, -30);
        bar.OffsetMax = new(-10, 0);
        Assert.Equal(new Vector2(980, 30), bar.Size);

        var copy = EngineObject.Clone(bar, canvas);
        Assert.Equal((bar.Size, bar.Position), (copy.Size, copy.Position));
        Assert.Equal((end.Size, end.Position), (((Rectangle)copy.GetChild(0)).Size, copy.GetChild(0).Position));
    }

    [Fact]
    public void A_click_is_a_press_and_a_release_on_one_control_its_pictures_included()
    {
        var button = Add(canvas, "Button").SceneObject.AddComponent<Button>();
        // The picture reaches from 100 to 200 and so sticks out of the button, whose own edge is
        // at 100. The tap at 180 hits only the picture and still has to click the button.
        Add((Rectangle)button.Transform, "Picture", new(150, 0), 100, 100);
        var other = Add(canvas, "Other", new(600, 0)).SceneObject.AddComponent<Button>();
        int clicks = 0, others = 0;
        button.Clicked.Add(() => clicks++);
        other.Clicked.Add(() => others++);

        Host.Tap(Pixel(0, 0));
        Host.Tap(Pixel(180, 0));
        Assert.Equal((2, 0), (clicks, others));
        // Pressed on one button and released on the other, which clicks neither; the tap after it
        // hits empty canvas.
        Host.Drag(Pixel(0, 0), Pixel(600, 0));
        Host.Tap(Pixel(0, 300));
        Assert.Equal((2, 0), (clicks, others));

        // The button's image ends at 100 on each side, so 90 is inside and 110 outside.
        Assert.True(EventSystem.IsPointerOver(Pixel(90, 90)));
        Assert.False(EventSystem.IsPointerOver(Pixel(90, 110)));
        // Without its PointerCatcher the canvas lets the pointer through: no click, and nothing
        // under it.
        canvas.GetComponent<PointerCatcher>()!.Enabled = false;
        Host.Tap(Pixel(0, 0));
        Assert.Equal(2, clicks);
        Assert.False(EventSystem.IsPointerOver(Pixel(0, 0)));
    }

    [Fact]
    public void A_button_that_fades_and_is_recoloured_while_it_is_held_keeps_its_new_look()
    {
        var button = Add(canvas, "Button");
        button.SceneObject.AddComponent<Button>();
        var image = button.GetComponent<Image>()!;
        image.Alpha = 0.2f;
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        // Holding darkens the colour to 0.85 but leaves the alpha, which belongs to whoever fades
        // the image.
        Assert.Equal(new Color(0.85f, 0.85f, 0.85f, 0.2f), image.Color);
        image.Alpha = 1;
        // Only red is set anew while the button is held; green and blue still carry the darkening.
        // On release those two have to return to 1, while red and alpha keep what the game gave
        // them.
        image.Color = image.Color with { r = 0.5f };
        Host.Pointer.Release();
        Host.Step();
        Assert.Equal(new Color(0.5f, 1, 1), image.Color);
    }

    private (ScrollView view, Rectangle content, List<string> notices) AddScrollView()
    {
        var view = Add(canvas, "View", default, 800, 400).SceneObject.AddComponent<ScrollView>();
        var content = Add((Rectangle)view.Transform, "Content", default, 2000, 400);
        // With pivot and anchors at the left edge, an anchored x of 0 shows the beginning of the
        // content, and 800 - 2000 = -1200 shows its end.
        content.Pivot = new(0, 0.5f);
        content.AnchorMin = new(0, 0.5f);
        content.AnchorMax = new(0, 0.5f);
        // Set after the anchors, since they decide where the position is counted from.
        content.AnchoredPosition = default;
        view.Content = content;
        view.Vertical = false;
        List<string> notices = [];
        view.BeginDrag.Add(() => notices.Add("begin"));
        view.EndDrag.Add(() => notices.Add("end"));
        return (view, content, notices);
    }

    [Fact]
    public void Content_follows_the_pointer_and_springs_back_from_beyond_its_ends()
    {
        var (view, content, notices) = AddScrollView();
        var clicked = false;
        Add(content, "Button", new(-700, 0)).SceneObject.AddComponent<Button>().Clicked.Add(() => clicked = true);
        Host.Step();

        // 16 units are 8 pixels, too little for a drag, so the button under the pointer gets its
        // click.
        Host.Drag(Pixel(-100, 0), Pixel(-84, 0), 4);
        Assert.Empty(notices);
        Assert.True(clicked);

        clicked = false;
        // 400 units are a real drag: the content goes along, and the button that was pressed must
        // not click.
        Host.Drag(Pixel(-100, 0), Pixel(-500, 0), 40);
        Assert.Equal(["begin", "end"], notices);
        Assert.False(clicked);
        Assert.InRange(content.AnchoredPosition.x, -420, -370);
        // The content can travel 1200 units, so about 400 of them are a third.
        Assert.InRange(view.NormalizedPosition.x, 0.3f, 0.36f);
        var speed = view.Velocity.x;
        Assert.True(speed < -100);
        Host.StepSeconds(1);
        // The speed falls to a tenth within a second.
        Assert.Equal(speed / 10, view.Velocity.x, 0.01f * -speed);

        // Position and speed are both reset, or the content would glide on from the drag before.
        view.NormalizedPosition = default;
        view.Velocity = default;
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        for (var x = 20; x <= 400; x += 20)
        {
            Host.Pointer.Move(Pixel(x, 0));
            Host.Step();
        }
        // Beyond its beginning the content resists: of 400 units it follows between 50 and 250,
        // and the normalised position becomes negative.
        Assert.InRange(content.AnchoredPosition.x, 50, 250);
        Assert.True(view.NormalizedPosition.x < 0);
        Host.Pointer.Release();
        // About a third of a second is enough to spring back to the beginning.
        Host.StepSeconds(0.35f);
        Assert.Equal(0, content.AnchoredPosition.x, 0.01f);
    }

    [Fact]
    public void Content_in_a_popup_that_grows_from_nothing_begins_at_its_first_end()
    {
        var (view, content, _) = AddScrollView();
        // At scale zero the view has no extent in the window. The frames that run meanwhile must
        // not push the content to another place, which would show once the popup has grown.
        view.Transform.LocalScale = Vector3.Zero;
        Host.Step(2);
        view.Transform.LocalScale = Vector3.One;
        Host.StepSeconds(1);
        Assert.Equal(0, content.AnchoredPosition.x, 0.01f);
    }

    [Fact]
    public void Switching_a_scroll_view_off_ends_its_drag_for_good()
    {
        var (view, content, notices) = AddScrollView();
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        foreach (var x in (int[])[-50, -100, -150])
        {
            Host.Pointer.Move(Pixel(x, 0));
            Host.Step();
        }
        Assert.True(view.IsDragging);
        // Off and on again without a frame between, while the pointer stays down. The drag must
        // not be taken up again by the moves below, and its end is told once.
        view.Enabled = false;
        view.Enabled = true;
        var rest = content.AnchoredPosition;
        Host.Pointer.Move(Pixel(-300, 0));
        Host.Step(3);
        Assert.Equal(rest, content.AnchoredPosition);
        Assert.Equal(["begin", "end"], notices);
    }

    [Fact]
    public void A_second_finger_does_not_pull_the_content_away_from_the_first()
    {
        var (_, content, _) = AddScrollView();
        Host.TouchDown(1, Pixel(0, 0));
        Host.Step();
        foreach (var x in (int[])[-50, -100])
        {
            Host.TouchMove(1, Pixel(x, 0));
            Host.Step();
        }
        var rest = content.AnchoredPosition;
        // The second finger comes down 400 units away from the first and moves; if it counted, the
        // content would jump.
        Host.TouchDown(2, Pixel(300, 0));
        Host.Step();
        Host.TouchMove(2, Pixel(200, 0));
        Host.Step();
        Assert.Equal(rest, content.AnchoredPosition);
        Host.TouchMove(1, Pixel(-150, 0));
        Host.Step();
        // The first finger still holds the content, which follows its last 50 units exactly.
        Assert.Equal(rest.x - 50, content.AnchoredPosition.x, 0.1f);
    }

    [Fact]
    public void A_press_ends_with_input_that_is_swallowed_and_the_next_one_counts()
    {
        List<string> told = [];
        var held = Add(canvas, "Held", new(-400, 0));
        held.SceneObject.AddComponent<Button>().Clicked.Add(() => told.Add("held"));
        Add(canvas, "Next", new(400, 0)).SceneObject.AddComponent<Button>().Clicked.Add(() => told.Add("next"));
        var view = Add(canvas, "View", new(0, 400)).SceneObject.AddComponent<ScrollView>();
        // The content is 900 wide in a view of 200, so there is something to drag sideways.
        view.Content = Add((Rectangle)view.Transform, "Content", default, 900);
        Host.TouchDown(1, Pixel(-400, 0));
        Host.TouchDown(2, Pixel(0, 400));
        Host.Step();
        Host.TouchMove(2, Pixel(50, 400));
        Host.Step();
        Assert.True(view.IsDragging);

        // Both releases are swallowed, so neither the button nor the scroll view ever hears of
        // them. The two frames without input have to end the press and the drag all the same: the
        // colour is white again and nothing is dragged.
        FrameLoop.BeforeGameFrame += Input.Swallow;
        Host.TouchUp(1, Pixel(-400, 0));
        Host.TouchUp(2, Pixel(50, 400));
        Host.Step(2);
        FrameLoop.BeforeGameFrame -= Input.Swallow;
        Assert.Equal((Color.White, false), (held.GetComponent<Image>()!.Color, view.IsDragging));

        // The same finger number comes back on another button. A leftover of the first press would
        // spoil this click or give it to "held", which the list would show.
        Host.TouchDown(1, Pixel(400, 0));
        Host.Step();
        Host.TouchUp(1, Pixel(400, 0));
        Host.Step();
        Assert.Equal(["next"], told);
    }

    [Fact]
    public void A_handle_follows_its_slider_onto_the_other_axis()
    {
        var rail = Add(canvas, "Slider");
        var slider = rail.SceneObject.AddComponent<Slider>();
        slider.Handle = Add(rail, "Handle");
        slider.Value = 0.25f;
        // The value moves from the x anchor to y, and x returns to the middle. This happens on
        // setting the property, without a frame.
        slider.Vertical = true;
        Assert.Equal(new Vector2(0.5f, 0.25f), slider.Handle.AnchorMin);
    }

    [Fact]
    public void Controls_tell_changes_once()
    {
        List<object> told = [];
        var slider = Add(canvas, "Slider", new(0, 400), 400, 40).SceneObject.AddComponent<Slider>();
        slider.Changed.Add(v => told.Add(v));
        var toggle = Add(canvas, "Toggle", new(0, 200), 100, 100).SceneObject.AddComponent<Toggle>();
        toggle.Changed.Add(v => told.Add(v));
        var dropdown = Add(canvas, "Dropdown", default, 300, 100).SceneObject.AddComponent<Dropdown>();
        dropdown.Options.AddRange(["Carrot", "Tomato", "Lemon"]);
        dropdown.Changed.Add(v => told.Add(dropdown.Options[v]));
        var input = Add(canvas, "Input", new(700, 0), 300, 100).SceneObject.AddComponent<TextInput>();
        input.Ended.Add(told.Add);

        // The slider is 400 wide around 0, so a tap at 100 means (100 + 200) / 400 = 0.75. The
        // second tap changes nothing and must not be told.
        Host.Tap(Pixel(100, 400));
        Host.Tap(Pixel(100, 400));
        Host.Tap(Pixel(0, 200));
        // The tap before has already switched it on, so this is no change either.
        toggle.IsOn = true;
        Host.Tap(Pixel(0, 0));
        Assert.True(dropdown.IsOpen);
        Host.Tap(Pixel(0, -300)); // the third of the options below
        Host.Tap(Pixel(700, 0));
        Host.Type("Hi!");
        Host.Step();
        Host.Tap(Keys.Backspace);
        // This one tap does two things in order: it takes the focus from the input, which tells
        // "Hi", and then sets the slider to 0.5.
        Host.Tap(Pixel(0, 400));

        Assert.Equal([0.75f, true, "Lemon", "Hi", 0.5f], told);
        Assert.False(dropdown.IsOpen);
    }

    [Fact]
    public void A_key_that_is_typed_into_a_text_input_does_nothing_in_the_game()
    {
        var input = Add(canvas, "Input", default, 300, 100).SceneObject.AddComponent<TextInput>();
        Host.Tap(Pixel(0, 0));
        // Enter ends the typing, so the input loses its focus while the key is still down. That
        // press belongs to the text until the key goes up: the game sees neither it nor its
        // release. Only the next press is the game's own.
        Assert.Equal((false, false), PressAndRelease());
        Assert.False(input.IsFocused);
        Assert.Equal((true, true), PressAndRelease());

        (bool, bool) PressAndRelease()
        {
            Host.Hold(Keys.Enter);
            Host.Step(3);
            var held = Input.KeyHeld(Keys.Enter);
            Host.Release(Keys.Enter);
            Host.Step();
            var released = Input.KeyReleased(Keys.Enter);
            Host.Step();
            return (held, released);
        }
    }

    [Fact]
    public void Text_pasted_into_a_nearly_full_input_pushes_no_older_text_out()
    {
        var input = Add(canvas, "Input", default, 300, 100).SceneObject.AddComponent<TextInput>();
        input.Limit = 5;
        input.Text = "Jane";
        Host.Tap(Pixel(0, 0));
        Host.Tap(Keys.Home);
        Device.Clipboard = "Mary";
        Host.Hold(Keys.RightCommand);
        // There is room for one more letter. The pasted text is cut to "M" at the cursor in front,
        // and "Jane" stays whole.
        Host.Tap(Keys.V);
        Assert.Equal("MJane", input.Text);
    }

    [Fact]
    public void Children_follow_a_parent_that_moves_right_after_it_became_a_rectangle()
    {
        var plate = new SceneObject("Plate");
        var food = plate.Transform.AddChild("Food");
        // Asking here makes the child work out its place before the parent's Transform is replaced
        // by a Rectangle, so a place kept from then would show below.
        Assert.Equal(0, food.Position.x);
        plate.AddComponent<Rectangle>().LocalPosition = new(5, 0, 0);
        Assert.Equal(5, food.Position.x);
    }

    [Fact]
    public void Keys_in_a_text_input_never_halve_an_emoji()
    {
        var input = Add(canvas, "Input", default, 300, 100).SceneObject.AddComponent<TextInput>();
        Host.Tap(Pixel(0, 0));
        Host.Type("a😀b😀");
        Host.Step();
        // An emoji takes two chars in a C# string, and keys have to treat both as one letter.
        // Backspace removes the last emoji, two steps left pass "b" and the other emoji, and
        // Delete then removes that one whole.
        Host.Tap(Keys.Backspace);
        Assert.Equal("a😀b", input.Text);
        Host.Tap(Keys.Left);
        Host.Tap(Keys.Left);
        Host.Tap(Keys.Delete);
        Assert.Equal("ab", input.Text);
        // "ab" leaves room for one char. "c" takes it, and no half of the emoji may slip in
        // behind.
        input.Limit = 3;
        Host.Type("c😀");
        Host.Step();
        Assert.Equal("acb", input.Text);
    }

    /// <summary>
    /// At 0 the three options of 100 units lie below, at -100, -200 and -300. At -400 only 50 units
    /// are left below, so the list opens above, and its last option, next to the dropdown, is again
    /// at -300.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-400)]
    public void A_dropdown_opens_where_there_is_room(float y)
    {
        var dropdown = Add(canvas, "Dropdown", new(0, y), 300, 100).SceneObject.AddComponent<Dropdown>();
        dropdown.Options.AddRange(["Carrot", "Tomato", "Lemon"]);
        Host.Tap(Pixel(0, y));
        Host.Tap(Pixel(0, -300)); // the last option, below or above
        Assert.Equal("Lemon", dropdown.Chosen);
    }

    /// <summary>
    /// Eight options need 800 units, more than there is on either side of the dropdown, so the list
    /// moves up to the canvas's top edge: rows of 100 from 450 to -250. Twenty would need 2000, so
    /// they shrink to 1000 / 20 = 50 each and fill the canvas from 475 to -475.
    /// </summary>
    [Theory]
    [InlineData(8, 450, -250)]
    [InlineData(20, 475, -475)]
    public void All_options_of_a_long_dropdown_can_be_reached(int count, float firstY, float lastY)
    {
        var dropdown = Add(canvas, "Dropdown", default, 300, 100).SceneObject.AddComponent<Dropdown>();
        dropdown.Options.AddRange(Enumerable.Range(1, count).Select(number => $"{number}"));
        Host.Tap(Pixel(0, 0));
        Host.Tap(Pixel(0, lastY));
        Assert.Equal($"{count}", dropdown.Chosen);
        Host.Tap(Pixel(0, 0));
        Host.Tap(Pixel(0, firstY));
        Assert.Equal("1", dropdown.Chosen);
    }

    [Fact]
    public void A_dropdown_that_begins_without_a_choice_shows_no_text()
    {
        var dropdown = Add(canvas, "Dropdown").SceneObject.AddComponent<Dropdown>(d =>
        {
            // Option and value are given while the component is being added, so it begins without
            // a choice; -1 must not be used as an index.
            d.Options.Add("Carrot");
            d.Value = -1;
        });
        Assert.Equal("", dropdown.Chosen);
    }

    [Fact]
    public void A_texture_that_its_maker_releases_lasts_as_long_as_an_image_shows_it()
    {
        var photo = new Texture(4, 4);
        var image = Add(canvas, "Photo");
        image.GetComponent<Image>()!.Picture = photo;
        Host.Step();
        // The request is remembered: the texture lives on while the image shows it and goes when
        // the image is destroyed, with no second call.
        EngineObject.DestroyIfUnused(photo);
        Host.Step();
        Assert.True(photo.Alive);
        EngineObject.Destroy(image.SceneObject);
        Host.Step();
        Assert.False(photo.Alive);
    }

    [Fact]
    public void An_image_keeps_its_place_over_others_of_a_lower_canvas()
    {
        var below = Add(canvas, "Below").SceneObject.AddComponent<Button>();
        var top = new SceneObject("Top");
        top.AddComponent<Canvas>(c =>
        {
            c.Height = 1000;
            c.SortingOrder = 5;
        });
        top.AddComponent<PointerCatcher>();
        // As the first sibling the new canvas would lie underneath, so only its sorting order of 5
        // can put its image on top. With -1 it falls behind the first canvas, and the button is
        // hit.
        top.Transform.SiblingIndex = 0;
        Add((Rectangle)top.Transform, "Above");
        Assert.Equal("Above", EventSystem.ElementAt(Pixel(0, 0))?.Name);
        top.GetComponent<Canvas>()!.SortingOrder = -1;
        Assert.Same(below.SceneObject, EventSystem.ElementAt(Pixel(0, 0))?.SceneObject);
    }

    [Fact]
    public void A_canvas_that_is_switched_off_can_be_fitted_too()
    {
        var component = canvas.GetComponent<Canvas>()!;
        component.Enabled = false;
        Host.Resize(500, 500);
        // Fit has to work when called directly: 1000 units of height in a square window give a
        // width of 1000.
        component.Fit();
        Assert.Equal(new Vector2(1000, 1000), canvas.Size);
    }

    /// <summary>
    /// Offers one of each debug control and keeps their results in fields, where the test reads
    /// them. Locked switches off the text field alone.
    /// </summary>
    private sealed class Panel : Script
    {
        public int Clicks;
        public bool On;
        public bool Locked;
        public string Word = "";

        protected override void OnDebugWindows() => DebugWindows.Window("panel", new(100, 50, 300, 300), "Panel", () =>
        {
            // The two labels share a row and take the height of one. The distances that the test
            // taps at depend on this order and these heights.
            DebugWindows.Row(() => { DebugWindows.Label("a"); DebugWindows.Label("b"); });
            if (DebugWindows.Button("OK", 200, 40)) Clicks++;
            On = DebugWindows.Toggle("on", On);
            DebugWindows.Enabled = !Locked;
            Word = DebugWindows.TextField(Word);
            // Enabled is shared by what is drawn after it, so it has to be switched on again here.
            DebugWindows.Enabled = true;
        });
    }

    [Fact]
    public void Debug_windows_answer_to_pointer_and_keys()
    {
        var panel = new SceneObject("Panel").AddComponent<Panel>();
        // The window has to be drawn before its controls can be hit.
        Host.Step(3);
        void TapDown(float fromTop)
        {
            // Debug windows count from the top and the pointer from the bottom. The window begins
            // 50 below the top, so 75 inside it is 500 - 50 - 75 = 375; x is 15 to the right of
            // its left edge.
            Host.Tap(new Vector2(115, 500 - 50 - fromTop));
            Host.Step();
        }
        TapDown(75);
        Assert.Equal((1, false), (panel.Clicks, panel.On));
        TapDown(115);
        TapDown(140);
        Host.Type("hi");
        Host.Step(2);
        Assert.Equal((1, true, "hi"), (panel.Clicks, panel.On, panel.Word));

        // A locked field may get a text that ends before the place where the player was typing.
        panel.Locked = true;
        panel.Word = "";
        Host.StepSeconds(1);
        Assert.Empty(Host.Errors);
    }
}
