/*
 * Shows the user's creator rank and opens the creator score page. UpdateSprite works from the
 * stored profile and can run at once, while RefreshNotificationBadge needs the levelling progress
 * and also decides on the dot.
 */
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Home;

/// <summary>The user's rank as a creator. A dot tells that the next level can be claimed.</summary>
public sealed class OpenCreatorScoreButton : ButtonBase
{
    [Expected] private RankMedal _badgeImage = null!;
    [Expected] private SceneObject _notificationBadge = null!;

    [Inject] private LocalUserDataHolder _userDataHolder = null!;
    [Inject] private IMetadataProvider _catalogue = null!;
    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;

    /// <summary>
    /// Without a profile the medal is that of level 0.
    /// </summary>
    public void UpdateSprite() => ShowBadge(_userDataHolder.UserProfile?.CreatorScoreBadge ?? 0);

    public void RefreshNotificationBadge()
    {
        if (_userDataHolder.LevelingProgress is not { } progress) return;

        ShowBadge(progress.CreatorScoreBadge);
        // Find returns the first match, so this is the next level only as long as the badges are
        // listed in ascending order.
        var next = _catalogue.MetadataStartPack?.CreatorBadges?.Find(badge => badge.Level > progress.CreatorScoreBadge);
        // At the highest level next is null, and a comparison with null is false, so the dot goes
        // off.
        _notificationBadge.SetActive(progress.CreatorScore >= next?.CreatorScoreRequired);
    }

    protected override void OnClick() => Manager.MoveNext(new CreatorScorePageArgs { ShowHintsOnDisplay = false });

    private void ShowBadge(int level) => _badgeImage.Show(_creatorScoreHelper.GetBadgeRank(level));
}
