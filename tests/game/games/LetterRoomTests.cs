/*
 * Checks that letters fit the things they are written on. The first test photographs a game with
 * its labels empty and again with each wide letter, then counts the pixels where a letter lies on
 * ground unlike that at the label's middle; it is skipped where nothing can be drawn. The second
 * needs no picture and compares widths, taken from the vertices of a text or the lines of a thick
 * letter.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

/// <summary>The letters of real games, drawn on the signs, cans and keys that carry them.</summary>
public sealed class LetterRoomTests() : GameTest(draw: HeadlessHost.CanDraw)
{
    private const string Widest = "JQWMЁЙЖЩЫÑ";

    /// <summary>How many pixels around the middle of a label count. On the phone, the next letter begins a little farther on.</summary>
    private const int Reach = 80;

    /// <summary>
    /// Only labels that show exactly one letter count; digits, words and empty captions drop out.
    /// The search runs anew at each use, so the result must be kept before Write empties the
    /// captions.
    /// </summary>
    private static FittingLetter[] Labels =>
        [.. Search.All<FittingLetter>().Where(label => Caption(label).Text is [var letter] && char.IsLetter(letter))];

    [SkippableTheory]
    [InlineData("ISLAND_CAR")]
    [InlineData("JELLY_ROPE")]
    [InlineData("PHONE", "wait Game in Choose", "tap @-300,-85", "wait Game in Ask", "wait 1")]
    [InlineData("ROLLER_COASTER")]
    [InlineData("SANDWICH")]
    [InlineData("SUPERHERO")]
    [InlineData("TONGUE_FOOD")]
    [InlineData("WINTER_CANNON")]
    public void The_widest_letters_stay_on_the_ground_of_their_label(string game, params string[] before)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        Host.Draws = false;
        StartGame(game);
        Host.StepSeconds(3);
        PlayToEnd(string.Join('\n', before));
        var labels = Labels;
        Assert.NotEmpty(labels);
        Write(labels, "");
        var ground = Photo();
        var faults = new List<string>();
        foreach (var letter in Widest)
        {
            Write(labels, $"{letter}");
            var photo = Photo();
            // Up to 8 stray pixels are let pass. Faults are gathered over all letters, so that one
            // failure names every letter and label concerned.
            faults.AddRange(
                labels.Where(label => Strays(label, ground, photo) > 8).Select(label => $"{letter} on {label.Transform.Parent?.Name}"));
        }
        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("И", "Й", 1)]
    [InlineData("N", "Ñ", 1)]
    [InlineData("E", "Ё", 0.9f)]
    public void A_letter_with_marks_is_as_large_as_the_letter_without(string plain, string marked, float shareOfSize)
    {
        var label = EngineObject.Clone(Assets.Load<SceneObject>("Prefabs/Games/Label")!).GetComponent<RichText>()!;
        Assert.Equal(WidthOnSign(plain), WidthOnSign(marked), 0.1f);
        Assert.All(["FACTORY_OF_COOKIES/Cookie", "SWEET_SHOP/Sweet", "SWEET_SHOP/Case"], template =>
        {
            var thick = Assets.Load<SceneObject>($"Games/{template}")!.GetComponentInChildren<ThickLetter>(true)!;
            // Compares the letters by ratio, as the templates differ in size. Ё may be a tenth
            // narrower than E here, though on the sign both must be equally wide.
            Assert.Equal(shareOfSize, WidthOf(thick, marked) / WidthOf(thick, plain), 0.02f);
        });

        float WidthOnSign(string letter)
        {
            label.Text = letter;
            // The vertices are read straight after the text changes, so the mesh has to be rebuilt
            // first.
            label.Rebuild();
            return WidthOf(label.Vertices.ToArray().Select(corner => corner.x));
        }
    }

    private static float WidthOf(ThickLetter thick, string letter) =>
        WidthOf(thick.Lines(letter).SelectMany(line => line).Select(point => point.x));

    /// <summary>
    /// The distance between the outermost points; it needs at least one point.
    /// </summary>
    private static float WidthOf(IEnumerable<float> places)
    {
        var sorted = places.Order().ToArray();
        return sorted[^1] - sorted[0];
    }

    private static RichText Caption(FittingLetter label) => label.GetComponent<RichText>()!;

    private static void Write(FittingLetter[] labels, string text)
    {
        foreach (var label in labels) Caption(label).Text = text;
    }

    private static Texture Photo() => Snapshot.Photograph(Camera.Main!, Screen.Width, Screen.Height);

    /// <summary>The pixels that the letter colours although the ground there is another than at its middle.</summary>
    private int Strays(FittingLetter label, Texture ground, Texture photo)
    {
        var middle = Host.PixelOf(label.SceneObject);
        var own = ground.GetPixel((int)middle.x, (int)middle.y);
        // A square of 160 by 160 pixels around the middle, cut off at the edges of the screen.
        var near = from x in Enumerable.Range((int)middle.x - Reach, 2 * Reach)
                   from y in Enumerable.Range((int)middle.y - Reach, 2 * Reach)
                   where x >= 0 && x < Screen.Width && y >= 0 && y < Screen.Height
                   select (letter: photo.GetPixel(x, y), ground: ground.GetPixel(x, y));
        // A pixel strays only if the letter changed it and the ground there is not the label's
        // own. Letter pixels on the label, and foreign ground that no letter touches, do not
        // count.
        return near.Count(pixel => Differs(pixel.letter, pixel.ground) && Differs(pixel.ground, own));
    }

    /// <summary>
    /// Adds up the differences of the three channels and ignores alpha: 0.2 in red and 0.2 in green
    /// make 0.4 and differ, while 0.2 in one channel alone does not.
    /// </summary>
    private static bool Differs(Color a, Color b) => MathF.Abs(a.r - b.r) + MathF.Abs(a.g - b.g) + MathF.Abs(a.b - b.b) > 0.3f;
}
