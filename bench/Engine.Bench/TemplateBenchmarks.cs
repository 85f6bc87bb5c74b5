using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Documents;

/// <summary>
/// Opening a template of 200 objects that was opened before, against building the same tree by hand. Goal: at most 3 times.
/// </summary>
[MemoryDiagnoser]
public class TemplateBenchmarks
{
    private readonly string _folder = Directory.CreateTempSubdirectory("template-bench-").FullName;
    private SceneObject _template = null!;

    [GlobalSetup]
    public void SetUp()
    {
        DocumentClasses.Register(typeof(TemplateBenchmarks).Assembly);
        Directory.CreateDirectory(Path.Combine(_folder, "app/templates"));
        var rows = string.Concat(Enumerable.Repeat("<rect size-delta=\"100 40\"><rect is=\"Mark\" size=\"3\" /></rect>", 99));
        File.WriteAllText(Path.Combine(_folder, "app/templates/Page.xml"), $"<template><rect is=\"Mark\" size=\"1\"><rect>{rows}</rect></rect></template>");
        var world = new World(new WorldSettings(_folder, _folder, new FixedTimeSource(1 / 30.0)));
        _template = world.Get<DocumentStore>().GetTemplate("Page");
    }

    [Benchmark(Baseline = true)]
    public void ByHand()
    {
        var page = SceneObject.CreateRect("Page");
        page.AddComponent<Mark>().Size = 1;
        var list = SceneObject.CreateRect("rect", page.Transform);
        for (var i = 0; i < 99; i++)
        {
            var row = SceneObject.CreateRect("rect", list.Transform);
            row.Rect!.SizeDelta = new Vector2(100, 40);
            SceneObject.CreateRect("rect", row.Transform).AddComponent<Mark>().Size = 3;
        }

        page.DestroyNow();
    }

    [Benchmark]
    public void FromTemplate() => _template.Copy().DestroyNow();
}

public sealed class Mark : Component
{
    [Optional] public float Size { get; set; }
}
