/*
 * Checks how ModelsFileUploader treats repeated saves of one FileInfo, after a failed upload and
 * during a running one. The constructor makes the server hand out an upload address on GET and
 * take the content on PUT. There _gate decides when the server answers and _refuse decides how, so
 * a test sets both before it starts an upload.
 */
using Ravura.Files;
using Ravura.Models.Common;
using Ravura.Tests.Http;

namespace Ravura.Tests.Files;

public sealed class ModelsFileUploaderTests : IDisposable
{
    private readonly FileService _service = new();
    private readonly ManualResetEventSlim _gate = new(initialState: true);
    private bool _refuse;

    public ModelsFileUploaderTests() => _service.Answer = request =>
    {
        if (request.Method == "GET") return new Reply(Body: $$"""{"uploadId":"u","uploadUrl":"{{_service.Server.Address}}put"}""");

        // The wait comes before _refuse is read, so the outcome is not settled until the gate
        // opens.
        _gate.Wait();
        return _refuse ? new Reply(507, "full") : new Reply();
    };

    public void Dispose() => _service.Dispose();

    [Fact]
    public async Task A_failed_upload_is_made_again_by_the_next_save()
    {
        var uploader = new ModelsFileUploader(_service.Files);
        var picture = Picture();
        _refuse = true;

        var first = await uploader.UploadFiles([picture]);
        _refuse = false;
        var second = await uploader.UploadFiles([picture]);

        Assert.Equal(("full", true), (first.ErrorMessage, second.IsSuccess));
        Assert.Equal((FileState.PreUploaded, "u"), (picture.State, picture.Source.UploadId));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Two_saves_of_one_file_share_its_upload_and_its_outcome(bool refuse)
    {
        var uploader = new ModelsFileUploader(_service.Files);
        var picture = Picture();
        _refuse = refuse;
        _gate.Reset();

        var first = uploader.UploadFiles([picture]);
        Waiting.Until(() => picture.State == FileState.Uploading);
        var second = uploader.UploadFiles([picture]);
        // A second save that returned at once for a file already uploading would be complete by
        // now.
        await Task.Delay(50);
        Assert.False(second.IsCompleted);
        _gate.Set();

        Assert.Equal([!refuse, !refuse], [(await first).IsSuccess, (await second).IsSuccess]);
        Assert.Single(_service.Server.Requests, request => request.Method == "PUT");
    }

    private static FileInfo Picture() => new(FileType.Thumbnail) { FileRawData = "picture"u8.ToArray(), Extension = FileExtension.Png };
}
