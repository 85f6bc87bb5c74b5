/*
 * Brings up the window and the world, and does the slow preparations beside them. The constructor
 * starts background tasks for the classes and the icon, then opens the window, shows the launch
 * screen and builds the GameApp. LoadFirstScene comes after it and collects those tasks before it
 * loads a scene. OpenAgain may be called from another thread, as it only posts to the main thread.
 */
using AppStart;
using Common.Backend;
using Engine.Documents;
using Engine.Files;
using Engine.Windowing;
using Kavomi.Phone;
using Modules.DeepLinking;
using Ravura.Modules.Serialization;
using SkiaSharp;

namespace Kavomi;

/// <summary>The program in its window, from the launch screen on.</summary>
public sealed class AppHost : IDisposable
{
    private readonly StartOptions _options;
    private readonly Task _classes;
    private readonly Task<SKBitmap> _icon;

    public AppHost(StartOptions options, WorldSettings settings)
    {
        _options = options;

        GameWindow.FindSessionBus();

        // All beside the window, which takes as long to open. The server first: nothing takes longer.
        var backend = new BackendLauncher();
        // Other runs skip this preparation. The compile task is discarded, so nothing here waits
        // for it.
        if (options.IsWholeProgram)
        {
            backend.PrepareServer(settings);
            StartRehearsal.Begin(settings.DataFolder);
            _ = ProtobufConvert.CompileFirstRecordsAsync();
        }

        // Kept in a field, because LoadFirstScene has to wait for it.
        _classes = Task.Run(() =>
        {
            DocumentClasses.Register(typeof(AppHost).Assembly);
            DocumentClasses.Register(typeof(IServiceBinder).Assembly);
            DocumentClasses.Register(typeof(IRavura).Assembly);
        });
        _icon = Task.Run(() => SKBitmap.Decode(Path.Combine(settings.ContentRoot, "look/kavomi.png")));
        Window = new GameWindow("Kavomi", options.Width, options.Height, options.IsOffscreen);
        // Shown before the GameApp is built, so that the window isn't empty meanwhile.
        LaunchScreen.Show(Window);
        App = new GameApp(settings, Window);
        App.World.Set(backend);
    }

    public GameWindow Window { get; }

    public GameApp App { get; }

    public void LoadFirstScene()
    {
        // Result blocks until the picture is decoded, and throws here if decoding threw.
        using var icon = _icon.Result;
        Window.SetIcon(icon);
        // The classes of all three assemblies must be registered before a scene is loaded. A
        // failure in that task also comes out here.
        _classes.Wait();
        PhoneLayer.Install();
        // Set before the scene loads, so that whatever starts in it finds the link already there.
        LaunchLink.Current.Link = _options.Link;
        App.World.Scenes.Load(StartOptions.FindScene(_options.Scene));
    }

    /// <summary>The user has started the program once more, perhaps with a link.</summary>
    public void OpenAgain(string? link) => App.World.MainThread.Post(() =>
    {
        Window.ComeToFront();
        if (link is not null) LaunchLink.Current.Bring(link);
    });

    public void Dispose() => App.Dispose();
}
