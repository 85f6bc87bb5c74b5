/*
 * Loads what a session needs once the user is in. Fetch and Refetch both lead to RunPass, which
 * reads the season, polls CriticalDataFetcher until its data is there, raises OnDataFetched, and
 * then loads the start pack's files and the texts before OnStartPackFetched. The catalogue
 * properties, songs and playlists aside, read through to CriticalDataFetcher and give empty
 * collections or null before it has loaded. Songs are fetched apart from the pass, on request. A
 * pass remembers the value of _pass at its start, so that a logout or Dispose can end it at its
 * next check.
 */
using Modules.Sound;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using Ravura.Services._7Digital.Models.PlaylistModels;

namespace Modules.AssetsStoraging.Core;

public sealed class DataFetcher : IDataFetcher, IUserDataOwner, IDisposable
{
    private const int FORBIDDEN = 403;
    private const int MOST_SONGS = 1500;
    private const int PLAYLISTS = 10;
    private const float SHARE_OF_DATA = 0.5f;

    /// <summary>
    /// Pause between two looks at CriticalDataFetcher, whose end is awaited here through its flags.
    /// </summary>
    private static readonly TimeSpan POLL = TimeSpan.FromMilliseconds(25);
    private static readonly TimeSpan TEXTS_PATIENCE = TimeSpan.FromSeconds(5);

    private readonly IRavura _ravura;
    private readonly FetcherConfig _fetcherConfig;
    private readonly CriticalDataFetcher _criticalData;
    private readonly LocalizationSetup _localizationSetup;
    private readonly MusicLicenseValidator _musicLicenseValidator;
    /// <summary>
    /// Guards RunPass alone. IsFetching cannot do so, since Fetch and Refetch have already set it
    /// when they call RunPass.
    /// </summary>
    private bool _isFetchingData;
    private Task _fetchingSongs = Task.CompletedTask;

    /// <summary>Grows with each logout, and when the program begins anew: what was begun before ends there.</summary>
    private int _pass;

    public DataFetcher(
        IRavura ravura, FetcherConfig fetcherConfig, CriticalDataFetcher criticalDataFetcher, LocalizationSetup localizationSetup,
        MusicLicenseValidator musicLicenseValidator)
    {
        _ravura = ravura;
        _fetcherConfig = fetcherConfig;
        _criticalData = criticalDataFetcher;
        _localizationSetup = localizationSetup;
        _musicLicenseValidator = musicLicenseValidator;
        _criticalData.MetadataStartPackFetched += () => MetadataPackFetched?.Invoke();
        // Counts on CriticalDataFetcher having set DefaultUserAssets before it raises its event.
        _criticalData.DefaultUserAssetsFetched += () => OnUserAssetsFetched?.Invoke(DefaultUserAssets!);
    }

    public event Action? OnDataFetched;

    public event Action? OnStartPackFetched;

    public event Action? OnSeasonFetched;

    public event Action<float>? FetchProgressed;

    public event Action<DefaultUserAssets>? OnUserAssetsFetched;

    public event Action? MetadataPackFetched;

    public event Action<string>? OnFetchFailed;

    /// <summary>
    /// Stays true during a Refetch, so that readers go on using the data they have.
    /// </summary>
    public bool IsFetched { get; private set; }

    public bool IsFetching { get; private set; }

    public bool IsStartPackFetched { get; private set; }

    public bool IsCriticalDataLoaded => _criticalData.IsFetched;

    public bool IsCriticalDataLoadingFailed => _criticalData.IsFetchingFailed;

    public string? CriticalDataLoadingFailReason => _criticalData.ErrorMessage;

    public bool IsCriticalDataLoading => _criticalData.IsFetching;

    public CurrentSeason? CurrentSeason { get; private set; }

    public MetadataStartPack? MetadataStartPack => _criticalData.MetadataStartPack;

    public DefaultUserAssets? DefaultUserAssets => _criticalData.DefaultUserAssets;

    /// <summary>
    /// 0 as long as the user's assets are not loaded.
    /// </summary>
    public long DefaultTemplateId => DefaultUserAssets?.TemplateId ?? 0;

    public WardrobeCategoriesForGender[] WardrobeCategoriesForGenders => _criticalData.WardrobeCategoriesForGenders ?? [];

    public IReadOnlyCollection<TemplateCategory> TemplateCategories => MetadataStartPack?.TemplateCategories ?? [];

    /// <summary>
    /// Flattened on first use and then kept. An empty result is not kept: a read before the
    /// metadata has come would otherwise leave the list empty for good.
    /// </summary>
    public IReadOnlyCollection<TemplateSubCategory> TemplateSubCategories =>
        field is { Count: > 0 } ? field : field = [.. TemplateCategories.SelectMany(category => category.SubCategories ?? [])];

    public IReadOnlyCollection<SpawnPositionSpaceSize> SpawnPositionSpaceSizes => MetadataStartPack?.SpawnPositionSpaceSizes ?? [];

    public IReadOnlyCollection<CharacterSpawnPositionFormation> CharacterSpawnPositionFormations => field is { Count: > 0 }
        ? field
        : field = [.. (MetadataStartPack?.CharacterSpawnPositionFormationTypes ?? []).SelectMany(type => type.CharacterSpawnPositionFormations)];

    public IReadOnlyCollection<VoiceFilterFullInfo> VoiceFilters => MetadataStartPack?.VoiceFilters ?? [];

    public IReadOnlyCollection<WardrobeCategory> WardrobeCategories => MetadataStartPack?.WardrobeCategories ?? [];

    public IReadOnlyCollection<SongInfo> AllSongs { get; private set; } = [];

