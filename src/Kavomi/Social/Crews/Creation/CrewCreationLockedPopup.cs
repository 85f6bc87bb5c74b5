/*
 * Looks up in the metadata the level that unlocks crew creation, and shows its badge and the score
 * it takes. CrewCreationUnlockedPopup is filled in the same way and differs only in its type.
 */
using Modules.AssetsStoraging.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

/// <summary>Names the badge and the creator score from which a user may found a crew.</summary>
public class CrewCreationLockedPopup : BasePopup<AlertPopupConfiguration>
{
    [Expected] private RankBadgeView _badge = null!;
    [Expected] private Label _scoreRequiredText = null!;
    [Optional] private Label? _descriptionText;

    [Inject] private IMetadataProvider _dataFetcher = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    protected override void OnConfigure(AlertPopupConfiguration configuration)
    {
        // Without metadata the badge and the texts are left as they are.
        if (_dataFetcher.MetadataStartPack is not { } pack) return;

        // With unlock level 3 and badges for levels 1, 3 and 5, the score of the second is taken.
        // Without a badge for that level, or without badges at all, it is 0.
        var score = pack.CreatorBadges?.FirstOrDefault(badge => badge.Level == pack.UnlockCrewCreationOnLevel)?.CreatorScoreRequired ?? 0;
        _badge.Initialize(pack.UnlockCrewCreationOnLevel);
        _scoreRequiredText.Text = score.ToString();
        _descriptionText?.ShowIfAny(string.Format(_texts.CreationLockedFormat, score));
    }
}

public sealed class CrewCreationUnlockedPopup : CrewCreationLockedPopup;
