/*
 * Keeps a local list of blocked users beside the server's. Initialize reads the whole list through
 * a ServerMirror, which hands the answer to Take; BlockAccount and UnblockAccount ask the server
 * first and change the list only after a success. Both then mark the mirror as outdated and raise
 * their event last, so handlers already find the new state. Clearing the user data empties the
 * list and resets IsLoaded.
 */
using Common.Backend;
using Modules.AssetsStoraging.Core;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

/// <summary>The users whom the signed-in user does not want to see.</summary>
public interface IBlockedAccountsManager
{
    event Action<Profile> AccountBlocked;

    /// <summary>What was read during the block lacks all that is of this user.</summary>
    event Action<Profile> AccountUnblocked;

    /// <summary>
    /// A live view of the list: take a copy if it has to outlast a change.
    /// </summary>
    IReadOnlyCollection<Profile> BlockedAccounts { get; }

    /// <summary>Until then nobody seems to be blocked.</summary>
    bool IsLoaded { get; }

    /// <summary>
    /// A failed read is not reported to the caller; IsLoaded tells whether there is a list.
    /// </summary>
    Task Initialize();

    Task<Result> BlockAccount(Profile account);

    Task<Result> UnblockAccount(Profile account);

    bool IsUserBlocked(long groupId);
}

public sealed class BlockedAccountsManager : IBlockedAccountsManager, IStartupPrefetch, IUserDataOwner
{
    private const int FORBIDDEN = 403;

    private readonly ISocialRavura _ravura;
    private readonly ServerMirror<ProfilesResult<Profile>> _list;
    private readonly List<Profile> _blockedAccounts = [];

    public BlockedAccountsManager(ISocialRavura ravura)
    {
        _ravura = ravura;
        _list = new ServerMirror<ProfilesResult<Profile>>(ravura.GetBlockedProfiles, Take);
    }

    public event Action<Profile>? AccountBlocked;

    public event Action<Profile>? AccountUnblocked;

    public IReadOnlyCollection<Profile> BlockedAccounts => _blockedAccounts;

    public bool IsLoaded { get; private set; }

    void IStartupPrefetch.OnLoadingStarted() => _ = Initialize();

    void IUserDataOwner.ClearUserData()
    {
        _blockedAccounts.Clear();
        IsLoaded = false;
    }

    public async Task Initialize()
    {
        var answer = await _list.Refresh();
        // Lost answers and status 403 are kept out of the log.
        if (answer is { IsError: true, IsLost: false, HttpStatusCode: not FORBIDDEN })
            Log.Error("Failed to get blocked accounts. Reason: " + answer.ErrorMessage);
    }

    public async Task<Result> BlockAccount(Profile account)
    {
        var result = await _ravura.BlockUser(account.MainGroupId);
        if (!result.IsSuccess) return result;

        // The user may be in the list already, and a second entry would give him two rows on the
        // page.
        if (!IsUserBlocked(account.MainGroupId)) _blockedAccounts.Add(account);
        _list.Outdate();
        AccountBlocked?.Invoke(account);
        return result;
    }

    public async Task<Result> UnblockAccount(Profile account)
    {
        var result = await _ravura.UnBlockUser(account.MainGroupId);
        if (!result.IsSuccess) return result;

        // Compared by id, since the caller's profile may be another object than the one in the
        // list.
        _blockedAccounts.RemoveAll(blocked => blocked.MainGroupId == account.MainGroupId);
        _list.Outdate();
        AccountUnblocked?.Invoke(account);
        return result;
    }

    public bool IsUserBlocked(long groupId) => _blockedAccounts.Exists(blocked => blocked.MainGroupId == groupId);

    private void Take(ProfilesResult<Profile> answer)
    {
        _blockedAccounts.Clear();
        // An answer without profiles counts as an empty list, not as a failure.
        _blockedAccounts.AddRange(answer.Profiles ?? []);
        IsLoaded = true;
    }
}