    public IReadOnlyCollection<PlaylistInfo> AllPlaylists { get; private set; } = [];

    public void Fetch()
    {
        if (IsFetching || IsFetched) return;

        IsFetching = true;
        RunPass();
    }

    public void Refetch()
    {
        (IsFetched, IsFetching) = (true, true);
        // With IsFetched and IsFetching both set, a Fetch meanwhile returns at once. If a pass is
        // already running, RunPass starts no second one.
        RunPass();
    }

    public async Task FetchSeason()
    {
        // Asks once, unlike RunPass, which goes through Persistently. A 403 counts as an answer:
        // the event is raised and CurrentSeason keeps its value.
        var result = await ReadSeason();
        if (!result.IsSuccess && result.HttpStatusCode != FORBIDDEN)
            throw new InvalidOperationException("Failed to load CurrentSeason. Reason: " + result.ErrorMessage);

        OnSeasonFetched?.Invoke();
    }

    public void LoadCriticalData() => _criticalData.Fetch();

    /// <summary>Nobody waits long for newer texts than those that are there.</summary>
    public Task FetchLocalization() =>
        Task.WhenAny(_localizationSetup.FetchLocalization(autoApply: true), Task.Delay(TEXTS_PATIENCE));

    public async void FetchUserAssets()
    {
        // Does nothing while assets are known, so ResetData has to come first for a new read. As
        // callers cannot await this method, they learn of success through OnUserAssetsFetched.
        if (DefaultUserAssets is not null) return;

        _criticalData.Fetch();
        while (_criticalData.IsFetching) await Task.Delay(POLL);
        if (_criticalData.IsFetchingFailed) Log.Error(_criticalData.ErrorMessage ?? "The user's assets could not be loaded.");
    }

    public void RefreshUserAssets() => _criticalData.RefreshUserAssets();

    public void ResetData() => _criticalData.ResetDefaultUserAssets();

    public void Dispose() => _pass++;

    void IUserDataOwner.ClearUserData()
    {
        ResetData();
        // The new number ends the old pass, and the cleared flags let Fetch start another at once,
        // even while the old one still waits in its loop.
        _pass++;
        _fetchingSongs = Task.CompletedTask;
        CurrentSeason = null;
        IsFetched = IsFetching = _isFetchingData = false;
    }

    public async Task<WardrobeFullInfo[]?> GetHighlightingWardrobes(int genderId, string[] names, CancellationToken token = default)
    {
        var result = await _ravura.GetWardrobeList(genderId, names, token);
        // Null stands for any failed request; the reason is not passed on.
        return result.IsSuccess ? result.Models : null;
    }

    /// <summary>
    /// Callers who come while a fetch is running share its task; after its end the next call asks
    /// the server again.
    /// </summary>
    public Task FetchSongsAsync() => _fetchingSongs.IsCompleted ? _fetchingSongs = FetchSongs() : _fetchingSongs;

    private async Task FetchSongs()
    {
        var songs = await Persistently.Ask(() => _ravura.GetSongsAsync(MOST_SONGS, 0));
        if (songs.IsSuccess) AllSongs = songs.Models;
        // A failed answer leaves the earlier songs in place and still goes on to the playlists.
        // Only a cancelled request, or premium sounds being off, stops here.
        if (songs.IsRequestCanceled || !_musicLicenseValidator.IsPremiumSoundsEnabled) return;

        var playlists = await Persistently.Ask(() => _ravura.GetExternalPlaylists(null, 0, PLAYLISTS));
        if (playlists.IsSuccess) AllPlaylists = playlists.Models;
    }

    /// <summary>Data first, then the files worth having beforehand.</summary>
    private async void RunPass()
    {
        if (_isFetchingData) return;

        var pass = _pass;
        _isFetchingData = true;
        try
        {
            // Tells of a failure from an earlier attempt, before Fetch begins the next one.
            if (_criticalData.IsFetchingFailed) OnFetchFailed?.Invoke("Failed to load critical data");
            _criticalData.Fetch();
            await Persistently.Ask(ReadSeason);
            while (!_criticalData.IsFetched && pass == _pass) await Task.Delay(POLL);
        }
        finally
        {
            // After a logout the flag may already belong to a newer pass, which an old one must
            // not unlock.
            if (pass == _pass) _isFetchingData = false;
        }
        if (pass != _pass) return;

        // The data counts as the first half of the progress, reported in one step. The flags
        // change before OnDataFetched, so its handlers already see IsFetched as true.
        FetchProgressed?.Invoke(SHARE_OF_DATA);
        (IsFetched, IsFetching) = (true, false);
        OnDataFetched?.Invoke();

        // The files are awaited to their end, the texts for five seconds at most. Late texts are
        // not cancelled and can still be applied afterwards.
        await Task.WhenAll(_ravura.FetchStartPackAssets(_fetcherConfig.MaxConcurrentRequestsCount, OnFilesProgressed), FetchLocalization());
        IsStartPackFetched = true;
        OnStartPackFetched?.Invoke();
    }

    /// <summary>
    /// Maps the progress of the files onto the second half: 0.4 becomes 0.5 + 0.5 * 0.4 = 0.7.
    /// </summary>
    private void OnFilesProgressed(float progress) => FetchProgressed?.Invoke(SHARE_OF_DATA + (1f - SHARE_OF_DATA) * progress);

    /// <summary>Users to whom seasons are closed have none.</summary>
    private async Task<Result<CurrentSeason>> ReadSeason()
    {
        var result = await _ravura.GetCurrentSeason();
        if (result.IsSuccess) CurrentSeason = result.Model;
        return result;
    }
}
