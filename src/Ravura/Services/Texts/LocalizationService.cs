/*
 * Keeps the app's texts on the device: one CSV file for a language, named after its version, and
 * CachedData.json, which lists the versions held. GetLocalizationData tells the server the held
 * version and returns the held file if there is nothing newer; otherwise Keep stores the new
 * texts, records their version and removes the former file. A semaphore lets these calls through
 * one at a time, for all languages together, because they share the version list. Failures and
 * cancellation of GetLocalizationData come back as results.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using Engine.Files;
using Newtonsoft.Json;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Localization;

/// <summary>Where the texts of a language lie. An error names the file that was held before, if there is one.</summary>
public sealed class LocalizationDataResult : Result
{
    private LocalizationDataResult(bool isCancelled) : base(isCancelled) { }

    private LocalizationDataResult(string? errorMessage, int? statusCode) : base(errorMessage, statusCode) { }

    public string? LastVersionFilePath { get; private init; }

    /// <summary>
    /// Set only by Failed, and then an empty string if no file was held; null in the other
    /// outcomes.
    /// </summary>
    public string? LastCachedFilePath { get; private init; }

    /// <summary>New texts for which there is no room on this device.</summary>
    public string? UnstoredTexts { get; private init; }

    public static LocalizationDataResult Success(string filePath) => new(isCancelled: false) { LastVersionFilePath = filePath };

    /// <summary>
    /// Built with the same constructor call as Success, so only the properties tell the two apart:
    /// here LastVersionFilePath stays null and the texts themselves are handed over.
    /// </summary>
    public static LocalizationDataResult NotStored(string texts) => new(isCancelled: false) { UnstoredTexts = texts };

    public static LocalizationDataResult Failed(string? reason, int statusCode, string lastCachedFilePath) =>
        new(reason, statusCode) { LastCachedFilePath = lastCachedFilePath };

    public static LocalizationDataResult Cancelled() => new(isCancelled: true);
}

/// <summary>The texts of the app, which the server changes on its own.</summary>
public interface ILocalizationService
{
    QMEnvironment Environment { get; }

    /// <summary>Whether the texts of a language are on this device; the code has three letters.</summary>
    bool HasCached(string isoCode, [NotNullWhen(true)] out string? path);

    Task<LocalizationDataResult> GetLocalizationData(string isoCode, CancellationToken token = default);
}

/// <summary>Keeps one file for each language, and asks the server whether it has a newer one.</summary>
public sealed class LocalizationService : ServiceBase, ILocalizationService
{
    private const string LOCALIZATION_CACHE_FOLDER = "Localization";
    /// <summary>
    /// Used in both directions: the request carries the held version, the response the version of
    /// its texts.
    /// </summary>
    private const string VERSION_HEADER = "x-localization-version";

    private readonly string _folder;
    /// <summary>
    /// The version list in memory. It is read once, in the constructor, and changed only in Keep,
    /// while the caller holds the turn.
    /// </summary>
    private readonly CachedLocalizationFileData _cacheData;
    private readonly SemaphoreSlim _turn = new(1);

    public LocalizationService(
        string host, IRequestHelper requestHelper, ISerializer serializer, string cacheRootFolder, QMEnvironment qmEnvironment)
        : base(host, requestHelper, serializer)
    {
        Environment = qmEnvironment;
        // The environment is part of the path, so the texts of one never replace those of another.
        _folder = Path.Combine(cacheRootFolder, qmEnvironment.ToString(), LOCALIZATION_CACHE_FOLDER);
        // Has to follow the line above, since the path of the list is built from _folder.
        _cacheData = ReadCachedData();
    }

    public QMEnvironment Environment { get; }

    private string CachedDataPath => Path.Combine(_folder, "CachedData.json");

    public bool HasCached(string isoCode, [NotNullWhen(true)] out string? path)
    {
        path = _cacheData.IsoCodeToVersion.TryGetValue(isoCode, out var version) ? GetLocalizationFilePath(isoCode, version) : null;
        return path is not null;
    }

    public async Task<LocalizationDataResult> GetLocalizationData(string isoCode, CancellationToken token = default)
    {
        // Declared outside the try so that the last catch can still name the held file; it stays
        // empty if the failure comes before the file is known.
        var cachedPath = "";
        try
        {
            // Two at once would each delete the file whose path the other one returns.
            await _turn.WaitAsync(token);
            try
            {
                var cachedVersion = _cacheData.IsoCodeToVersion.GetValueOrDefault(isoCode);
                cachedPath = string.IsNullOrEmpty(cachedVersion) ? "" : GetLocalizationFilePath(isoCode, cachedVersion);

                // A server that hears of this version would not send the lost file again.
                if (!File.Exists(cachedPath)) (cachedVersion, cachedPath) = (null, "");
                var response = await AskAsync(isoCode, cachedVersion, token);
                if (!response.IsSuccess) return LocalizationDataResult.Failed(response.Message, response.StatusCode, cachedPath);

                var version = response.GetHeader(VERSION_HEADER);
                // Two signs that nothing is new: status 304, or a full answer with the held
                // version. If "12" is held and the header says "12", the body is ignored and the
                // held file stays.
                if (response.StatusCode == 304 || version == cachedVersion) return LocalizationDataResult.Success(cachedPath);

                return Keep(isoCode, version ?? "", response, cachedPath);
            }
            finally
            {
                // The wait lies outside this inner try, so a wait that was canceled does not
                // release a turn it never got.
                _turn.Release();
            }
        }
        catch (OperationCanceledException)
        {
            // Without this catch, the one below would report a wait canceled by the caller as a
            // failure.
            return LocalizationDataResult.Cancelled();
        }
        catch (Exception e)
        {
            // An impossible version ends here too, because Keep catches only storage errors. There
            // is no HTTP status to report for an exception, hence the -1.
            return LocalizationDataResult.Failed("Kavomi exc: " + e.Message, -1, cachedPath);
        }
    }

    private Task<HttpResponse> AskAsync(string isoCode, string? cachedVersion, CancellationToken token)
    {
        var request = RequestHelper.CreateRequest(
            ConcatUrl(Host, "localization/" + isoCode), HttpMethod.Get, addToken: false, protobuf: false);
        request.UseResponseCache = false;
        request.AddHeader(VERSION_HEADER, cachedVersion ?? "");
        return request.SendAsync(token);
    }

    /// <summary>
    /// The order matters: first the new file, then the list, and the former file goes last. If a
    /// write fails between "11" and "12", the list on disk still names 11 and that file is still
    /// there for the next start.
    /// </summary>
    private LocalizationDataResult Keep(string isoCode, string version, HttpResponse texts, string formerPath)
    {
        var path = GetLocalizationFilePath(isoCode, version);
        try
        {
            SafeFile.WriteAllBytes(path, texts.Data);
            _cacheData.IsoCodeToVersion[isoCode] = version;
            SafeFile.WriteAllText(CachedDataPath, SerializeToJson(_cacheData));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("New texts cannot be stored: " + e.Message);
            return LocalizationDataResult.NotStored(texts.DataAsText);
        }

        if (formerPath != "" && formerPath != path) SafeFile.CleanUp(formerPath);
        return LocalizationDataResult.Success(path);
    }

    /// <summary>The version is a server's word: it must not lead out of the folder.</summary>
    private string GetLocalizationFilePath(string isoCode, string version)
    {
        var name = $"{isoCode}_{version}.csv";
        // For "eng" and the version "../7" the name is eng_../7.csv, but its file name is only
        // 7.csv, so it is refused. The backslash needs its own test, because GetFileName takes it
        // for a separator on Windows only.
        return name == Path.GetFileName(name) && !name.Contains('\\')
            ? Path.Combine(_folder, name)
            : throw new InvalidDataException("The server named an impossible version");
    }

    private CachedLocalizationFileData ReadCachedData()
    {
        try
        {
            // A missing or unreadable list, or one whose dictionary is null, counts as empty. The
            // languages are then asked for without a version, so the server sends their texts
            // anew.
            return File.Exists(CachedDataPath)
                && DeserializeJson<CachedLocalizationFileData>(File.ReadAllText(CachedDataPath)) is { IsoCodeToVersion: not null } data
                    ? data
                    : new CachedLocalizationFileData();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return new CachedLocalizationFileData();
        }
    }

    private sealed class CachedLocalizationFileData
    {
        /// <summary>
        /// Language code to version, such as "eng" to "12". This is what CachedData.json stores, so
        /// renaming the property would lose the versions in lists already written.
        /// </summary>
        public Dictionary<string, string> IsoCodeToVersion { get; set; } = [];
    }
}
