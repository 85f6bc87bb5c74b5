using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Services.UserProfile;

/// <summary>The order of the list of all users.</summary>
public enum ProfileSorting
{
    ByLevel = 0,
    ByFriendsFollowers = 1,
}

/// <summary>Users, whom they follow, and the account of the one who is signed in. A user is known by the id of their group.</summary>
public interface ISocialService
{
    Task<ProfileResult<MyProfile>> GetCurrentUserInfo(CancellationToken token = default);
    Task<ProfileResult<Profile>> GetProfile(long groupId, CancellationToken token = default);
    Task<ProfileResult<PublicProfile>> GetPublicProfileFor(string nickname, CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetProfiles(
        int take, int skip, string? filterNickname, ProfileSorting sorting, bool excludeMinors, CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetFollowersFor(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetFollowedBy(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetFriends(
        long groupId, int take, int skip, string? nickname = null, bool withCrewMembers = false, bool startChatOnly = false,
        CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetStarCreatorsInYourCountry(CancellationToken token = default);
    Task<Result<PurchasedAssetsData>> GetPurchasedAssetsInfo(CancellationToken token = default);
    Task<Result<UserBalance>> GetUserBalance(CancellationToken token = default);
    Task<Result> ClaimWelcomeGift(CancellationToken token = default);
    Task<ProfileResult<Profile>> GetKavomiOfficialProfile(CancellationToken token = default);
    Task<ProfilesResult<GroupShortInfo>> GetProfilesShortInfo(long[] groupIds, CancellationToken token = default);

    Task<Result> UpdateUserProfile(UpdateProfileRequest model);
    Task<Result> UpdateCharacterAccess(CharacterAccess characterAccess);
    Task<Result> CompleteOnboarding();
    Task<Result> UpdateUserMainCharacter(long characterId, long universeId);
    Task<Result> UpdateUserCountry(long country);
    Task<Result> UpdateUserGender(long gender);
    Task<Result> UpdateUserBio(string? bio);
    Task<Result> UpdateUserBioLinks(Dictionary<string, string> links);

    /// <summary>Answers with the followed user as they now stand.</summary>
    Task<ProfileResult<Profile>> StartFollow(long groupId);

    Task<Result> StopFollow(long groupId);
    Task<Result> DeleteMyAccount();
    Task<Result<StarCreator>> SubmitSupportCreatorCode(string text);
    Task<Result> CancelSupportCreator();
    Task<Result> UpdateOnlineStatus();
}

public interface IBlockUserService
{
    Task<ProfilesResult<Profile>> GetBlockedProfiles(CancellationToken token = default);
    Task<Result> BlockUser(long groupIdToBlock);
    Task<Result> UnBlockUser(long groupIdToUnblock);
}

public sealed class SocialService(string serviceUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(serviceUrl, requestHelper, serializer), ISocialService, IBlockUserService
{
    private static readonly JsonSerializerSettings PROFILE_UPDATE_SETTINGS = new()
    {
        ContractResolver = new DefaultContractResolver
        {
            NamingStrategy = new CamelCaseNamingStrategy(processDictionaryKeys: true, overrideSpecifiedNames: true),
        },
    };

    public Task<ProfileResult<MyProfile>> GetCurrentUserInfo(CancellationToken token = default) => GetProfileAsync<MyProfile>("me", token);

    public Task<ProfileResult<Profile>> GetProfile(long groupId, CancellationToken token = default) =>
        GetProfileAsync<Profile>($"group/{groupId}", token);

    public Task<ProfileResult<PublicProfile>> GetPublicProfileFor(string nickname, CancellationToken token = default) =>
        GetProfileAsync<PublicProfile>("group/public/" + Uri.EscapeDataString(nickname), token);

    public Task<ProfileResult<Profile>> GetKavomiOfficialProfile(CancellationToken token = default) =>
        GetProfileAsync<Profile>("group/kavomi-official", token);

    public Task<ProfilesResult<Profile>> GetProfiles(
        int take, int skip, string? filterNickname, ProfileSorting sorting, bool excludeMinors, CancellationToken token = default) =>
        GetProfilesAsync<Profile>(
            $"group/top?count={take}&skip={skip}&sorting={sorting}&excludeMinors={excludeMinors}{FilterFor(filterNickname)}", token);

    public Task<ProfilesResult<Profile>> GetFollowersFor(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default) =>
        GetProfilesAsync<Profile>($"group/{groupId}/follower?take={take}&skip={skip}{FilterFor(nickname)}", token);

    public Task<ProfilesResult<Profile>> GetFollowedBy(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default) =>
        GetProfilesAsync<Profile>($"group/{groupId}/following?take={take}&skip={skip}{FilterFor(nickname)}", token);

    public Task<ProfilesResult<Profile>> GetFriends(
        long groupId, int take, int skip, string? nickname = null, bool withCrewMembers = false, bool startChatOnly = false,
        CancellationToken token = default) =>
        GetProfilesAsync<Profile>(
            $"group/{groupId}/friends?take={take}&skip={skip}&withCrewMembers={withCrewMembers}&startChatOnly={startChatOnly}"
            + FilterFor(nickname), token);

    public Task<ProfilesResult<Profile>> GetStarCreatorsInYourCountry(CancellationToken token = default) =>
        GetProfilesAsync<Profile>("group/star-creators-in-your-country", token);

    public Task<ProfilesResult<Profile>> GetBlockedProfiles(CancellationToken token = default) =>
        GetProfilesAsync<Profile>("group/blocked-users", token);

    public Task<ProfilesResult<GroupShortInfo>> GetProfilesShortInfo(long[] groupIds, CancellationToken token = default) =>
        GetProfilesAsync<GroupShortInfo>("group", token, groupIds);

    public Task<Result<PurchasedAssetsData>> GetPurchasedAssetsInfo(CancellationToken token = default) =>
        SendRequestForSingleModel<PurchasedAssetsData>(ConcatUrl(Host, "me/PurchasedAssetsInfo"), token);

    public Task<Result<UserBalance>> GetUserBalance(CancellationToken token = default) =>
        SendRequestForSingleModel<UserBalance>(ConcatUrl(Host, "me/balance"), token);

    public async Task<Result> ClaimWelcomeGift(CancellationToken token = default)
    {
        var response = await SendAsync(HttpMethod.Post, ConcatUrl(Host, "me/balance/initial"), token: token);
        return response.IsSuccess ? new SuccessResult() : new ErrorResult(response.DataAsText);
    }

    public Task<Result> UpdateUserProfile(UpdateProfileRequest model) => SendUpdateProfileRequest(HttpMethod.Put, model);

    public Task<Result> UpdateUserMainCharacter(long characterId, long universeId) =>
        SendInTurn("main character", () => Patch(new { MainCharacterId = characterId, UniverseId = universeId }));

    public Task<Result> UpdateUserCountry(long country) => Patch(new { CountryId = country });

    public Task<Result> UpdateUserGender(long gender) => Patch(new { Gender = gender });

    public Task<Result> UpdateCharacterAccess(CharacterAccess characterAccess) =>
        SendInTurn("character access", () => Patch(new { CharacterAccess = characterAccess }));

    public Task<Result> CompleteOnboarding() => Patch(new { IsOnboardingCompleted = true });

    public Task<Result> UpdateUserBio(string? bio) => Patch(new { Bio = bio });

    public Task<Result> UpdateUserBioLinks(Dictionary<string, string> links) => Patch(new { BioLinks = links });

    public async Task<ProfileResult<Profile>> StartFollow(long groupId)
    {
        var url = FollowerUrl(groupId);
        var response = await SendInTurn(url, () => SendAsync(HttpMethod.Post, url, protobuf: true));
        return response.IsSuccess
            ? new ProfileResult<Profile>(Serializer.DeserializeProtobuf<Profile>(response.Data))
            : new ProfileResult<Profile>(response.DataAsText, response.StatusCode);
    }

    public Task<Result> StopFollow(long groupId)
    {
        var url = FollowerUrl(groupId);
        return SendInTurn(url, () => SendDeleteRequest(url));
    }

    public Task<Result> BlockUser(long groupIdToBlock) => SendPostRequest(ConcatUrl(Host, $"group/block/{groupIdToBlock}"));

    public Task<Result> UnBlockUser(long groupIdToUnblock) => SendPostRequest(ConcatUrl(Host, $"group/unblock/{groupIdToUnblock}"));

    /// <summary>Nobody could ask anew for the deletion of an account that is gone.</summary>
    public Task<Result> DeleteMyAccount() => SendOnce(ConcatUrl(Host, "me"), method: HttpMethod.Delete);

    public Task<Result<StarCreator>> SubmitSupportCreatorCode(string text) =>
        SendPostRequest<StarCreator>(ConcatUrl(Host, "creator-code/usage/" + Uri.EscapeDataString(text)));

    public Task<Result> CancelSupportCreator() => SendDeleteRequest(ConcatUrl(Host, "creator-code/usage"));

    public Task<Result> UpdateOnlineStatus() => SendPostRequest(ConcatUrl(Host, "me/status/online"));

    private async Task<ProfileResult<T>> GetProfileAsync<T>(string path, CancellationToken token)
    {
        var answer = await SendRequestForSingleModel<T>(ConcatUrl(Host, path), token);
        return answer.IsSuccess ? new ProfileResult<T>(answer.Model) : new ProfileResult<T>(answer.ErrorMessage, answer.HttpStatusCode);
    }

    private async Task<ProfilesResult<T>> GetProfilesAsync<T>(string path, CancellationToken token, object? body = null)
    {
        var answer = await SendRequestForListModels<T>(ConcatUrl(Host, path), token, body);
        return answer.IsSuccess ? new ProfilesResult<T>(answer.Models) : new ProfilesResult<T>(answer.ErrorMessage, answer.HttpStatusCode);
    }

    private Task<Result> Patch(object changes) => SendUpdateProfileRequest(HttpMethod.Patch, changes);

    /// <summary>A refusal's message begins with its status: callers tell some of them apart by it.</summary>
    private async Task<Result> SendUpdateProfileRequest(HttpMethod method, object body)
    {
        var request = RequestHelper.CreateRequest(ConcatUrl(Host, "me"), method, addToken: true, protobuf: false);
        request.AddJsonContent(Serializer.SerializeToJson(body, PROFILE_UPDATE_SETTINGS));
        var response = await request.SendAsync();
        return response.IsSuccess ? new SuccessResult() : new ErrorResult($"{response.StatusCode}:{response.DataAsText}", response.StatusCode);
    }

    private string FollowerUrl(long groupId) => ConcatUrl(Host, $"group/{groupId}/follower");

    private static string FilterFor(string? nickname) =>
        string.IsNullOrEmpty(nickname) ? "" : "&nickname=" + Uri.EscapeDataString(nickname);
}
