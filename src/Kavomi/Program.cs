using Engine;
using Engine.Documents;
using Engine.Files;
using Engine.Windowing;
using Kavomi;
using Kavomi.Phone;
using SkiaSharp;
using Ravura;

DocumentClasses.Register(typeof(StartOptions).Assembly);
DocumentClasses.Register(typeof(IRavura).Assembly);
if (StartOptions.Parse(args) is not { } options) return 2;

try
{
    using var app = new GameApp(options.CreateWorldSettings(), new GameWindow("Kavomi", options.Width, options.Height, options.IsOffscreen));
    SetIcon();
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

static void SetIcon()
{
    using var icon = SKBitmap.Decode(ContentFolder.PathOf("look/kavomi.png"));
    GameWindow.Current!.SetIcon(icon);
}

static void TakeScreenshot(GameApp app, StartOptions options)
{
    for (var frame = 0; frame < options.Seconds * StartOptions.SCREENSHOT_FRAME_RATE; frame++) app.Step();
    app.SaveScreenshot(options.Screenshot!);
}
