using System.Security.Cryptography;
using LocalServer.Media;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Ravura.Models.Common;

namespace LocalServer.Files;

/// <summary>Bytes that a client sends before the record that will hold them; some are converted on the way.</summary>
public class Uploads(
    Session session, Blobs blobs, Converter converter, ProtectedFiles known, WorkQueue work, Addresses addresses, Caller caller,
    TimeProvider clock)
{
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromDays(1);

    /// <param name="UploadUrl">Takes the bytes, and gives them back once they are ready.</param>
    public record Address(string UploadId, string UploadUrl);

    public Address Begin(FileExtension extension = FileExtension.Null)
    {
        var now = clock.GetUtcNow();
        var id = Guid.NewGuid().ToString("N");
        var secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));
        session.Run(
            $"insert into uploads (id, secret, owner, begun_at, extension) values ({id}, {secret}, {caller.Id}, {now}, {extension})");
        return new Address(id, $"{addresses.Open}uploads/{secret}");
    }

    /// <summary>Keeps what the server made for the caller, as if they had sent it.</summary>
    public Address Add(string blob, FileExtension extension)
    {
        var address = Begin(extension);
        session.Run($"update uploads set blob = {blob} where id = {address.UploadId}");
        return address;
    }

    /// <summary>Takes the bytes for an address; sent again, they replace the former ones.</summary>
    public async Task ReceiveAsync(string secret, Stream content, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var extension = session.Value<int?>($"select extension from uploads where secret = {secret}");
        session.Commit();
        if (extension is null) throw Refusal.NotFound("This upload address");

        // Long uploads hold nobody else up: the transaction begins when the bytes are there, and rid of their notes.
        var (original, source) = await blobs.KeepWithoutMetadataAsync(content, token);
        var isToBeSeen = (FileExtension)extension is FileExtension.Png or FileExtension.Jpg or FileExtension.Mp4;
        if (isToBeSeen && !known.IsRefused(original) && !await converter.HasPictureAsync(blobs.PathOf(source)))
            throw Refusal.Invalid("FileUnreadable", "This file is no picture or video that can be shown.");

        var shown = extension == (int)FileExtension.Null ? source : null;
        await session.BeginAsync(writes: true);
        if (session.Value<bool>($"select exists (select 1 from videos v join uploads u on u.id = v.upload where u.secret = {secret})"))
            throw Refusal.Invalid("UploadPublished", "This video has been published already.");

        session.Run($"update uploads set original = {original}, source = {source}, blob = {shown} where secret = {secret}");
        if (shown is null) work.Add(new UploadToConvert(secret));
        session.Commit();
    }

    public string AddressOf(string uploadId) =>
        $"{addresses.Open}uploads/{session.Value<string>($"select secret from uploads where id = {uploadId} and owner = {caller.Id}")}";

    /// <summary>Where the bytes of an address lie, once they are ready.</summary>
    public (string Path, FileExtension Extension)? Find(string secret) => session.Rows(
        $"select blob, extension from uploads where secret = {secret} and blob is not null",
        row => ((string, FileExtension)?)(blobs.PathOf(row.GetString(0)), (FileExtension)row.GetInt32(1))).FirstOrDefault();

    /// <summary>The blob that the caller uploaded under an id, converted if that has been done.</summary>
    public string GetBlob(string uploadId) =>
        // Older servers kept what was to be converted with its notes, and recorded no original.
        session.Value<string>(
            $"""
            select coalesce(blob, iif(original is null, null, source)) from uploads where id = {uploadId} and owner = {caller.Id}
            """)
        ?? throw Missing();

    /// <summary>The SHA-256 of what came, which is what known files are told by.</summary>
    public string GetOriginal(string uploadId) =>
        session.Value<string>($"select coalesce(original, source, blob) from uploads where id = {uploadId} and owner = {caller.Id}")
        ?? throw Missing();

    /// <summary>The blob before it was converted.</summary>
    public string GetSource(string uploadId) => FindSource(uploadId) ?? throw Missing();

    public string? FindSource(string uploadId) =>
        session.Value<string>($"select coalesce(source, blob) from uploads where id = {uploadId} and owner = {caller.Id}");

    /// <summary>Removes the bytes that nothing names any more.</summary>
    public void Tidy()
    {
        // A video may have waited for longer: the server was off, or the disk full.
        session.Run(
            $"""
            delete from uploads where begun_at < {clock.GetUtcNow() - KEPT_FOR}
                and not exists (select 1 from videos where upload = uploads.id and not is_shown and not is_deleted)
            """);
        var named = session.Values<string>(
            $"""
            select blob from files union select blob from uploads where blob is not null
            union select source from uploads where source is not null
            """);
        blobs.KeepOnly(named.ToHashSet(), olderThan: clock.GetUtcNow().UtcDateTime - KEPT_FOR);
    }

    private static Refusal Missing() => Refusal.Invalid("UploadNotFound", "A file didn't arrive. Try again.");
}
