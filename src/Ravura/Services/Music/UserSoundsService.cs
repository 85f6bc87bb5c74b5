using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Sounds that users have uploaded.</summary>
public interface IUserSoundsService
{
    Task<Result<UserSoundFullInfo>> GetUserSoundAsync(long id, CancellationToken token = default);

    /// <summary>Those of the signed-in user.</summary>
    Task<ArrayResult<UserSoundFullInfo>> GetUserSoundsAsync(int take, int skip, CancellationToken token = default);

    Task<ArrayResult<TrendingUserSound>> GetTrendingUserSoundsAsync(
        string? searchQuery, int take, int skip, CancellationToken token = default);
    Task<Result<UserSoundFullInfo>> CreateUserSoundAsync(CreateUserSoundModel model);
    Task<Result<UserSoundFullInfo>> UpdateUserSoundNameAsync(long id, string name, CancellationToken token = default);
}

internal sealed class UserSoundsService(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache)
    : FilesUploadingServiceBase<UserSoundFullInfo, CreateUserSoundModel>(host, requestHelper, serializer, filesUploader, assetsCache),
        IUserSoundsService
{
    private const string EndPoint = "UserSound";

    public Task<Result<UserSoundFullInfo>> GetUserSoundAsync(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<UserSoundFullInfo>(BuildUrl($"{EndPoint}/{id}"), token);

    public Task<ArrayResult<UserSoundFullInfo>> GetUserSoundsAsync(int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<UserSoundFullInfo>(BuildUrl($"{EndPoint}/my"), token, new { Take = take, Skip = skip });

    public Task<ArrayResult<TrendingUserSound>> GetTrendingUserSoundsAsync(
        string? searchQuery, int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<TrendingUserSound>(
            BuildUrl($"{EndPoint}/trending?filter={Uri.EscapeDataString(searchQuery ?? "")}&take={take}&skip={skip}"), token);

    public Task<Result<UserSoundFullInfo>> CreateUserSoundAsync(CreateUserSoundModel model) => 
        SendModel(model, $"assets/{EndPoint}", isNew: true);

    public async Task<Result<UserSoundFullInfo>> UpdateUserSoundNameAsync(long id, string name, CancellationToken token = default)
    {
        var answer = await SendAsync(HttpMethod.Patch, BuildUrl($"{EndPoint}/{id}"), new { name }, protobuf: true, token);
        return answer.IsSuccess
            ? Result<UserSoundFullInfo>.Success(Serializer.DeserializeProtobuf<UserSoundFullInfo>(answer.Data))
            : Result<UserSoundFullInfo>.Error(answer.DataAsText, answer.StatusCode);
    }

    protected override ICollection<FileInfo> CollectFiles(CreateUserSoundModel model) => model.Files ?? [];

    protected override Task MoveUploadedFilesToCache(CreateUserSoundModel sendModel, UserSoundFullInfo response) =>
        SaveFilesAsync(response, sendModel.Files);
}
