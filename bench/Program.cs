// dotnet run -c Release --project bench -- --filter '*Machine*'
BenchmarkDotNet.Running.BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
