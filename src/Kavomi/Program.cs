using AppStart;
using Engine.Documents;
using Engine.Files;
using Engine.Windowing;
using Kavomi.Phone;
using SkiaSharp;

if (StartOptions.Parse(args) is not { } options) return 2;

// Beside the window, which takes as long to open.
var classes = Task.Run(() =>
{
    DocumentClasses.Register(typeof(StartOptions).Assembly);
    DocumentClasses.Register(typeof(IRavura).Assembly);
});

try
{
    var window = new GameWindow("Kavomi", options.Width, options.Height, options.IsOffscreen);
    LaunchScreen.Show(window);
    using var app = new GameApp(options.CreateWorldSettings(), window);
    if (options is { Screenshot: { } launch, Seconds: 0 })
    {
        window.SaveScreenshot(launch);
        return 0;
    }

    SetIcon(window);
    classes.Wait();
    PhoneLayer.Install();
    app.World.Scenes.Load(StartOptions.FindScene(options.Scene));
    if (options.Screenshot is null) app.Run();
    else TakeScreenshot(app, options);
    return 0;
}
catch (Exception exception) when (exception is GraphicsUnavailableException or DocumentException)
{
    Console.Error.WriteLine($"Kavomi cannot start: {exception.Message}");
    return 1;
}

static void SetIcon(GameWindow window)
{
    using var icon = SKBitmap.Decode(ContentFolder.PathOf("look/kavomi.png"));
    window.SetIcon(icon);
}

static void TakeScreenshot(GameApp app, StartOptions options)
{
    for (var frame = 0; frame < options.Seconds * StartOptions.SCREENSHOT_FRAME_RATE; frame++) app.Step();
    app.SaveScreenshot(options.Screenshot!);
}
