using Kelvo.Bench;

// All benchmarks: dotnet run -c Release --project bench -- --filter '*'
// The games, or some of them: dotnet run -c Release --project bench -- games [NAME ...]
// The slowest frames of painting: dotnet run -c Release --project bench -- colouring
if (args is ["games", .. var names]) return GameTour.Run(names);
if (args is ["colouring"]) return ColouringFrames.Run();
BenchmarkDotNet.Running.BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
return 0;
