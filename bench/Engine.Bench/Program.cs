using BenchmarkDotNet.Running;

// dotnet run --project bench/Engine.Bench -- --filter '*Frame*'
// dotnet run --project bench/Engine.Bench -- media
// dotnet run --project bench/Engine.Bench -- stage
if (args is ["media"]) MediaFigures.Print();
else if (args is ["stage"]) StageFigures.Print();
else BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
