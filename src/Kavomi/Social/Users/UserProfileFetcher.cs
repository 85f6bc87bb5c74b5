/*
 * Asks for the account info and the profile side by side, keeps each answer in its property and
 * then raises its event. The two are independent, so one may fail while the other arrives. An
 * event is not repeated for late subscribers, who have to look at the property first or await
 * Fetching.
 */
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.UsersManagement;

/// <summary>Reads the signed-in user's records right after the login, for whoever needs them first.</summary>
public sealed class UserProfileFetcher(IRavura ravura)
{
    public event Action<MyProfile>? UserInfoFetched;

    public event Action<Profile>? UserProfileFetched;

    public MyProfile? UserInfo { get; private set; }

    public Profile? Profile { get; private set; }

    public bool IsUserInfoFetched => UserInfo is not null;

    public bool IsUserProfileFetched => Profile is not null;

    /// <summary>Ends when both answers have come, or have failed to.</summary>
    public Task Fetching { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// A further call asks for both again, and earlier answers stay until new ones succeed.
    /// </summary>
    public void Fetch() => Fetching = Task.WhenAll(FetchUserInfo(), FetchProfile());

    private async Task FetchUserInfo()
    {
        var result = await ravura.GetCurrentUserInfo();
        if (result.IsError) Log.Error($"Failed to load user info: {ravura.Profile?.GroupId}");
        // A result that is neither an error nor a success ends here without a log entry.
        if (!result.IsSuccess) return;

        UserInfo = result.Profile;
        UserInfoFetched?.Invoke(result.Profile);
    }

    private async Task FetchProfile()
    {
        var result = await ravura.GetMyProfile();
        if (result.IsError) Log.Error($"Failed to load profile: {ravura.Profile?.GroupId}");
        if (!result.IsSuccess) return;

        // Set before the event, so that handlers already find it here.
        Profile = result.Profile;
        UserProfileFetched?.Invoke(result.Profile);
    }
}
