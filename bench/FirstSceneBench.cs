/*
 * Measures how long a process takes to load and wake its first scene. Setup writes a small project
 * of pictures, templates and a scene into a temporary folder and points Assets at it; LoadAndWake
 * then loads that scene, and Clean deletes the folder. Each launch measures a single call, because
 * a second one would find the code compiled.
 */
using BenchmarkDotNet.Engines;

namespace Kelvo.Bench;

/// <summary>
/// The first scene of a launch, with all that must be compiled for it: ten characters of 14 parts and a background within 0.3 s.
/// </summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 8, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
public class FirstSceneBench
{
    /// <summary>
    /// These nine hang below GOLOVA. With it, the shadow, two legs and the character's own object
    /// they make 14.
    /// </summary>
    private static readonly string[] OnHead =
        ["GLAZ_L_CONTROL", "GLAZ_R_CONTROL", "PUPIL_L", "PUPIL_R", "CHEEK_L_CONTROL", "CHEEK_R_CONTROL", "ROT_CONTROL", "ARM_L", "ARM_R"];
    private static readonly string[] Foods =
        ["APPLE", "BANANA", "CARROT", "CHEESE", "CORN_YELLOW", "EGG", "LEMON", "ONION", "PEAR", "TOMATO"];
    private string folder = "";

    [GlobalSetup]
    public void Setup()
    {
        // The pictures come from the real assets, so this path must be taken before Assets.Folder
        // changes below.
        var pictures = Path.Combine(Assets.Folder, "resources", "Pictures");
        folder = Directory.CreateTempSubdirectory("kelvo").FullName;
        var characters = Directory.CreateDirectory(Path.Combine(folder, "resources", "Characters")).FullName;
        File.Copy(Path.Combine(pictures, "Backgrounds", "MEADOW.svg"), Path.Combine(characters, "MEADOW.svg"));
        var scene = "- { name: Back, with: { Picture: { file: Characters/MEADOW } } }\n";
        foreach (var food in Foods)
        {
            File.Copy(Path.Combine(pictures, "Characters", food + ".svg"), Path.Combine(characters, food + ".svg"));
            File.WriteAllText(Path.Combine(folder, "resources", food + ".yaml"),
                $"children: [{Part(food, "SHADOW")}, {Part(food, "LEG_L")}, {Part(food, "LEG_R")}, "
                    + $"{Part(food, "GOLOVA", OnHead)}]");
            scene += $"- {{ name: {food}, template: {food} }}\n";
        }
        Directory.CreateDirectory(Path.Combine(folder, "scenes"));
        File.WriteAllText(Path.Combine(folder, "scenes", "First.yaml"), scene);
        Assets.Folder = folder;
        // This frame runs before the measurement, so what only a first frame costs is left out of
        // it.
        FrameLoop.Run(draw: false);
    }

    [Benchmark]
    public void LoadAndWake()
    {
        Scenes.Load("First");
        FrameLoop.Run(draw: false);
    }

    [GlobalCleanup]
    public void Clean() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Writes a part and, by calling itself, the parts below it as one line of YAML. Without any
    /// below, the list is empty: LEG_L ends in "children: [] }".
    /// </summary>
    private static string Part(string file, string part, params string[] below) =>
        $"{{ name: {part}, with: {{ Picture: {{ file: Characters/{file}, part: {part} }} }}, children: "
            + $"[{string.Join(", ", below.Select(b => Part(file, b)))}] }}";
}
