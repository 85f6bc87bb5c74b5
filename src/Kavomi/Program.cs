using Engine.Documents;
using Engine.Windowing;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(StartOptions.USAGE);
    return 0;
}

if (StartOptions.Parse(args) is not { } options) return 2;

try
{
    using var host = new AppHost(options, options.CreateWorldSettings());
    if (options is { Screenshot: { } launch, Seconds: 0 })
    {
        host.Window.SaveScreenshot(launch);
        return 0;
    }

    host.LoadFirstScene();
    if (options.Screenshot is null) host.App.Run();
    else TakeScreenshot(host.App, options);
    return 0;
}
catch (Exception exception) when (exception is GraphicsUnavailableException or DocumentException)
{
    Console.Error.WriteLine($"Kavomi cannot start: {exception.Message}");
    return 1;
}

static void TakeScreenshot(GameApp app, StartOptions options)
{
    for (var frame = 0; frame < options.Seconds * StartOptions.SCREENSHOT_FRAME_RATE; frame++) app.Step();
    app.SaveScreenshot(options.Screenshot!);
}
