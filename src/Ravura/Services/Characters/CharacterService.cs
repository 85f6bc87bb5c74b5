/*
 * Reads, saves, renames and deletes characters. The four paged lists differ only in their path and
 * share GetList, which builds the query. Saving and new thumbnails involve files, so they go
 * through the upload steps of the base class, which calls back into CollectFiles and
 * MoveUploadedFilesToCache for what is special to characters. Saving an existing character and
 * renaming it share a key from ChangesOf, so that they are sent in turn.
 */
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Characters. Lists are paged around a target, with which the page after it begins.</summary>
public interface ICharacterService
{
    Task<ArrayResult<CharacterInfo>> GetFriendsMainCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default);
    Task<ArrayResult<CharacterInfo>> GetMyCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default);

    /// <summary>Those of well-known creators.</summary>
    Task<ArrayResult<CharacterInfo>> GetStarCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default);

    /// <summary>Those that a new character can begin as.</summary>
    Task<ArrayResult<CharacterInfo>> GetStyleCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default);

    Task<ArrayResult<CharacterFullInfo>> GetCharacters(long[] ids, CancellationToken token = default);
    Task<Result<CharacterFullInfo>> GetCharacter(long id, CancellationToken token = default);
    /// <summary>
    /// An Id of 0 creates a character; any other Id updates that one.
    /// </summary>
    Task<Result<CharacterFullInfo>> SaveCharacter(CharacterSaveModel character);
    Task<Result> UpdateCharacterName(long characterId, string name);
    Task<Result<CharacterFullInfo>> UpdateCharacterThumbnails(long characterId, FileInfo[] thumbnails);
    Task<Result> DeleteCharacter(long id);
}

internal sealed class CharacterService(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache)
    : FilesUploadingServiceBase<CharacterFullInfo, CharacterSaveModel>(host, requestHelper, serializer, filesUploader, assetsCache),
        ICharacterService
{
    /// <summary>
    /// Handed without the host to SendModel and SendWithFiles, while the other requests get the
    /// full url from UrlOf.
    /// </summary>
    private const string CharacterEndPoint = "character";

    public Task<ArrayResult<CharacterInfo>> GetFriendsMainCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        GetList("friends", target, takeNext, takePrevious, universeId, filter, token);

    public Task<ArrayResult<CharacterInfo>> GetMyCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        GetList("my", target, takeNext, takePrevious, universeId, filter, token);

    public Task<ArrayResult<CharacterInfo>> GetStarCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        GetList("stars", target, takeNext, takePrevious, universeId, filter, token);

    public Task<ArrayResult<CharacterInfo>> GetStyleCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        GetList("style", target, takeNext, takePrevious, universeId, filter, token);

    /// <summary>
    /// The ids travel in an object under the name Ids, so a long list does not lengthen the url.
    /// </summary>
    public Task<ArrayResult<CharacterFullInfo>> GetCharacters(long[] ids, CancellationToken token = default) =>
        SendRequestForListModels<CharacterFullInfo>(UrlOf("Characters"), token, new { Ids = ids });

    public Task<Result<CharacterFullInfo>> GetCharacter(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<CharacterFullInfo>(UrlOf($"{id}"), token);

    /// <summary>It holds the name that the character had before: a new one comes after it.</summary>
    public Task<Result<CharacterFullInfo>> SaveCharacter(CharacterSaveModel character) => character.Id == 0
        ? SendModel(character, CharacterEndPoint, isNew: true)
        : SendInTurn(ChangesOf(character.Id), () => SendModel(character, CharacterEndPoint, isNew: false));

    /// <summary>
    /// Uses the same key as SaveCharacter, because a save carries a name too and an older one could
    /// otherwise overwrite this one. The name is part of the path and is escaped, so "A/B" becomes
    /// "A%2FB" and stays one segment. A null name throws.
    /// </summary>
    public Task<Result> UpdateCharacterName(long characterId, string name) => SendInTurn(
        ChangesOf(characterId), () => SendPostRequest(UrlOf($"{characterId}/name/{Uri.EscapeDataString(name)}")));

    /// <summary>
    /// The object sent is not a CharacterSaveModel, so the two overrides below do not fit it. The
    /// thumbnails are therefore named outright, once as files to upload and once for
    /// SaveFilesAsync, which needs the response as well.
    /// </summary>
    public Task<Result<CharacterFullInfo>> UpdateCharacterThumbnails(long characterId, FileInfo[] thumbnails) =>
        SendWithFiles(
            new { Id = characterId, Files = thumbnails }, $"{CharacterEndPoint}/files", thumbnails,
            response => SaveFilesAsync(response, thumbnails));

    public Task<Result> DeleteCharacter(long id) => SendDeleteRequest(UrlOf($"{id}"));

    /// <summary>
    /// Files may be null in a save without any; the base class then gets an empty collection.
    /// </summary>
    protected override ICollection<FileInfo> CollectFiles(CharacterSaveModel model) => model.Files ?? [];

    /// <summary>
    /// Pairs the files that were sent with the character that came back, so it can run only after a
    /// response.
    /// </summary>
    protected override Task MoveUploadedFilesToCache(CharacterSaveModel sendModel, CharacterFullInfo response) =>
        SaveFilesAsync(response, sendModel.Files);

    /// <summary>
    /// Builds the query for friends, own, star and style characters. With target 5, takeNext 10,
    /// takePrevious 0, universe 3 and filter "a b", the path "my" becomes
    /// "my?takeNext=10&amp;takePrevious=0&amp;universeId=3&amp;filter=a%20b&amp;target=5".
    /// </summary>
    private Task<ArrayResult<CharacterInfo>> GetList(
        string endPoint, long? target, int takeNext, int takePrevious, long universeId, string? filter, CancellationToken token)
    {
        // A null filter is sent as an empty one, since EscapeDataString throws on null. Escaping
        // keeps an & in the filter from starting a new parameter.
        var url = UrlOf($"{endPoint}?takeNext={takeNext}&takePrevious={takePrevious}&universeId={universeId}"
                        + $"&filter={Uri.EscapeDataString(filter ?? "")}");
        // Without a target the parameter is left out altogether, not sent empty.
        return SendRequestForListModels<CharacterInfo>(target is null ? url : $"{url}&target={target}", token);
    }

    /// <summary>
    /// Depends on the id alone, so changes to different characters do not wait for each other:
    /// character 12 has the key "changes of 12".
    /// </summary>
    private static string ChangesOf(long characterId) => $"changes of {characterId}";

    private string UrlOf(string path) => ConcatUrl(Host, $"{CharacterEndPoint}/{path}");
}
