using BenchmarkDotNet.Running;

// dotnet run -c Release --project bench/Engine.Bench -- --filter '*Frame*'
// dotnet run -c Release --project bench/Engine.Bench -- media
// dotnet run -c Release --project bench/Engine.Bench -- stage
if (args is ["media"]) MediaFigures.Print();
else if (args is ["stage"]) StageFigures.Print();
else BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
