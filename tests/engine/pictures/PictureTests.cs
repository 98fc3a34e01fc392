/*
 * Checks how SVG and PNG files become textures, outlines and scene pictures. Tests write a small
 * drawing with Author, load it through Assets or a Picture component, and compare pixels, bounds,
 * meshes or console messages with values worked out from the drawing's coordinates. SVG measures y
 * downwards while textures and scenes measure it upwards, so most expected positions contain a
 * flip. Drawings that cannot be shown or would cost too much must give null and one message.
 */
namespace Kelvo.Engine.Tests;

public sealed class PictureTests : HeadlessTest
{
    /// <summary>
    /// Shared by several tests, whose expected numbers depend on its coordinates, pivots and part
    /// names.
    /// </summary>
    private const string Face = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 100" data-pivot="100 100">
          <defs>
            <linearGradient id="warm" x2="0" y2="1"><stop offset="0" stop-color="#f00"/><stop offset="1" stop-color="#00f"/></linearGradient>
            <clipPath id="left"><rect width="20" height="100"/></clipPath>
          </defs>
          <g id="HEAD" data-pivot="100 90" transform="translate(50 0)" fill="#ff8000">
            <rect width="100" height="80"/>
            <g id="EYE"><circle cx="20" cy="20" r="10" fill="#fff" stroke="#000" stroke-width="4"/></g>
          </g>
          <g id="SKY"><rect x="0" width="40" height="100" fill="url(#warm)" clip-path="url(#left)"/></g>
          <g id="GLASS" opacity="0.5"><rect x="160" y="0" width="20" height="20" style="fill:#0f0"/><rect x="170" y="0" width="20" height="20" fill="lime"/></g>
        </svg>
        """;

    [Theory]
    [InlineData(100, 40, "#ff8000ff")] // inherited fill, below the group's transform
    [InlineData(70, 20, "#ffffffff")]
    [InlineData(5, 99, "#0300fcff")] // the gradient's lower end
    [InlineData(5, 0, "#fe0001ff")]
    [InlineData(30, 50, "#00000000")] // clipped away
    [InlineData(175, 10, "#00ff0080")] // group opacity counts once where shapes overlap
    public void A_drawing_reads_back_at_its_own_size_with_row_0_at_the_bottom(int x, int fromTop, string expected)
    {
        Author("resources/Face.svg", Face);
        // The name is written in lower case on purpose: the file is Face.svg, and loading must not
        // depend on case.
        var texture = Assets.Load<Texture>("face")!;
        Assert.Equal((200, 100), (texture.Width, texture.Height));
        Color.TryParse(expected, out var wanted);
        // Row 0 is at the bottom, so a distance from the top in a drawing 100 high becomes row 99
        // - fromTop.
        Color32 a = wanted, b = texture.GetPixel(x, 99 - fromTop);
        // Two clear pixels count as equal whatever colour they carry. Otherwise the differences of
        // all four channels together must stay below 6, which leaves room for rounding and for
        // sampling the gradient.
        var bothClear = a.a == 0 && b.a == 0;
        var difference = Math.Abs(a.r - b.r) + Math.Abs(a.g - b.g) + Math.Abs(a.b - b.b) + Math.Abs(a.a - b.a);
        Assert.True(bothClear || difference < 6, $"expected {a}, got {b}");
    }

    /// <summary>
    /// Red 300 becomes 255 and blue -4 becomes 0. In the gradient, an opacity of 1.5 counts as 1,
    /// and both stops share one colour, so every pixel should be the same solid orange.
    /// </summary>
    [Theory]
    [InlineData("rgb(300, 128, -4)")]
    [InlineData("url(#strong)")]
    public void Colours_beyond_their_range_are_full_or_none(string fill)
    {
        Author("resources/Sun.svg", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10">
              <linearGradient id="strong"><stop stop-color="#ff8000" stop-opacity="1.5"/><stop offset="1" stop-color="#ff8000"/></linearGradient>
              <rect width="10" height="10" fill="{fill}"/>
            </svg>
            """);
        Assert.Equal(new Color32(255, 128, 0, 255), (Color32)Assets.Load<Texture>("Sun")!.GetPixel(5, 5));
    }

    [Fact]
    public void Parts_stand_on_their_pivots_where_the_file_has_them()
    {
        Author("resources/Face.svg", Face);
        var head = Child(new SceneObject("Root"), "HEAD");
        var eye = Child(head, "EYE");
        head.AddComponent<Picture>(p =>
        {
            p.File = "Face";
            p.Part = "HEAD";
        });
        eye.AddComponent<Picture>(p =>
        {
            p.File = "Face";
            p.Part = "EYE";
        });

        // The pivot (100, 90) is measured from the middle of the view box, (100, 50), and flipped:
        // 100 - 100 = 0 and 50 - 90 = -40.
        Assert.Equal(new Vector3(0, -40), head.Transform.LocalPosition);
        // EYE has no pivot of its own, so its circle's centre serves: 20 + 50 = 70 across after
        // the group's transform, and 20 down. From HEAD's pivot that is 70 - 100 = -30 and 90 - 20
        // = 70.
        Assert.Equal(new Vector3(-30, 70), eye.Transform.LocalPosition);
        Assert.Equal(Vector3.Zero, eye.Transform.At);

        // The stroke's half width and a margin of one unit on each side.
        var box = eye.GetComponent<Renderer>()!.Bounds;
        Assert.Equal((new Vector3(-30, 30), new Vector3(26, 26)), (box.center, box.Size));
        Assert.Equal("EYE", eye.GetComponent<MeshFilter>()!.SharedMesh!.Name);
    }

    [Fact]
    public void A_picture_has_room_for_its_fill_where_the_dashes_leave_a_gap()
    {
        Author("resources/Tile.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
              <g id="TILE"><rect x="50" y="50" width="100" height="100" fill="red" stroke="black" stroke-dasharray="10 1000"/></g>
            </svg>
            """);
        var tile = new SceneObject("Tile");
        tile.AddComponent<Picture>(p =>
        {
            p.File = "Tile";
            p.Part = "TILE";
        });
        // The outline is 400 long, but the dash pattern paints only its first 10 units, along the
        // top edge. A box taken from the painted stroke alone would be about one unit high and cut
        // off the fill.
        Assert.InRange(BoxOf(tile).height, 100, 104);
    }

    [Fact]
    public void A_part_stays_itself_when_the_drawing_also_shows_a_copy_of_it()
    {
        const string lamp = """<g id="LAMP"><rect id="BULB" width="10" height="10"/></g>""";
        // The second drawing shows the lamp again 50 units to the right. If the copy counted
        // towards BULB's box, its centre would move.
        Assert.Equal(PlaceOfBulb(lamp), PlaceOfBulb(lamp + """<use href="#LAMP" x="50"/>"""));

        Vector3 PlaceOfBulb(string shapes)
        {
            // The length of the shapes keeps the two drawings in separate files.
            var file = $"Lamp{shapes.Length}";
            Author($"resources/{file}.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">{shapes}</svg>""");
            var bulb = new SceneObject("Bulb").AddComponent<Picture>(p =>
            {
                p.File = file;
                p.Part = "BULB";
            });
            return bulb.GetComponent<Renderer>()!.Bounds.center;
        }
    }

    [Fact]
    public void A_graph_can_change_the_file_and_then_the_part()
    {
        Author("resources/Face.svg", Face);
        Author("resources/Tile.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><g id="TILE"><rect width="20" height="20"/></g></svg>
            """);
        var shown = new SceneObject("Shown");
        shown.AddComponent<Picture>(p => p.Show("Face", "EYE"));
        // For a moment the part is still EYE, which Tile.svg does not have. That state between two
        // settings must not be reported as an error.
        Members.Set(shown, "Picture.file", "Tile");
        Members.Set(shown, "Picture.part", "TILE");
        Assert.Equal("TILE", shown.GetComponent<MeshFilter>()!.SharedMesh!.Name);
        Members.Set(shown, "Picture.part", "");
        // This is the size of the whole view box; the TILE part covers only 20 by 20 of it.
        Assert.Equal(new Vector2(40, 40), BoxOf(shown).Size);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_copy_keeps_what_code_made_of_the_picture()
    {
        Author("resources/Face.svg", Face);
        var source = new SceneObject("Face");
        source.AddComponent<Picture>(p => p.File = "Face");
        // The drawing's pivot (100, 100) is the middle of its bottom edge, so the box runs from
        // -100 to 100 and upwards from 0.
        Assert.Equal(new Rect(-100, 0, 200, 100), BoxOf(source));
        var material = new Material("SVG/Color");
        source.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        source.GetComponent<MeshFilter>()!.SharedMesh = Mesh.Quad(10, 10);

        var copy = EngineObject.Clone(source);

        Assert.Same(material, copy.GetComponent<MeshRenderer>()!.SharedMaterial);
        // A copy that drew its file again would be 200 by 100 instead of showing the quad that
        // replaced the mesh.
        Assert.Equal(new Rect(-5, -5, 10, 10), BoxOf(copy));
    }

    [Fact]
    public void The_transparent_pixel_beside_a_black_one_is_dark()
    {
        // The clear pixel next to black starts at zero, so the check fails if colour from the
        // white one two places away spreads into it.
        Color32[] row = [new(0, 0, 0, 255), default, default, new(255, 255, 255, 255)];
        StraightAlpha.From(row, width: 4);
        Assert.Equal(0, row[1].a);
        Assert.InRange(row[1].r + row[1].g + row[1].b, 0, 3);
    }

    [Fact]
    public void Texels_of_a_png_stay_as_stored()
    {
        var thin = new Texture(1, 2);
        // Such values are easily lost: multiplying by an alpha of 3 and dividing again turns 200
        // into about 170, and an alpha of 0 would erase the colour altogether.
        thin.SetPixels((ReadOnlySpan<Color32>)[new(200, 100, 50, 3), new(1, 2, 3, 0)]);
        Author("resources/Thin.png", thin.EncodePng());
        Assert.Equal(thin.GetPixels32(), Assets.Load<Texture>("Thin")!.GetPixels32());
    }

    /// <summary>
    /// Areas are fractions of the picture. A circle of radius 40 in a 100 by 100 drawing covers
    /// about 0.5, and the 60 by 40 rectangle covers 0.24 with four corners, also when it is reached
    /// through references to shapes defined later. Without an opaque shape there are no points.
    /// </summary>
    [Theory]
    [InlineData("""<circle cx="50" cy="50" r="40"/><circle cx="95" cy="5" r="4"/>""", 12, 48, 0.5f)]
    [InlineData("""<rect x="20" y="30" width="60" height="40"/>""", 4, 4, 0.24f)]
    [InlineData("""<use href="#a"/><defs><g id="a"><use href="#b"/></g><rect id="b" x="20" y="30" width="60" height="40"/></defs>""", 4, 4, 0.24f)]
    [InlineData("", 0, 0, 0)]
    public void The_outline_surrounds_the_largest_opaque_shape(string shapes, int fewest, int most, float area)
    {
        Author("resources/Shape.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">{shapes}</svg>""");
        var points = Assets.Load<Texture>("Shape")!.Outline;
        Assert.InRange(points.Length, fewest, most);
        Assert.Equal(area, AreaOf(points), 0.02f);
    }

    [Fact]
    public void What_a_drawing_cannot_show_is_an_error_that_names_the_file()
    {
        Author("resources/Bad.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><text>a</text></svg>""");
        Assert.Null(Assets.Load<Texture>("Bad"));
        Assert.Contains("Bad.svg", Assert.Single(Host.Console).Text);
    }

    /// <summary>Each of them once took the stack, the memory or a processor without end.</summary>
    public static TheoryData<string, string> Traps => new()
    {
        { "nested too deeply", $"{Repeat("<g>", 20_000)}<circle r='1'/>{Repeat("</g>", 20_000)}" },
        { "too large", string.Concat(Enumerable.Range(1, 11).Select(i => $"<g id='u{i}'>{Repeat($"<use href='#u{i - 1}'/>", 10)}</g>")) },
        { "nested too deeply", "<g id='a'><use href='#a'/><use href='#a'/></g>" },
        { "without end", "<linearGradient id='a' href='#a'/><rect width='9' height='9' fill='url(#a)'/>" },
        { "too many attributes", $"<rect style='{string.Concat(Enumerable.Range(0, 10_000).Select(i => $"a{i}:1;"))}'/>" },
        { "dashes", "<path d='M0 0H1e9' stroke='red' stroke-dasharray='0.001'/>" },
        { "transparent groups", $"{Repeat("<g opacity='0.5'>", 40)}<circle r='1'/><circle r='1'/>{Repeat("</g>", 40)}" },
        { "lie over each other", Repeat("<rect width='4000' height='4000'/>", 1000) },
    };

    /// <summary>
    /// Small files can ask for enormous work: eleven levels of ten references each lead to 10^11
    /// circles, and a line of 1e9 with dashes of 0.001 has about 10^12 pieces. Each must be refused
    /// with the limit it exceeds, of which the first argument is a fragment.
    /// </summary>
    [Theory]
    [MemberData(nameof(Traps))]
    public void A_drawing_that_would_never_be_done_is_refused(string why, string shapes)
    {
        // The group u0 is the innermost shape that the chain of references in the second trap ends
        // in.
        Author("resources/Trap.svg",
            $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 4000 4000'><g id='u0'><circle r='1'/></g>{shapes}</svg>");
        Assert.Null(Assets.Load<Texture>("Trap"));
        Assert.Contains(why, Assert.Single(Host.Console).Text);
    }

    /// <summary>
    /// Sums the cross products of neighbouring corners and halves them. The sign is kept, so an
    /// outline that runs clockwise, with y upwards, gives a negative area and fails the test. An
    /// empty outline gives 0.
    /// </summary>
    private static float AreaOf(Vector2[] outline)
    {
        var twice = 0f;
        for (var i = 0; i < outline.Length; i++)
        {
            var next = outline[(i + 1) % outline.Length];
            twice += outline[i].x * next.y - outline[i].y * next.x;
        }
        return twice / 2;
    }

    private static string Repeat(string text, int times) => string.Concat(Enumerable.Repeat(text, times));

    /// <summary>
    /// Flattens the renderer's bounds to x and y. The objects measured here stand at the origin, so
    /// the box is also relative to their pivot.
    /// </summary>
    private static Rect BoxOf(SceneObject o)
    {
        var box = o.GetComponent<Renderer>()!.Bounds;
        return new(box.Min, box.Size);
    }
}
