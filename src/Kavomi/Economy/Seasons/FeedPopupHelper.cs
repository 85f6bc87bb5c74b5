using System.Globalization;
using Common;
using Engine.Files;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.QuestManaging;
using Modules.UniverseManaging;
using UIManaging.Pages.SeasonPage;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Decides whether a page opens with a popup about the season, and lets it wait for such a popup's end.</summary>
public sealed class FeedPopupHelper(
    PopupManager popupManager, ISeasonProvider seasonProvider, IQuestManager questManager, AmplitudeManager amplitudeManager,
    IUniverseManager universeManager)
{
    private const string SEEN_SEASON_KEY = Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER;

    private Action? _onPopupClosed;

    /// <summary>Newcomers hear of seasons only when their quests get there.</summary>
    public bool TryShowSeasonStartPopup(Action? onPopupClosed = null)
    {
        if (amplitudeManager.IsOnboardingQuestsFeatureEnabled()
            && questManager.CurrentQuestGroupNumber < Constants.Quests.SEASON_QUEST_GROUP_NUMBER) return false;
        if (!AnnounceSeason()) return false;

        if (onPopupClosed is not null) WaitForBlockingPopup(onPopupClosed);
        return true;
    }

    /// <summary>Queues the popup of a season that this device has not seen yet.</summary>
    public bool AnnounceSeason(Action? onExplore = null)
    {
        if (seasonProvider.CurrentSeason?.Id.ToString(CultureInfo.InvariantCulture) is not { } id) return false;
        if (Preferences.Current.GetString(SEEN_SEASON_KEY) == id) return false;

        Preferences.Current.Set(SEEN_SEASON_KEY, id);
        popupManager.PushPopupToQueue(new SeasonPopupConfiguration { ExploreSeason = onExplore });
        return true;
    }

    public bool TryShowEndedSeasonPopup() => universeManager.TryShowEndSeasonPopup();

    /// <summary>With any popup open, the action runs when a blocking one has closed.</summary>
    public bool IsPopupDisplayed(Action onPopupClosed)
    {
        if (!popupManager.IsAnyPopupOpen()) return false;

        WaitForBlockingPopup(onPopupClosed);
        return true;
    }

    private void WaitForBlockingPopup(Action onPopupClosed)
    {
        if (_onPopupClosed is null) popupManager.PopupHidden += OnPopupHidden;
        _onPopupClosed = onPopupClosed;
    }

    private void OnPopupHidden(PopupType type)
    {
        if (type is not (PopupType.NotificationsPermissionLarge or PopupType.SeasonPopup)) return;

        popupManager.PopupHidden -= OnPopupHidden;
        var onPopupClosed = _onPopupClosed;
        _onPopupClosed = null;
        onPopupClosed?.Invoke();
    }
}
