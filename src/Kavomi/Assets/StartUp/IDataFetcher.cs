using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Services._7Digital.Models.PlaylistModels;

namespace Modules.AssetsStoraging.Core;

/// <summary>The catalogue of kinds and categories. Empty until the critical data has been loaded.</summary>
public interface IMetadataProvider
{
    MetadataStartPack? MetadataStartPack { get; }

    long DefaultTemplateId { get; }

    WardrobeCategoriesForGender[] WardrobeCategoriesForGenders { get; }

    IReadOnlyCollection<TemplateCategory> TemplateCategories { get; }

    IReadOnlyCollection<TemplateSubCategory> TemplateSubCategories { get; }

    IReadOnlyCollection<SpawnPositionSpaceSize> SpawnPositionSpaceSizes { get; }

    IReadOnlyCollection<CharacterSpawnPositionFormation> CharacterSpawnPositionFormations { get; }

    IReadOnlyCollection<VoiceFilterFullInfo> VoiceFilters { get; }

    IReadOnlyCollection<WardrobeCategory> WardrobeCategories { get; }

    IReadOnlyCollection<SongInfo> AllSongs { get; }

    IReadOnlyCollection<PlaylistInfo> AllPlaylists { get; }
}

public interface ISeasonProvider
{
    CurrentSeason? CurrentSeason { get; }
}

/// <summary>Fetches what a session needs after its login, and tells when each piece is there.</summary>
public interface IDataFetcher : ISeasonProvider, IMetadataProvider
{
    event Action OnDataFetched;

    /// <summary>The files worth having beforehand and the texts are there.</summary>
    event Action OnStartPackFetched;

    event Action OnSeasonFetched;

    /// <summary>From 0 to 1.</summary>
    event Action<float> FetchProgressed;

    event Action<DefaultUserAssets> OnUserAssetsFetched;

    event Action MetadataPackFetched;

    event Action<string> OnFetchFailed;

    DefaultUserAssets? DefaultUserAssets { get; }

    bool IsFetched { get; }

    bool IsFetching { get; }

    bool IsStartPackFetched { get; }

    bool IsCriticalDataLoaded { get; }

    bool IsCriticalDataLoadingFailed { get; }

    string? CriticalDataLoadingFailReason { get; }

    bool IsCriticalDataLoading { get; }

    void Refetch();

    void Fetch();

    Task FetchSeason();

    void LoadCriticalData();

    Task FetchLocalization();

    /// <summary>Reads the user's assets again after they were reset.</summary>
    void FetchUserAssets();

    /// <summary>After the user has won something: what is known stays until the server has told the new state.</summary>
    void RefreshUserAssets();

    void ResetData();

    Task<WardrobeFullInfo[]?> GetHighlightingWardrobes(int genderId, string[] names, CancellationToken token = default);

    Task FetchSongsAsync();
}
