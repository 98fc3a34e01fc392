/*
 * Checks that BinaryRecords writes object graphs to a file and reads them back as BinaryObject
 * values with the same names, types and shared references. All tests use one path, set in the
 * constructor. One test also decodes the file with the platform's own NrbfDecoder, to check the
 * format and not just the round trip.
 */
using System.Formats.Nrbf;

namespace Kelvo.Engine.Tests;

public sealed class BinaryRecordsTests : HeadlessTest
{
    private readonly string file;

    /// <summary>
    /// Set here because a field initializer would run before the base class's constructor.
    /// </summary>
    public BinaryRecordsTests() => file = Path.Combine(Folders.Persistent, "records.dat");

    [Fact]
    public void Objects_come_back_as_plain_data()
    {
        var letter = new BinaryObject("Game.Letter", "Game") { ["name"] = "Ж", ["rating"] = 0.5f, ["seen"] = true };
        // The same letter stands twice with a null between, to check that identity and gaps
        // survive.
        var root = new BinaryObject("Game.Ratings", "Game")
        {
            ["version"] = 3,
            ["letters"] = new object?[] { letter, null, letter },
            ["names"] = new[] { "a", "b" },
            ["counts"] = new[] { 1, 2, 3 },
            ["inner"] = new BinaryObject("System.Version") { ["_Major"] = 7L },
            ["none"] = null,
        };
        BinaryRecords.Write(file, root);

        var back = Assert.IsType<BinaryObject>(BinaryRecords.Read(file));
        Assert.Equal(("Game.Ratings", 3, 7L),
            (back.TypeName, back.Get<int>("version"), back.Get<BinaryObject>("inner")!.Get<long>("_Major")));
        var letters = back.Get<object?[]>("letters")!;
        Assert.Same(letters[0], letters[2]);
        // The members are compared as boxed objects, so their types must match too: a rating read
        // back as a double would fail.
        Assert.Equal(("Ж", 0.5f, true),
            (((BinaryObject)letters[0]!)["name"], ((BinaryObject)letters[0]!)["rating"], ((BinaryObject)letters[0]!)["seen"]));
        Assert.Equal([1, 2, 3], back.Get<int[]>("counts")!);
        Assert.Equal(["a", "b"], back.Get<string[]>("names")!);
        Assert.Empty(Host.Warnings);
    }

    /// <summary>Other readers only take such an array for what it is if the file names its type, also where a member holds it.</summary>
    [Fact]
    public void An_array_of_like_objects_keeps_their_type()
    {
        BinaryObject Letter(string name) => new("Game.Letter", "Game") { ["name"] = name };
        BinaryRecords.Write(file, new BinaryObject("System.Pair") { ["letters"] = new[] { Letter("A"), Letter("B") } });

        // The stream is closed at the end of this statement, before BinaryRecords opens the file.
        using (var stream = File.OpenRead(file))
            Assert.Equal("Game.Letter[]", ((ClassRecord)NrbfDecoder.Decode(stream)).GetArrayRecord("letters")!.TypeName.FullName);
        var back = Assert.IsType<BinaryObject>(BinaryRecords.Read(file));
        Assert.Equal(["A", "B"], back.Get<object?[]>("letters")!.Select(letter => ((BinaryObject)letter!)["name"]));
    }

    [Fact]
    public void Rubbish_is_a_warning_that_names_the_file()
    {
        foreach (var content in new byte[][] { [], [1, 2, 3], [.. "plain text, no records at all"u8] })
        {
            File.WriteAllBytes(file, content);
            Assert.Null(BinaryRecords.Read(file));
        }
        // A directory cannot be created while a file has its name. Reading a directory is the
        // fourth failure, after an empty file, three stray bytes and plain text.
        File.Delete(file);
        Directory.CreateDirectory(file);
        Assert.Null(BinaryRecords.Read(file));
        Assert.Equal(4, Host.Warnings.Count(w => w.Contains("records.dat")));
    }
}
