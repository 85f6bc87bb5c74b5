/*
 * Uploads batches of files through the asset service and checks that each file gets its own
 * outcome. Accept plays a willing server: any request but a PUT gets a new upload id and address,
 * and the PUT to that address succeeds. Tests wrap Accept to spoil the PUT of one file, which they
 * recognise by its one-letter body.
 */
using Ravura.Models.Common;
using Ravura.Tests.Http;

namespace Ravura.Tests.Files;

public sealed class UploadTests : IDisposable
{
    private readonly FileService _service = new();
    private int _lastUpload;

    public void Dispose() => _service.Dispose();

    [Fact]
    public async Task A_shared_file_is_sent_once_and_a_failed_one_stops_no_other()
    {
        var path = Path.Combine(Directory.CreateDirectory(_service.Root).FullName, "voice.wav");
        File.WriteAllText(path, "voice");
        // The first two entries share a path and should lead to one PUT, and the third is sent
        // from memory. The last two cannot be sent: one has an empty path, the other names a file
        // that is not there.
        FileInfo[] files =
        [
            new(path, FileType.MainFile, FileExtension.Wav),
            new(path, FileType.MainFile, FileExtension.Wav),
            new(FileType.Thumbnail) { FileRawData = "picture"u8.ToArray() },
            new("", FileType.Thumbnail, FileExtension.Png),
            new(path + ".lost", FileType.MainFile, FileExtension.Wav),
        ];
        _service.Answer = Accept;

        var results = await _service.Files.UploadFilesAsync(files);

        Assert.Equal(5, results.Length);
        Assert.Equal(["File does not exist locally " + path + ".lost", "Path is null for Thumbnail"],
            results.Where(result => result is { IsError: true, IsLost: false }).Select(result => result.ErrorMessage).Order());
        var sent = _service.Server.Requests.Where(request => request.Method == "PUT").ToArray();
        // Bodies are sorted because the order in which uploads arrive is not part of the check.
        Assert.Equal(["picture", "voice"], sent.Select(request => request.Body).Order());
        // The service holds a token, but it must not go along to the upload address.
        Assert.All(sent, request => Assert.Null(request.Header("Authorization")));
        Assert.NotNull(files[0].Source.UploadId);
        Assert.Equal(files[0].Source.UploadId, files[1].Source.UploadId);
        Assert.NotEqual(files[0].Source.UploadId, files[2].Source.UploadId);
    }

    [Theory]
    [InlineData(nameof(Reply.Silence))]
    [InlineData(nameof(Reply.Break))]
    [InlineData(nameof(Reply.Nonsense))]
    public async Task A_lost_connection_costs_only_its_own_file(string fault)
    {
        // The server recognises faults by reference, so the very object in the static field is
        // needed. An attribute can carry only its name.
        var reply = (Reply)typeof(Reply).GetField(fault)!.GetValue(null)!;
        FileInfo[] files = [.. Enumerable.Range(0, 12).Select(i => new FileInfo(FileType.Thumbnail) { FileRawData = [(byte)('a' + i)] })];
        // The bodies run from "a" to "l", so "c" is the PUT of files[2].
        _service.Answer = request => request.Body == "c" ? reply : Accept(request);
        // Silence ends only at the limit, which is 60 seconds unless shortened. Restart replaces
        // Files, so it has to come before the upload.
        if (fault == nameof(Reply.Silence)) _service.Restart(silenceLimit: 5);

        var results = await _service.Files.UploadFilesAsync(files);

        Assert.Equal(12, results.Length);
        Assert.Single(results, result => result.IsError);
        Assert.Null(files[2].Source.UploadId);

        _service.Answer = Accept;
        Assert.True(Assert.Single(await _service.Files.UploadFilesAsync([files[2]])).IsSuccess);
    }

    [Fact]
    public async Task A_cancelled_upload_answers_for_the_files_that_had_ended()
    {
        using var cancellation = new CancellationTokenSource();
        FileInfo[] files = [.. Enumerable.Range(0, 3).Select(i => new FileInfo(FileType.Thumbnail) { FileRawData = [(byte)('a' + i)] })];
        _service.Answer = request =>
        {
            if (request.Body != "c") return Accept(request);

            // Cancelling before "a" and "b" hold their ids could take their results away too. "c"
            // never gets an answer and is missing from the results.
            Waiting.Until(() => files[..2].All(file => file.Source.UploadId is not null));
            cancellation.Cancel();
            return Reply.Silence;
        };

        var results = await _service.Files.UploadFilesAsync(files, cancellation.Token);

        Assert.Equal("ab"u8.ToArray(), results.SelectMany(result => result.FileInfo.FileRawData).Order());
    }

    /// <summary>
    /// Connections are served side by side, hence the interlocked count. As no id is given twice,
    /// equal ids on two files prove a shared upload.
    /// </summary>
    private Reply Accept(ReceivedRequest request) => request.Method == "PUT"
        ? new Reply()
        : new Reply(Body: $$"""{"uploadId":"{{Interlocked.Increment(ref _lastUpload)}}","uploadUrl":"{{_service.Server.Address}}put"}""");
}
