/*
 * Checks the caching of localized texts against a loopback server that answers 304 when the
 * request names the version it holds. Each read starts a new client on the same folder, so what a
 * client knows about earlier texts comes from disk. The fields _version and _isOutOfOrder change
 * the server's behaviour in the middle of a test.
 */
using Ravura.Tests.Files;
using Ravura.Tests.Http;
using Ravura.Tests.Identity;

namespace Ravura.Tests.Services;

public sealed class LocalizationServiceTests : IDisposable
{
    private const string VERSION_HEADER = "x-localization-version";

    private readonly string _folder = Directory.CreateTempSubdirectory("texts-").FullName;
    private readonly LoopbackServer _server;
    private string _version = "3";
    private bool _isOutOfOrder;

    public LocalizationServiceTests() => _server = new LoopbackServer(request =>
    {
        if (_isOutOfOrder) return new Reply(500, "out of order");

        var isHeld = request.Header(VERSION_HEADER) == _version;
        return new Reply(isHeld ? 304 : 200, isHeld ? "" : "texts " + _version, $"{VERSION_HEADER}: {_version}\r\n");
    });

    private string TextsFolder => Path.Combine(_folder, "Cache/Production/Localization");

    public void Dispose()
    {
        // The server is stopped before the folder is removed.
        _server.Dispose();
        FileService.DeleteFolder(_folder);
    }

    [Fact]
    public async Task Only_another_version_travels_and_takes_the_place_of_the_former()
    {
        Assert.Equal("texts 3", await ReadAsync());
        Assert.Equal("texts 3", await ReadAsync());
        // The new version is lower on purpose: any difference counts, not just a higher number.
        _version = "2";
        Assert.Equal("texts 2", await ReadAsync());

        // The first request has no version to name. The third still names 3, since the client
        // learns of version 2 only from the answer.
        Assert.Equal(["", "3", "3"], _server.Requests.Select(request => request.Header(VERSION_HEADER)));
        Assert.Equal("/1.27/client/api/localization/eng", _server.Requests[0].Path);
        Assert.Equal([Path.Combine(TextsFolder, "eng_2.csv")], Directory.GetFiles(TextsFolder, "*.csv"));
    }

    /// <summary>
    /// Either the texts or the record of their version is missing, cut short or empty. Naming
    /// version 3 then would bring a 304 and no texts, so the client has to ask afresh.
    /// </summary>
    [Theory]
    [InlineData("eng_3.csv", null)]
    [InlineData("CachedData.json", null)]
    [InlineData("CachedData.json", "{\"IsoCode")]
    [InlineData("CachedData.json", "{\"IsoCodeToVersion\":null}")]
    public async Task Texts_that_were_lost_or_forgotten_are_sent_again(string file, string? damage)
    {
        await ReadAsync();
        var path = Path.Combine(TextsFolder, file);
        if (damage is null) File.Delete(path);
        else File.WriteAllText(path, damage);

        Assert.Equal("texts 3", await ReadAsync());
    }

    [Fact]
    public async Task Without_the_server_the_texts_of_the_last_run_serve()
    {
        await ReadAsync();
        _isOutOfOrder = true;

        var result = await NextRun().GetLocalizationData("eng");

        // The call still reports the 500, but points to the older file as a fallback.
        Assert.Equal((500, Path.Combine(TextsFolder, "eng_3.csv")), (result.HttpStatusCode, result.LastCachedFilePath));
    }

    [Fact]
    public async Task New_texts_can_be_read_also_where_they_cannot_be_stored()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(TextsFolder)!);
        // A file where the folder should be makes storing impossible, so the texts come back in
        // the result itself.
        File.WriteAllText(TextsFolder, "in the way");

        Assert.Equal("texts 3", (await NextRun().GetLocalizationData("eng")).UnstoredTexts);
    }

    private ServerRavura NextRun() => IdentityServer.Client(_server, _folder);

    private async Task<string> ReadAsync()
    {
        var result = await NextRun().GetLocalizationData("eng");
        Assert.True(result.IsSuccess, result.ErrorMessage);
        return await File.ReadAllTextAsync(result.LastVersionFilePath!);
    }
}
