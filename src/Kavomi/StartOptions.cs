/*
 * Reads the command line into options, from which the settings of the world are made. Parse goes
 * through the arguments once and fills the properties as it goes; the first one it does not
 * understand prints the usage and gives null, so half-read options are not handed out.
 */
using System.Globalization;
using Engine.Documents;

namespace Kavomi;

/// <summary>What the command line asks for.</summary>
public sealed record StartOptions
{
    public const int SCREENSHOT_FRAME_RATE = 60;

    private const string ENTRY = "entry";

    public const string USAGE = """
        kavomi [SCENE | LINK] [--size WIDTHxHEIGHT] [--offscreen | --screenshot FILE.png [--after SECONDS]]

          SCENE         a scene document in content/app/scenes, such as gallery
          LINK          the https address of a profile, a video or the season, which opens after the login, or an invitation
          --offscreen   draws without a display
          --screenshot  saves the picture after some seconds of the scene's own time, without a display, and ends
        """;

    public string Scene { get; private set; } = ENTRY;

    /// <summary>Begins as users do, not with one scene of it, nor for a picture of the first moment.</summary>
    public bool IsWholeProgram => Scene == ENTRY && Seconds > 0;

    /// <summary>
    /// Scene keeps its default when a link is given, so a link alone still counts as the whole
    /// program.
    /// </summary>
    public string? Link { get; private set; }

    public int Width { get; private set; } = 540;

    public int Height { get; private set; } = 960;

    public bool IsOffscreen { get; private set; }

    public string? Screenshot { get; private set; }

    /// <summary>
    /// Zero is accepted and means the first moment, for which IsWholeProgram is false.
    /// </summary>
    public double Seconds { get; private set; } = 1;

    /// <summary>Null, and a line that says why, when the arguments make no sense.</summary>
    public static StartOptions? Parse(string[] arguments)
    {
        var options = new StartOptions();
        for (var i = 0; i < arguments.Length; i++)
        {
            // Empty when the option comes last. Each option that needs a value refuses an empty
            // one, so "--size" alone ends in the usage.
            var value = i + 1 < arguments.Length ? arguments[i + 1] : "";
            // Each arm stores its value and says whether it will do. The order matters: known
            // options come before the arm that refuses any other dash, and links before scenes,
            // which take whatever is left except an empty text.
            var isUnderstood = arguments[i] switch
            {
                "--offscreen" => options.IsOffscreen = true,
                "--size" => options.ReadSize(value),
                "--screenshot" => options.IsOffscreen = (options.Screenshot = value).Length > 0,
                "--after" => double.TryParse(value, CultureInfo.InvariantCulture, out var seconds) && (options.Seconds = seconds) >= 0,
                ['-', ..] => false,
                var link when link.Contains("://") => (options.Link = link).Length > 0,
                var scene => (options.Scene = scene).Length > 0,
            };
            if (!isUnderstood)
            {
                Console.Error.WriteLine(USAGE);
                return null;
            }

            // Steps over the value just used; otherwise the 540x960 after "--size" would be read
            // as the name of a scene.
            if (arguments[i] is "--size" or "--screenshot" or "--after") i++;
        }

        return options;
    }

    /// <summary>The path of a scene by its file name, whatever folder it is in.</summary>
    public static string FindScene(string name) =>
        DocumentStore.AllPaths("app/scenes").FirstOrDefault(path => Path.GetFileName(path).Equals(name, StringComparison.OrdinalIgnoreCase))
        ?? throw new DocumentException($"app/scenes/{name}.xml", 0, "document", "there is no such scene");

    /// <summary>Pictures show the same moment every time, however quick the machine is.</summary>
    public WorldSettings CreateWorldSettings() =>
        Screenshot is null
            ? WorldSettings.ForUser()
            : WorldSettings.ForUser() with { Time = new FixedTimeSource(1.0 / SCREENSHOT_FRAME_RATE) };

    private bool ReadSize(string text)
    {
        // "540x960" gives 540 and 960, while "540", "540X960" and "1x2x3" are refused.
        if (text.Split('x') is not [var width, var height] || !int.TryParse(width, out var x) || !int.TryParse(height, out var y))
            return false;

        (Width, Height) = (x, y);
        // Zero or negative sizes are already stored at this point, but Parse then drops the whole
        // object.
        return x > 0 && y > 0;
    }
}
