using Ravura.Services.UserProfile;

namespace UIManaging.Common;

/// <summary>The numbers of a profile.</summary>
public sealed class ProfileKPIView : BaseContextDataView<ProfileKPI>
{
    [Expected] private Label _likesAmountText = null!;
    [Expected] private Label _followersAmountText = null!;
    [Expected] private Label _followingAmountText = null!;
    [Expected] private Label _friendsAmountText = null!;

    protected override void OnInitialized()
    {
        _likesAmountText.Text = $"{ContextData!.VideoLikesCount}";
        _followersAmountText.Text = $"{ContextData.FollowersCount}";
        _followingAmountText.Text = $"{ContextData.FollowingCount}";
        _friendsAmountText.Text = $"{ContextData.FriendsCount}";
    }
}
