/*
 * Shows the thumbnail of a single asset with a fixed count of one, as the context carries no
 * amount.
 */
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Rewards;

namespace UIManaging.Pages.SeasonPage;

/// <summary>One asset among the things that were paid.</summary>
public sealed class AssetRewardItem : BaseContextDataView<IThumbnailOwner>
{
    [Expected] private RewardThumbnail _thumbnail = null!;
    [Expected] private Label _label = null!;

    protected override void OnInitialized()
    {
        _thumbnail.Show(ContextData, Resolution._256x256);
        _label.Text = "x1";
    }
}
