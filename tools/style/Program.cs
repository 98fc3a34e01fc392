using Kelvo.Style;

// Checks the style of all C# files of the repository; with --fix it first mends what needs no judgement.
var files = SourceFiles.Find();
if (args is ["--fix"]) Mending.Run(files);

var clean = new CleanFiles();
var faults = files.AsParallel().AsOrdered().SelectMany(path =>
{
    var text = File.ReadAllText(path);
    if (clean.Has(text)) return [];
    var found = Rules.Check(text).Select(fault => $"{path}({fault.Line + 1}): error STYLE: {fault.Message}").ToList();
    if (found.Count == 0) clean.Add(text);
    return found;
}).ToList();
clean.Save();

var advice = args is ["--fix"] ? "Mend this by hand." : "Try: dotnet run --project tools/style -- --fix";
foreach (var fault in faults) Console.WriteLine($"{fault} {advice}");
return faults.Count == 0 ? 0 : 1;
