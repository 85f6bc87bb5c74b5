/*
 * Runs the server with a shell script in place of its converter, so that tests can hold up or fail
 * a conversion at will. Two empty flag files beside the script steer it: ".slow" makes it wait,
 * ".full" makes it fail. Most tests send a film, complete the upload, let the worker run what is
 * due and then ask for the film's address. The server, its clock and the script are made anew for
 * each test and removed after it.
 */
using System.Net;
using LocalServer.Storage;
using LocalServer.Work;
using Microsoft.Extensions.DependencyInjection;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

/// <summary>What happens while something takes long, or can't be done yet. The converter here is a script that the tests steer.</summary>
public sealed class SlowWorkTests : IAsyncLifetime
{
    /// <summary>
    /// Calls with "-f null" wait until the slow flag is gone; other calls fail while the full flag
    /// exists, with the message of a disk without room. What gets past that becomes the real ffmpeg
    /// with the same arguments. "$0" is the script's own path, which is how it finds its flags.
    /// </summary>
    private const string SCRIPT = """
        #!/bin/sh
        case "$*" in
            *"-f null"*) while [ -e "$0.slow" ]; do sleep 0.05; done ;;
            *) if [ -e "$0.full" ]; then echo "out.mp4: No space left on device" >&2; exit 1; fi ;;
        esac
        exec ffmpeg "$@"
        """;

    private readonly string _converter = Path.Combine(Path.GetTempPath(), $"converter-{Guid.NewGuid():N}");
    private TestServer _server = null!;
    private string _sunny = "";

    public async Task InitializeAsync()
    {
        // A carriage return after "/bin/sh" would count as part of the interpreter's name, so the
        // line ends are made plain first.
        await File.WriteAllTextAsync(_converter, SCRIPT.ReplaceLineEndings("\n"));
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(_converter, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        _server = await TestServer.StartAsync(settings => settings.Ffmpeg = _converter);
        _sunny = await _server.SignInSampleUserAsync();
    }

    public async Task DisposeAsync()
    {
        await _server.DisposeAsync();
        // Deleting a file that does not exist is no error, so this also clears flags that a failed
        // test left behind.
        foreach (var file in new[] { _converter, Slow, Full }) File.Delete(file);
    }

    [Fact]
    public async Task Music_is_found_while_somebody_else_writes()
    {
        await using var scope = _server.Service<IServiceScopeFactory>().CreateAsyncScope();
        // The scope lives until the test ends, so this writing session is still open during both
        // requests below.
        await scope.ServiceProvider.GetRequiredService<Session>().BeginAsync(writes: true);

        var address = await _server.AskAsync("POST", "client/api/musicprovider/signurl",
            new { BaseUrl = _server.Root + "music/1.2/track/search", HttpMethod = "GET" }, _sunny);

        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", (string)address["Url"]!));
    }

    [Fact]
    public async Task Others_change_things_while_a_film_is_looked_at()
    {
        var upload = await SendFilmAsync();
        // The flag has to exist before the upload is completed, or the look at the film could be
        // over at once.
        await File.WriteAllTextAsync(Slow, "");

        var publishing = CompleteAsync(upload);
        await _server.MakeAccountAsync();
        // The account was made while the film was still held up. If completing a film kept others
        // from writing, the line above would wait for a flag that is deleted only below.
        Assert.False(publishing.IsCompleted);

        File.Delete(Slow);
        Assert.NotEqual(0, await publishing);
    }

    [Fact]
    public async Task A_published_film_is_the_one_that_was_checked()
    {
        var upload = await SendFilmAsync();
        var video = await CompleteAsync(upload);

        // Once the upload is completed its address takes no more bytes, so the worker converts
        // what was checked.
        Assert.Equal(HttpStatusCode.BadRequest, await _server.PutAsync(upload["UploadUrl"]!, "anything else"u8.ToArray()));
        await _server.Service<Worker>().RunDueAsync();

        Assert.Equal(HttpStatusCode.OK, await StatusOfFilmAsync(video));
    }

    [Fact]
    public async Task A_film_appears_though_its_sender_had_it_converted_too()
    {
        var upload = await _server.AskAsync("GET", "files/api/file/preconversionurl/mp4", credential: _sunny);
        await _server.PutAsync(upload["UploadUrl"]!, await TestVideo.BYTES.Value);

        var video = await CompleteAsync(upload);
        await _server.Service<Worker>().RunDueAsync();

        Assert.Equal(HttpStatusCode.OK, await StatusOfFilmAsync(video));
    }

    [Fact]
    public async Task A_film_appears_though_the_clock_was_ahead()
    {
        // The film is completed a day ahead and the clock then set back, so times noted for its
        // conversion lie in the future. It must be converted all the same.
        _server.Clock.Move(TimeSpan.FromDays(1));
        var video = await CompleteAsync(await SendFilmAsync());

        _server.Clock.Move(TimeSpan.FromDays(-1));
        await _server.Service<Worker>().RunDueAsync();

        Assert.Equal(HttpStatusCode.OK, await StatusOfFilmAsync(video));
    }

    [Fact]
    public async Task A_film_is_converted_once_the_disk_has_room()
    {
        var video = await CompleteAsync(await SendFilmAsync());
        await File.WriteAllTextAsync(Full, "");
        // The worker runs at hours 0 to 39 with the disk full, and the clock ends at hour 40. The
        // work must not have been given up by then, as one more run has to finish it.
        for (var hour = 0; hour < 40; hour++)
        {
            await _server.Service<Worker>().RunDueAsync();
            _server.Clock.Move(TimeSpan.FromHours(1));
        }
        Assert.Equal(HttpStatusCode.NotFound, await StatusOfFilmAsync(video));

        File.Delete(Full);
        await _server.Service<Worker>().RunDueAsync();

        Assert.Equal(HttpStatusCode.OK, await StatusOfFilmAsync(video));
    }

    private string Slow => _converter + ".slow";
    private string Full => _converter + ".full";

    private async Task<JToken> SendFilmAsync()
    {
        var upload = await _server.AskAsync("POST", "videos/video/upload", credential: _sunny);
        await _server.PutAsync(upload["UploadUrl"]!, await TestVideo.BYTES.Value);
        return upload;
    }

    private async Task<long> CompleteAsync(JToken upload) => (long)await _server.AskAsync(
        "PUT", $"videos/video/upload-non-level/{upload["UploadId"]}", new { PublishTypeId = 2, DurationSec = 1 }, _sunny);

    /// <summary>
    /// The answer is NotFound while the film is not converted and OK once it is.
    /// </summary>
    private Task<HttpStatusCode> StatusOfFilmAsync(long video) =>
        _server.StatusOfAsync("GET", $"videos/video/{video}/file-url", credential: _sunny);
}
