using System.Numerics;
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;

namespace UIManaging.Pages.Home;

/// <summary>Where the portrait of a race stands in its frame, and how large it is.</summary>
public sealed class PortraitAdjustment
{
    [Expected] public long RaceId { get; private set; }
    [Optional] public Vector2 AnchoredPosition { get; private set; }
    [Optional] public float Scale { get; private set; } = 1;
}

/// <summary>The user's main character before the picture of the season.</summary>
public sealed class HomepageThumbnail : Component
{
    [Expected] private UserPortrait _thumbnailPortrait = null!;
    [Expected] private SeasonThumbnailBackground _seasonThumbnailBackground = null!;
    [Optional] private List<PortraitAdjustment> _portraitPosition = [];

    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private LocalUserDataHolder _userData = null!;

    private readonly LatestAttempt _loading = new();
    private long? _currentSeasonId;

    public void Initialize()
    {
        _currentSeasonId = _dataFetcher.CurrentSeason?.Id;
        UpdateImages();
    }

    /// <summary>Loads both pictures anew; what shows stays until they have come.</summary>
    public void UpdateImages()
    {
        var token = _loading.Begin();
        LoadPortrait(token);
        _seasonThumbnailBackground.LoadAndShow(Resolution._512x512, token);
    }

    protected override void OnEnabled() => _dataFetcher.OnSeasonFetched += OnSeasonFetched;

    protected override void OnDisabled()
    {
        _dataFetcher.OnSeasonFetched -= OnSeasonFetched;
        _loading.Cancel();
    }

    private void OnSeasonFetched()
    {
        if (_dataFetcher.CurrentSeason?.Id == _currentSeasonId) return;

        _seasonThumbnailBackground.CleanUp();
        Initialize();
    }

    private async void LoadPortrait(CancellationToken token)
    {
        if (_userData.UserProfile is null) await _userData.DownloadProfile(refreshUserInfo: true);
        if (token.IsCancellationRequested || _userData.UserProfile is not { MainCharacter: { } character } profile) return;

        // The smaller pictures are the user's profile photo and its background, which keep the clothes of their day.
        await _thumbnailPortrait.InitializeAsync(profile, Resolution._512x512, token, canReinitialize: true);
        if (token.IsCancellationRequested) return;

        _thumbnailPortrait.ShowContent();
        var race = _dataFetcher.MetadataStartPack?.GetRaceByGenderId(character.GenderId);
        if (_portraitPosition.Find(adjustment => adjustment.RaceId == race?.Id) is not { } place) return;

        var rect = (RectTransform)_thumbnailPortrait.Transform;
        (rect.AnchoredPosition, rect.LocalScale) = (place.AnchoredPosition, new Vector3(place.Scale, place.Scale, 1));
    }
}
