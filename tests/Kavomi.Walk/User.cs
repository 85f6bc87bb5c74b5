using System.Diagnostics;
using AppStart;
using Engine;
using Engine.Documents;
using Engine.Input;
using Engine.UI;
using Engine.Windowing;
using Navigation.Args;
using Navigation.Core;

namespace Kavomi.Walk;

/// <summary>Uses the real program, with its server and without a display: reads labels, taps them and types.</summary>
internal sealed class User : IDisposable
{
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(40);

    private readonly GameApp _app;
    private readonly Finger _finger;
    private readonly string _pictures;
    private readonly List<string> _errors = [];
    private int _pictureCount;

    public User(string dataFolder, string pictures)
    {
        _pictures = Directory.CreateDirectory(pictures).FullName;
        DocumentClasses.Register(typeof(AppEntryPoint).Assembly);
        _app = new GameApp(WorldSettings.ForUser() with { DataFolder = dataFolder }, new GameWindow("Kavomi", offscreen: true));
        _app.World.Logged += entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception or LogKind.Assert) _errors.Add(entry.Text);
        };
        _finger = new Finger(_app.World);
        Phone.PhoneLayer.Install();
        _app.World.Scenes.Load("app/scenes/entry");
    }

    private PageManager? Pages => _app.World.Scenes.FindComponent<PageManager>();

    public void WaitForPage(PageId page) => WaitUntil(() => Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(page), $"the page {page}");

    public void WaitForText(string text) => WaitUntil(() => Find(text) is not null, $"the text \"{text}\"");

    public void WaitUntil(Func<bool> condition, string what)
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            if (waited.Elapsed > PATIENCE)
            {
                TakePicture("stuck");
                throw new TimeoutException($"{what} did not come up.");
            }

            Rest(0.02);
        }

        Console.WriteLine($"{what}: after {waited.Elapsed.TotalSeconds:F1} s");
    }

    public void Tap(string text)
    {
        WaitForText(text);
        _finger.Tap(Find(text)!.SceneObject);
        Rest(0.3);
    }

    public void Type(string text) => _finger.Type(text);

    /// <summary>Lets the program run, as while someone looks at it.</summary>
    public void Rest(double seconds)
    {
        var rested = Stopwatch.StartNew();
        do _app.Step();
        while (rested.Elapsed.TotalSeconds < seconds);
    }

    public void TakePicture(string name) => _app.SaveScreenshot(Path.Combine(_pictures, $"{++_pictureCount:00}-{name}.png"));

    /// <summary>Ends the program, and fails when anything went wrong on the way.</summary>
    public void Dispose()
    {
        _app.Dispose();
        if (_errors.Count > 0) throw new InvalidOperationException("The log holds errors:\n" + string.Join('\n', _errors));
    }

    private Label? Find(string text) => _app.World.Scenes.All.SelectMany(scene => scene.Roots).Append(null)
        .SelectMany(root => root?.GetComponentsInChildren<Label>() ?? [])
        .LastOrDefault(label => label.ShownText == text);
}
