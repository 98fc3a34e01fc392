/*
 * Lays out RichText in a headless host and checks line breaks, right-to-left order, measured
 * boxes, meshes and the texture that holds the letters. Caption makes the text under test and
 * Lines turns its characters back into a readable text, with a bar between lines. Most tests read
 * a measure straight after a change, with no step of the host between, so the layout has to be
 * brought up to date by the reading itself.
 */
namespace Kelvo.Engine.Tests;

public sealed class TextTests : HeadlessTest
{
    public override void Dispose()
    {
        // Runs after each test of this class, so an error that was only logged fails the test too.
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    /// <summary>
    /// The size is set before the caller's own settings, so a test can still override it. The pixel
    /// ranges in the tests below are meant for size 100.
    /// </summary>
    private static RichText Caption(string text, Action<RichText>? more = null) =>
        new SceneObject("Caption").AddComponent<RichText>(t =>
        {
            t.Text = text;
            t.FontSize = 100;
            more?.Invoke(t);
        });

    /// <summary>
    /// Characters holds no tags, so only shown text is collected, in the order in which it was
    /// written and not from left to right. Trim removes the space at which a line was broken. Each
    /// line needs at least one character, since its entry begins as null.
    /// </summary>
    private static string Lines(RichTextBase t)
    {
        var lines = new string[t.LineCount];
        foreach (var c in t.Characters) lines[c.Line] += char.ConvertFromUtf32(c.Character);
        return string.Join('|', lines.Select(l => l.Trim()));
    }

    /// <summary>
    /// A width of 0 means no wrapping. At 420 the third word moves down, and tags must not change
    /// that. A word longer than the box is cut between letters, and a tag with an unknown name
    /// stays as text.
    /// </summary>
    [Theory]
    [InlineData("one two three", 0, "one two three")]
    [InlineData("one two three", 420, "one two|three")]
    [InlineData("a\nb<br>c", 0, "a|b|c")]
    [InlineData("<b>one</b> <size=50>two</size> <u>three</u>", 420, "one two|three")]
    [InlineData("<B>ONE</B><BR><SIZE=50>TWO</SIZE>", 0, "ONE|TWO")]
    [InlineData("1 < 2, <unknown> stays", 0, "1 < 2, <unknown> stays")]
    [InlineData("Donaudampfschiff", 420, "Donaud|ampfsc|hiff")]
    public void Text_wraps_between_words(string text, float width, string expected)
    {
        var caption = Caption(text, t => t.BoxSize = new(width, 0));
        Assert.Equal(expected, Lines(caption));
        // The lower bound catches a width that was never measured and is still 0.
        if (width > 0) Assert.InRange(caption.RenderedWidth, width / 4, width);
    }

    /// <summary>Every system draws these letters with a font of its own, so the box is measured.</summary>
    [Theory]
    [InlineData("one 日本語中", "one 日本|語中")]
    [InlineData("one 日本。語", "one 日|本。語")]
    [InlineData("one 日「本」", "one 日|「本」")]
    public void Chinese_wraps_between_any_letters_but_no_mark_is_parted_from_its_letter(string text, string expected)
    {
        // Room for two Chinese letters and a pixel to spare. The full stop may not begin a line,
        // so 本 goes down with it. The opening bracket may not end one, so it goes down with 本.
        var width = Caption("one 日本").RenderedWidth + 1;
        Assert.Equal(expected, Lines(Caption(text, t => t.BoxSize = new(width, 0))));
    }

    /// <summary>
    /// Four letters are left, so the four signs of the tag are gone. An unknown tag would have been
    /// shown as text.
    /// </summary>
    [Fact]
    public void A_closing_tag_that_nothing_opened_is_not_shown_within_a_Hebrew_word() =>
        Assert.Equal(4, Caption("\u05e9\u05dc</b>\u05d5\u05dd").Characters.Length);

    [Theory]
    [InlineData(" \u05d0\u05d1 one", "one\u05d1\u05d0")]
    [InlineData("\u05d0\u05d1<b>\u05d2\u05d3</b>", "\u05d3\u05d2\u05d1\u05d0")]
    public void Hebrew_runs_from_right_to_left_after_a_space_and_across_a_tag(string text, string fromTheLeft)
    {
        // Characters come in the order of writing, so they are sorted by their left edge to get
        // what the eye sees. In the first case the Hebrew stands to the right of "one" although a
        // space comes before it.
        var letters = Caption(text).Characters.ToArray().Where(c => c.IsVisible).OrderBy(c => c.BottomLeft.x);
        Assert.Equal(fromTheLeft, string.Concat(letters.Select(c => (char)c.Character)));
    }

    [Fact]
    public void A_Hebrew_word_that_is_too_long_begins_in_the_upper_line()
    {
        var width = Caption("\u05d0\u05d1").RenderedWidth + 1;
        var caption = Caption("\u05d0\u05d1\u05d0\u05d1\u05d2\u05d3", t => t.BoxSize = new(width, 0));
        // The box holds the first two letters. A break made after the letters were reversed would
        // put the end of the word in the upper line. How the last two letters are divided is left
        // open.
        Assert.StartsWith("\u05d0\u05d1|\u05d0\u05d1|", Lines(caption));
    }

    [Fact]
    public void A_line_under_Hebrew_words_is_as_long_as_the_words()
    {
        var caption = Caption("<u>\u05d0\u05d1 \u05d2\u05d3</u>");
        var width = caption.Bounds.Size.x;
        // The line is the last quad of the mesh.
        var line = caption.DrawnMesh!.Vertices[^4..];
        // The line has to span the space between the words as well, so its width is compared with
        // that of the whole box.
        Assert.Equal(width, line.Max(corner => corner.x) - line.Min(corner => corner.x), 0.01f);
    }

    [Fact]
    public void A_space_at_the_end_does_not_move_Hebrew_letters()
    {
        var word = Caption("\u05d0\u05d1");
        var wordAndSpace = Caption("\u05d0\u05d1 ");
        // In text that runs to the left, a space at the end lies on the left side, where counting
        // it would widen the text and shift the letters.
        Assert.Equal(word.RenderedWidth, wordAndSpace.RenderedWidth);
        Assert.Equal(word.Characters[0].BottomLeft, wordAndSpace.Characters[0].BottomLeft);
    }

    [Fact]
    public void Children_can_tell_a_capital_I_from_a_small_l() =>
        Assert.True(Caption("I").Bounds.Size.x > 1.5f * Caption("l").Bounds.Size.x);

    [Fact]
    public void Box_and_size_are_right_in_the_line_after_a_change()
    {
        var caption = Caption("Hello", t => t.Alignment = TextAlignment.Left);
        var box = caption.Bounds;
        // With no box size given, left alignment starts the text at the object's position, here 0.
        // The few pixels allowed are for the room beside the letter.
        Assert.InRange(box.Min.x, 0, 15);
        Assert.InRange(box.Size.x, 200, 300);
        caption.FontSize = 200;
        Assert.Equal(box.Size.x * 2, caption.Bounds.Size.x, 0.5f);
        Assert.Equal(caption.PreferredWidth, caption.RenderedWidth);
        // Bounds follows the object, so it is in world coordinates. The text starts at 1000 when
        // aligned left and ends there when aligned right.
        caption.Transform.Position = new(1000, 0);
        Assert.InRange(caption.Bounds.Min.x, 1000, 1030);
        caption.Alignment = TextAlignment.Right;
        Assert.InRange(caption.Bounds.Max.x, 970, 1000);
    }

    [Fact]
    public void Round_corners_leave_thin_parts_of_letters()
    {
        var letters = Caption("aå_").Characters;
        // The ring of the å must rise clearly above the a, and the underscore must keep some
        // height. Both are thin enough to vanish if the rounding took too much.
        Assert.True(letters[1].TopRight.y > letters[0].TopRight.y + 10);
        Assert.InRange(letters[2].TopRight.y - letters[2].BottomLeft.y, 3, 10);
    }

    /// <summary>Otherwise the shadow of the next letter in the texture would show an end of the line.</summary>
    [Fact]
    public void A_line_under_words_has_room_at_both_ends_in_the_texture_of_the_letters()
    {
        var line = GlyphAtlas.Line;
        // The picture of the line is as wide as it is high, and the glyph is its middle.
        var toEdge = line.Height / 2;
        Assert.InRange(Alpha(0), 0.5f, 1);
        Assert.InRange(Alpha(-toEdge), 0, 0.05f);
        // The picture has an even count of pixels around its middle. With a height of 20 they run
        // from -10 to 9, hence the minus 1 on this side.
        Assert.InRange(Alpha(toEdge - 1), 0, 0.05f);

        float Alpha(int fromMiddle) => GlyphAtlas.Texture.GetPixel(line.X + line.Width / 2 + fromMiddle, line.Y + toEdge).a;
    }

    [Fact]
    public void The_largest_size_that_fits_is_found()
    {
        var caption = Caption("some words to fit", t =>
        {
            t.BoxSize = new(600, 300);
            t.AutoSize = true;
            t.MinSize = 10;
            t.MaxSize = 500;
        });
        Assert.True(caption.Characters.Length > 0);
        Assert.InRange(caption.RenderedSize, 90, 130);
        Assert.True(caption.RenderedWidth <= 600.1f && caption.RenderedHeight <= 300.1f);
        // The new limit lies below the size found before, so the result must be the limit itself.
        caption.MaxSize = 40;
        Assert.Equal(40, caption.RenderedSize);
        Assert.True(caption.Bounds.Size.x > 0);
    }

    [Fact]
    public void Corners_moved_by_code_hold_until_the_next_rebuild_and_every_rebuild_is_told()
    {
        var told = 0;
        var caption = Caption("a b");
        RichTextBase.TextChanged += t =>
        {
            // Lifts the first letter, as filters do, and asks for a rebuild on the way.
            if (t != caption) return;
            // Counted before the call to Rebuild, which raises this event again from within. That
            // inner call sees 2 and returns, which ends the recursion. Only then is the corner
            // lifted, on the mesh of the last rebuild.
            told++;
            if (told > 1) return;
            t.Rebuild();
            t.Vertices[t.Characters[0].FirstVertex].y += 50;
            t.PushVertices();
        };
        var plain = caption.TextBounds;
        Assert.Equal(2, told);
        // The space has no quad, so the b begins at vertex 4, right after the four corners of the
        // a.
        Assert.Equal((0, 4, false),
            (caption.Characters[0].FirstVertex, caption.Characters[2].FirstVertex, caption.Characters[1].IsVisible));
        var lifted = caption.DrawnMesh!.Vertices[0].y;
        // This third call leaves the corners alone, so the first one drops back by 50.
        caption.Rebuild();
        Assert.Equal(lifted - 50, caption.DrawnMesh.Vertices[0].y, 0.01f);
        Assert.Equal(plain, caption.TextBounds);

        // Steps without a change must not cause a rebuild.
        Host.Step(10);
        Assert.Equal(3, told);
    }

    [Fact]
    public void Settings_travel_as_one_text_without_words_font_and_material()
    {
        var source = Caption("source", t =>
        {
            t.Color = Color.Red;
            t.LineSpacing = -8;
            t.Alignment = TextAlignment.Top;
            t.Margins = new(1, 2, 3, 4);
        });
        var target = Caption("target");
        // The target keeps its own words and takes over the rest.
        target.SettingsFromJson(source.SettingsToJson());
        Assert.Equal(("target", Color.Red, -8f, TextAlignment.Top, new Vector4(1, 2, 3, 4)),
            (target.Text, target.Color, target.LineSpacing, target.Alignment, target.Margins));
    }

    [Fact]
    public void Links_are_found_under_a_pixel()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var caption = Caption("see <link=site>here</link>");
        var letter = caption.Characters[^1];
        // The middle of the last letter lies inside the link, while the first letter stands before
        // it.
        Assert.Equal("site", caption.LinkAt(camera.WorldToScreen((letter.BottomLeft + letter.TopRight) * 0.5f)));
        Assert.Null(caption.LinkAt(camera.WorldToScreen(caption.Characters[0].BottomLeft)));
    }

    [Fact]
    public void A_picture_taken_between_two_frames_shows_the_right_letters_while_new_ones_arrive()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var caption = Caption("Hello");
        Host.Step();
        var corners = caption.DrawnMesh!.Uv;
        var version = GlyphAtlas.Version;
        // Blank pictures of this size are added until the version changes, which here means that
        // the texture has grown.
        const int side = 500;
        while (GlyphAtlas.Version == version) GlyphAtlas.Add(new byte[side * side], side, side);
        // No step of the host lies between the growth and this picture, so rendering itself has to
        // renew the texture coordinates. A corner at 0.5 has to be at 0.25 afterwards.
        camera.Render();
        // The letters keep their pixels in a texture that is twice as wide.
        Assert.Equal(corners[^1].x / 2, caption.DrawnMesh.Uv[^1].x, 1e-5f);
    }

    /// <summary>Fonts have more letters than one texture can hold.</summary>
    [Fact]
    public void A_letter_that_finds_no_room_in_the_texture_does_not_end_the_game() =>
        Assert.Null(GlyphAtlas.Add(new byte[5000], width: 1, height: 5000));
}
