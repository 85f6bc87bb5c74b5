using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Ravura.Modules.Serialization;

namespace Ravura.Bench;

/// <summary>Laying out all records in a program that has just started; may take 300 ms.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
public class RecordRegistration
{
    [Benchmark]
    public Task RegisterAll() => ProtobufConvert.RegisterAllRecordsAsync();
}
