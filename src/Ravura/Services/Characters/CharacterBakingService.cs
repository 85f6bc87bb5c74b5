/*
 * Serves the baking of characters: it fetches those to bake, reports items that cannot be baked
 * and stores the finished views. Storing runs in two steps, where UploadFiles sends the view's
 * files through the asset service first and the view itself follows only if all of them succeeded.
 * A failed upload becomes the result of the whole call.
 */
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.AdminService;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Baked views: characters built beforehand in one look.</summary>
public interface ICharacterBakingService
{
    Task<ArrayResult<CharacterFullInfo>> GetNonBakedCharacters(int count, CancellationToken token = default);
    Task<ArrayResult<CharacterFullInfo>> GetCharactersAdminAccessLevel(long[] ids, CancellationToken token = default);

    /// <summary>Takes an item out of baking, since it cannot be baked.</summary>
    Task<Result> InvalidateWardrobe(long wardrobeId, string reason);

    Task<Result> UploadBakedView(CharacterBakedViewDto bakedView);
    Task<Result> UpdateBakedView(long id, CharacterBakedViewDto bakedView);
}

public sealed class CharacterBakingService(string host, IRequestHelper requestHelper, ISerializer serializer, IAssetService assetService)
    : ServiceBase(host, requestHelper, serializer), ICharacterBakingService
{
    public Task<ArrayResult<CharacterFullInfo>> GetNonBakedCharacters(int count, CancellationToken token = default) =>
        SendRequestForListModels<CharacterFullInfo>(ConcatUrl(Host, $"baking/non-baked?count={count}"), token);

    /// <summary>
    /// The ids are sent as a bare array, not wrapped in an object with a named property.
    /// </summary>
    public Task<ArrayResult<CharacterFullInfo>> GetCharactersAdminAccessLevel(long[] ids, CancellationToken token = default) =>
        SendRequestForListModels<CharacterFullInfo>(ConcatUrl(Host, "baking/characters"), token, ids);

    public Task<Result> InvalidateWardrobe(long wardrobeId, string reason) => SendPostRequest(
        ConcatUrl(Host, "asset/moderation/wardrobe/baking/availability"), new { WardrobeId = wardrobeId, Reason = reason });

    /// <summary>
    /// UploadFiles answers null on success, so ?? goes on to the post only then; a failure is
    /// returned and no view is created.
    /// </summary>
    public async Task<Result> UploadBakedView(CharacterBakedViewDto bakedView) =>
        await UploadFiles(bakedView.Files) ?? await SendPostRequest(ConcatUrl(Host, "baking"), bakedView);

    /// <summary>
    /// Takes the same two steps as UploadBakedView, but patches the view with this id.
    /// </summary>
    public async Task<Result> UpdateBakedView(long id, CharacterBakedViewDto bakedView) =>
        await UploadFiles(bakedView.Files) ?? await SendPatchRequest(ConcatUrl(Host, $"baking/{id}"), bakedView);

    /// <summary>Answers with the first failure, if there is one.</summary>
    private async Task<Result?> UploadFiles(List<FileInfo> files)
    {
        // The list must not be null, since spreading it would throw.
        var results = await assetService.UploadFilesAsync([.. files]);
        if (results.FirstOrDefault(result => !result.IsSuccess) is { } failed) return failed;

        // Reached only when no upload failed, so after a partial failure no file is tagged and a
        // retry passes the whole list again. The tagging comes before the view is sent, because
        // the view holds these files.
        foreach (var file in files) file.TagAsDeployed();
        return null;
    }
}
