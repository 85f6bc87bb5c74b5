using Extensions;
using Ravura.Services.UserProfile;

namespace UIManaging.Common.SearchPanel;

/// <summary>The people found by one query, page by page, each of them once.</summary>
internal sealed class ProfileSearch(Func<int, int, CancellationToken, Task<ProfilesResult<Profile>>> ask, IReadOnlySet<long> leftOut)
    : IPagedItems<Profile>
{
    private const int PROFILES_PER_REQUEST = 20;

    private readonly CancellationTokenSource _tokenSource = new();
    private readonly List<Profile> _profiles = [];
    private int _received;

    public event Action? NewPageAppended;

    public event Action? LastPageLoaded;

    public event Action? LoadingFailed;

    public event Action? FirstAnswered;

    public IReadOnlyList<Profile> Items => _profiles;

    public bool AwaitingData { get; private set; }

    public void DownloadFirstPage() => DownloadNextPage();

    public async void DownloadNextPage()
    {
        if (AwaitingData) return;

        AwaitingData = true;
        var result = await ask(PROFILES_PER_REQUEST, _received, _tokenSource.Token);
        AwaitingData = false;
        if (_tokenSource.IsCancellationRequested) return;
        var isFirst = _received == 0;
        Take(result);
        if (isFirst) FirstAnswered?.Invoke();
    }

    private void Take(ProfilesResult<Profile> result)
    {
        if (!result.IsSuccess)
        {
            (result.IsGone ? LastPageLoaded : LoadingFailed)?.Invoke(); // its user may have blocked the one who looks
            return;
        }

        _received += result.Profiles.Length;
        var known = _profiles.Select(profile => profile.MainGroupId).Concat(leftOut).ToHashSet();
        var added = result.Profiles.Where(profile => known.Add(profile.MainGroupId)).ToArray();
        _profiles.AddRange(added);
        if (added.Length > 0) NewPageAppended?.Invoke();
        if (result.Profiles.Length < PROFILES_PER_REQUEST) LastPageLoaded?.Invoke();
        else if (added.Length == 0) DownloadNextPage();
    }

    public void Cancel() => _tokenSource.CancelAndDispose();

    /// <summary>Somebody was followed or unfollowed; his row shows it when it is filled next.</summary>
    public void Update(Profile profile)
    {
        var index = _profiles.FindIndex(known => known.MainGroupId == profile.MainGroupId);
        if (index < 0) return;

        _profiles[index] = profile;

        // Whoever is no longer followed may have left the server's list, so that all behind him have moved up.
        if (!profile.YouFollowUser && _received > 0) _received--;
    }
}
