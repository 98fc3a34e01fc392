/*
 * Finds the assets folder, reads the whole book of sounds from it, then either prints sentences or
 * renders the chosen recipes in parallel and lists the sound files that nothing describes. Make
 * turns the failure of one recipe into false, so the others are still made, while a fault in the
 * book itself ends the run before anything is rendered. Both lead to exit code 1.
 */
using System.Globalization;
using Kelvo.Sounds;

// Makes the sound files that are missing or out of date: dotnet run --project tools/sounds [-- --all] [NAME...]
// Prints what is said in play, as whole sentences: dotnet run --project tools/sounds -- --read [NAME...]
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
var names = args.Where(a => !a.StartsWith("--")).ToArray();
try
{
    var book = SoundBook.Read(FindAssets(Environment.CurrentDirectory));
    if (args.Contains("--read"))
    {
        Read(book, names);
        return 0;
    }
    // Names are prefixes: "en/" picks the recipes whose names begin so, up to date or not, and
    // names given win over --all.
    var wanted = names.Length > 0 ? book.Recipes.Where(r => names.Any(r.Name.StartsWith))
        : args.Contains("--all") ? book.Recipes : book.OutOfDate();
    var made = wanted.ToArray().AsParallel().Select(recipe => Make(book, recipe)).ToArray();
    foreach (var stray in book.Strays()) Console.WriteLine($"no longer described: {stray}");
    Console.WriteLine($"{made.Count(ok => ok)} made, {made.Count(ok => !ok)} failed, {book.Recipes.Count} described");
    return made.Contains(false) ? 1 : 0;
}
catch (Exception e) when (e is FormatException or IOException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

static void Read(SoundBook book, string[] names)
{
    var sentences = new Sentences(book);
    var spoken = book.Recipes.Where(recipe => recipe.Text is not null);
    foreach (var line in spoken.Where(line => names.Length == 0 || names.Any(line.Name.StartsWith)))
        foreach (var sentence in sentences.With(line)) Console.WriteLine($"{line.Name}: {sentence}");
}

static bool Make(SoundBook book, Recipe recipe)
{
    try
    {
        // Only a null text means notes; an empty text still goes to the voice.
        var samples = recipe.Text is null ? Song.Render(recipe) : Voice.Render(recipe);
        OggFile.Write(book.FileOf(recipe), samples, recipe.Stamp);
        Console.WriteLine(recipe.Name);
        return true;
    }
    catch (Exception e)
    {
        Console.Error.WriteLine($"{recipe.Place}: {recipe.Name}: {e.Message}");
        return false;
    }
}

static string FindAssets(string? folder)
{
    // GetDirectoryName gives null above the root, which ends the climb.
    for (; folder is not null; folder = Path.GetDirectoryName(folder))
        if (File.Exists(Path.Combine(folder, "assets", SoundBook.FileName))) return Path.Combine(folder, "assets");
    throw new FileNotFoundException("assets/sounds.txt is not above the current folder");
}
