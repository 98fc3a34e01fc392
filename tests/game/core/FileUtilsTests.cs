/*
 * Tests the path, folder and reflection helpers. The folder test works on real files below
 * Folders.Persistent, and its steps build on each other: create, copy, copy again, clear. The
 * reflection test looks up types by name and binds delegates to the private methods at the end of
 * the class.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.Core;

public sealed class FileUtilsTests : GameTest
{
    /// <summary>
    /// The folder keeps its slash and the extension its dot, so the three parts joined give the
    /// path again.
    /// </summary>
    [Theory]
    [InlineData("/a/b/c.txt", "/a/b/", "c", ".txt")]
    [InlineData("c.txt", "", "c", ".txt")]
    [InlineData("a/b", "a/", "b", "")]
    [InlineData("", "", "", "")]
    public void Paths_are_taken_apart(string path, string dir, string file, string ext)
    {
        FileUtils.SplitPath(path, out var d, out var f, out var e);
        Assert.Equal((dir, file, ext), (d, f, e));
        Assert.Equal(dir + file, FileUtils.StripExtension(path));
    }

    /// <summary>
    /// One ".." is written for each folder left behind: from /data/app/files only "files" is left.
    /// A closing slash adds no level, and relative paths without a common start give the target
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData("/data/app/files", "/data/app/cache/x.png", "../cache/x.png")]
    [InlineData("/a/b/", "/a/c", "../c")]
    [InlineData("/a", "/a/b/c", "b/c")]
    [InlineData("/a", "/a", "")]
    [InlineData("a/b", "c/d", "c/d")]
    public void One_path_is_seen_from_another(string from, string to, string expected) =>
        Assert.Equal(expected, FileUtils.RelativePath(from, to));

    [Fact]
    public void Folders_are_copied_and_emptied()
    {
        string source = Path.Combine(Folders.Persistent, "source"), target = Path.Combine(Folders.Persistent, "new", "target");
        FileUtils.EnsureDir(source + "/sub/file.txt");
        File.WriteAllText(source + "/sub/file.txt", "x");
        // The link leads to the folder that holds both source and target, so following it would
        // copy the tree into itself or, when clearing, delete the copy.
        File.CreateSymbolicLink(source + "/link", Folders.Persistent);

        FileUtils.CopyDirectory(source, target);
        Assert.Equal("x", File.ReadAllText(target + "/sub/file.txt"));
        // Only "sub" arrives; the link is skipped.
        Assert.Single(Directory.GetFileSystemEntries(target));
        // Files that already exist are not overwritten.
        Assert.Throws<IOException>(() => FileUtils.CopyDirectory(source, target));

        FileUtils.ClearDirectory(source);
        // The folder itself must remain, since listing a missing one would throw.
        Assert.Empty(Directory.GetFileSystemEntries(source));
        Assert.True(File.Exists(target + "/sub/file.txt"));
        Assert.Throws<ArgumentException>(() => FileUtils.ClearDirectory("/"));
    }

    [Fact]
    public void Types_and_methods_are_found_by_name()
    {
        Assert.Equal(typeof(VornAppUILang), ReflectionUtils.FindType("Kelvo.ToolKit.Enums.VornAppUILang"));
        Assert.Null(ReflectionUtils.FindType("VornAppUILang"));
        Assert.Contains(typeof(MeshRenderer), ReflectionUtils.Subclasses<Component>());
        Assert.DoesNotContain(typeof(Component), ReflectionUtils.Subclasses<Component>());
        // The value -1 comes before 0, whereas Enum.GetValues sorts by unsigned size and would put
        // it last.
        Assert.Equal([("reject", -1), ("failed", 0)], ReflectionUtils.IterEnumFields(typeof(VornAppVideoAdsResult)).Take(2));
        Assert.Equal("Dictionary<String, List<Int32>>", ReflectionUtils.TypeDisplayName(typeof(Dictionary<string, List<int>>)));

        // Names match without regard to case, but the signature must fit the delegate, otherwise
        // the result is null.
        Assert.Equal(7, ReflectionUtils.GetDelegate<Func<int>>(this, "secret")!());
        Assert.Null(ReflectionUtils.GetDelegate<Func<int>>(this, "Secret", public_only: true));
        Assert.Null(ReflectionUtils.GetDelegate<Action<string>>(this, "Secret"));
        Assert.Equal(3, ReflectionUtils.GetDelegate<Func<string, int>>(this, "Length")!("abc"));
        Assert.Null(ReflectionUtils.GetDelegate<Func<int>>(this, "Length"));
    }

    /// <summary>
    /// Reached only by its name through reflection, so renaming it or changing its signature breaks
    /// the test above.
    /// </summary>
    private int Secret() => 7;

    private static int Length(string text) => text.Length;
}
