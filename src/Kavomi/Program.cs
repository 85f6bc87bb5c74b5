/*
 * Starts the program from its command line and turns the outcome into an exit code. Options are
 * parsed first, then the single-instance claim is made, and only then is the host with its window
 * created. From there it either saves a picture of the launch window, steps a fixed number of
 * frames and saves a picture, or runs until the user quits.
 */
using AppStart;
using Engine.Documents;
using Engine.Windowing;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(StartOptions.USAGE);
    return 0;
}

// Arguments that cannot be parsed end with 2, which sets them apart from a failed start, which
// ends with 1.
if (StartOptions.Parse(args) is not { } options) return 2;

try
{
    var settings = options.CreateWorldSettings();

    // Single scenes, for those who work on the program, open beside it.
    using var instance = options.IsWholeProgram ? SingleInstance.Begin(settings.DataFolder, options.Link) : null;
    if (options.IsWholeProgram && instance is null)
    {
        Console.Error.WriteLine("Kavomi is open already: look at its window.");
        // A plain second start counts as success, but a requested screenshot was not taken, so
        // that case reports 1.
        return options.Screenshot is null ? 0 : 1;
    }

    using var host = new AppHost(options, settings);
    instance?.Listen(host.OpenAgain);
    // With zero seconds the picture is taken before the first scene is loaded, so it shows the
    // launch window alone.
    if (options is { Screenshot: { } launch, Seconds: 0 })
    {
        host.Window.SaveScreenshot(launch);
        return 0;
    }

    host.LoadFirstScene();
    if (options.Screenshot is null) host.App.Run();
    else TakeScreenshot(host.App, options);
    // Done before the host is disposed at the end of the block, so that no later request reaches
    // OpenAgain on a dead host.
    instance?.StopListening();
    return Environment.ExitCode;
}
catch (Exception exception) when (exception is GraphicsUnavailableException or DocumentException or AlreadyOpenException)
{
    Console.Error.WriteLine($"Kavomi cannot start: {exception.Message}");
    return 1;
}

static void TakeScreenshot(GameApp app, StartOptions options)
{
    // Steps frames by count and not by the clock: seconds times the frame rate gives the number of
    // steps.
    for (var frame = 0; frame < options.Seconds * StartOptions.SCREENSHOT_FRAME_RATE; frame++) app.Step();
    app.SaveScreenshot(options.Screenshot!);
}
