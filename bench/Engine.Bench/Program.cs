using BenchmarkDotNet.Running;

// dotnet run -c Release --project bench/Engine.Bench -- --filter '*Frame*'
// dotnet run -c Release --project bench/Engine.Bench -- media
if (args is ["media"]) MediaFigures.Print();
else BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
