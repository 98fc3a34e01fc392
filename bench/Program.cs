using Kelvo.Bench;

// All benchmarks: dotnet run -c Release --project bench -- --filter '*'
// The games, or some of them: dotnet run -c Release --project bench -- games [NAME ...]
if (args is ["games", .. var names]) return GameTour.Run(names);
BenchmarkDotNet.Running.BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
return 0;
