using Modules.AssetsStoraging.Core;
using Navigation.Args;
using UIManaging.Common;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Leads to a tab of the season page, while a season runs.</summary>
public class SeasonPageButton : ButtonBase
{
    [Optional] private SeasonPageArgs.Tab _startingTab;

    /// <summary>Shown while rewards wait to be claimed.</summary>
    [Optional] private SceneObject? _notificationBadge;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private SeasonRewardsHelper _seasonRewardsHelper = null!;

    public async void RefreshNotificationBadge()
    {
        var rewards = await _seasonRewardsHelper.IsClaimableRewardAvailable(forceUpdate: false);
        if (!IsDestroyed) _notificationBadge?.SetActive(rewards != 0);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = _seasonProvider.CurrentSeason is not null;
    }

    protected override void OnClick() => Manager.MoveNext(new SeasonPageArgs(_startingTab));
}

/// <summary>Leads to the season's rewards, once for each time that it is shown.</summary>
public sealed class MoveToSeasonPageButton : ButtonBase
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = true;
    }

    protected override void OnClick()
    {
        Interactable = false;
        Manager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
    }
}
