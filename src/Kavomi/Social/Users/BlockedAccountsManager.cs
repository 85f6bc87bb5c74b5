using Modules.AssetsStoraging.Core;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

/// <summary>The users whom the signed-in user does not want to see.</summary>
public interface IBlockedAccountsManager
{
    event Action<Profile> AccountBlocked;

    IReadOnlyCollection<Profile> BlockedAccounts { get; }

    /// <summary>Until then nobody seems to be blocked.</summary>
    bool IsLoaded { get; }

    Task Initialize();

    Task<Result> BlockAccount(Profile account);

    Task<Result> UnblockAccount(Profile account);

    bool IsUserBlocked(long groupId);
}

public sealed class BlockedAccountsManager(ISocialRavura ravura) : IBlockedAccountsManager, IStartupPrefetch, IUserDataOwner
{
    private const int FORBIDDEN = 403;

    private readonly List<Profile> _blockedAccounts = [];

    public event Action<Profile>? AccountBlocked;

    public IReadOnlyCollection<Profile> BlockedAccounts => _blockedAccounts;

    public bool IsLoaded { get; private set; }

    void IStartupPrefetch.OnLoadingStarted() => _ = Persistently.Ask(Read, isWanted: () => !IsLoaded);

    void IUserDataOwner.ClearUserData() => Forget();

    /// <summary>Takes over the list of whoever is signed in now.</summary>
    public async Task Initialize()
    {
        Forget();
        await Read();
    }

    public async Task<Result> BlockAccount(Profile account)
    {
        var result = await ravura.BlockUser(account.MainGroupId);
        if (!result.IsSuccess) return result;

        if (!IsUserBlocked(account.MainGroupId)) _blockedAccounts.Add(account);
        AccountBlocked?.Invoke(account);
        return result;
    }

    public async Task<Result> UnblockAccount(Profile account)
    {
        var result = await ravura.UnBlockUser(account.MainGroupId);
        if (result.IsSuccess) _blockedAccounts.RemoveAll(blocked => blocked.MainGroupId == account.MainGroupId);
        return result;
    }

    public bool IsUserBlocked(long groupId) => _blockedAccounts.Exists(blocked => blocked.MainGroupId == groupId);

    private async Task<ProfilesResult<Profile>> Read()
    {
        var answer = await ravura.GetBlockedProfiles();
        if (answer.IsSuccess)
        {
            _blockedAccounts.Clear();
            _blockedAccounts.AddRange(answer.Profiles ?? []);
            IsLoaded = true;
        }
        else if (answer is { IsError: true, IsLost: false, HttpStatusCode: not FORBIDDEN })
            Log.Error("Failed to get blocked accounts. Reason: " + answer.ErrorMessage);

        return answer;
    }

    private void Forget()
    {
        _blockedAccounts.Clear();
        IsLoaded = false;
    }
}
