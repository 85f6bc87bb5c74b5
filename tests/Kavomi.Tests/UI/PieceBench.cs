/*
 * Loads the gallery scene, hides its root canvases and adds an empty one, on which Put copies
 * templates and which Tap and Shows search by label text. Backend records the calls that
 * CountCalls counts. Put and Tap step one frame before they act; otherwise the test steps the
 * frames itself.
 */
using Common.ApplicationCore;
using Engine.Documents;
using Engine.Input;
using Ravura.Services.UserProfile;
using System.Numerics;

namespace Kavomi.Tests.UI;

/// <summary>
/// The program's services over a backend that answers what a test says. Shared pieces are tried out on a canvas of their own.
/// </summary>
internal sealed class PieceBench : IDisposable
{
    /// <summary>
    /// Initializers run in the order written, so this world exists before Finger reads
    /// World.Current.
    /// </summary>
    private readonly AppWorld _app = new();
    private readonly Canvas _canvas;

    public PieceBench()
    {
        Backend.OnGet(nameof(IRavura.Profile), () => null);
        // The backend is in place before the gallery loads, so that services made with the scene
        // can find it.
        AppEntryContext.Current.Ravura = Backend.Object;
        var gallery = World.Current.Scenes.Load("app/scenes/gallery");
        Services = gallery.Container!;
        foreach (var shown in gallery.Roots.Where(root => root.GetComponent<Canvas>() is not null)) shown.SetActive(false);
        _canvas = SceneObject.CreateRect("Bench").AddComponent<Canvas>();
        // Pieces thus live in the gallery's scene, whose container is Services.
        _canvas.SceneObject.MoveTo(gallery);
        _app.Step();
    }

    public StandIn<IRavura> Backend { get; } = StandIn<IRavura>.Create();

    public Engine.Injection.Container Services { get; }

    public Finger Finger { get; } = new(World.Current);

    public List<LogEntry> Logged => _app.Logged;

    public static Profile Person(long id, bool youFollow = false, bool followsYou = false) =>
        new() { MainGroupId = id, NickName = $"person {id}", YouFollowUser = youFollow, UserFollowsYou = followsYou };

    public T Put<T>(string template, Vector2? size = null) where T : class
    {
        Step();
        var piece = World.Current.Get<DocumentStore>().GetTemplate(template).Copy(_canvas.Transform);
        if (size is { } given) piece.Rect!.SetSize(given);
        return piece.GetComponent<T>()!;
    }

    public int CountCalls(string operation) => Backend.Calls.Count(call => call == operation);

    public void Step(int frames = 1) => _app.Step(frames);

    public void StepUntil(Func<bool> isDone) => _app.StepUntil(isDone);

    public void Tap(string text)
    {
        Step();
        // First throws when no label has exactly this text, so a missing button fails the test
        // here.
        Finger.Tap(_canvas.GetComponentsInChildren<Label>().First(label => label.Text == text).SceneObject);
    }

    public bool Shows(string text) => _canvas.GetComponentsInChildren<Label>().Any(label => label.Text == text);

    public void Dispose() => _app.Dispose();
}
