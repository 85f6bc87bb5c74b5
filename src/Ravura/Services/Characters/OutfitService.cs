/*
 * Reads, saves and deletes outfits. Reads and deletion are plain requests, while a save passes
 * through SendModel of the base class, because an outfit can bring files along. The base class
 * relies on CollectFiles for the files to send and on MoveUploadedFilesToCache for what to do with
 * them once the saved outfit has come back.
 */
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>The user's outfits: wardrobe items and colours that are worn together.</summary>
public interface IOutfitService
{
    Task<Result<OutfitFullInfo>> GetOutfitAsync(long id, CancellationToken token = default);
    Task<ArrayResult<OutfitShortInfo>> GetOutfitListAsync(
        int take, int skip, long genderId, SaveOutfitMethod outfitSaveType, CancellationToken token = default);

    /// <summary>Items that the user does not own yet are paid for by this.</summary>
    Task<Result<OutfitFullInfo>> SaveOutfitAsync(OutfitSaveModel saveModel);

    Task<Result> DeleteOutfit(long id);
}

internal sealed class OutfitService(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache)
    : FilesUploadingServiceBase<OutfitFullInfo, OutfitSaveModel>(host, requestHelper, serializer, filesUploader, assetsCache), IOutfitService
{
    private const string OutfitEndPoint = "Outfit";

    public Task<Result<OutfitFullInfo>> GetOutfitAsync(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<OutfitFullInfo>(ConcatUrl(Host, $"{OutfitEndPoint}/{id}"), token);

    /// <summary>
    /// The save method is written into the url as the name of its enum member, not as a number, so
    /// renaming a member changes the request.
    /// </summary>
    public Task<ArrayResult<OutfitShortInfo>> GetOutfitListAsync(
        int take, int skip, long genderId, SaveOutfitMethod outfitSaveType, CancellationToken token = default) =>
        SendRequestForListModels<OutfitShortInfo>(
            ConcatUrl(Host, $"{OutfitEndPoint}?take={take}&skip={skip}&saveMethod={outfitSaveType}&genderId={genderId}"), token);

    /// <summary>
    /// An Id of 0 marks an outfit not yet stored; any other Id makes this a change to that outfit.
    /// </summary>
    public Task<Result<OutfitFullInfo>> SaveOutfitAsync(OutfitSaveModel saveModel) => 
        SendModel(saveModel, OutfitEndPoint, isNew: saveModel.Id == 0);

    public Task<Result> DeleteOutfit(long id) => SendDeleteRequest(ConcatUrl(Host, $"{OutfitEndPoint}/{id}"));

    /// <summary>
    /// Turns missing files into an empty collection, so that an outfit without files can be saved
    /// in the same way.
    /// </summary>
    protected override ICollection<FileInfo> CollectFiles(OutfitSaveModel model) => model.Files ?? [];

    protected override Task MoveUploadedFilesToCache(OutfitSaveModel sendModel, OutfitFullInfo response) =>
        SaveFilesAsync(response, sendModel.Files);
}
