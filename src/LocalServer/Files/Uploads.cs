using System.Security.Cryptography;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Files;

/// <summary>Bytes that a client sends before the record that will hold them.</summary>
public class Uploads(Session session, Blobs blobs, Addresses addresses, Caller caller, TimeProvider clock)
{
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromDays(1);

    public record Address(string UploadId, string UploadUrl);

    public Address Begin()
    {
        var now = clock.GetUtcNow();
        session.Run($"delete from uploads where begun_at < {now - KEPT_FOR}");

        var id = Guid.NewGuid().ToString("N");
        var secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));
        session.Run($"insert into uploads values ({id}, {secret}, {caller.Id}, {now}, null)");
        return new Address(id, $"{addresses.Open}uploads/{secret}");
    }

    /// <summary>Takes the bytes for an address; sent again, they replace the former ones.</summary>
    public async Task ReceiveAsync(string secret, Stream content, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var isKnown = session.Value<long>($"select count(*) from uploads where secret = {secret}") == 1;
        session.Commit();
        if (!isKnown) throw Refusal.NotFound("This upload address");

        // Long uploads hold nobody else up: the transaction begins when the bytes are there.
        var blob = await blobs.KeepAsync(content, token);
        await session.BeginAsync(writes: true);
        session.Run($"update uploads set blob = {blob} where secret = {secret}");
        session.Commit();
    }

    /// <summary>The blob that the caller uploaded under an id.</summary>
    public string GetBlob(string uploadId) =>
        session.Value<string>($"select blob from uploads where id = {uploadId} and owner = {caller.Id}")
        ?? throw Refusal.Invalid("UploadNotFound", "A file didn't arrive. Try again.");
}
