/*
 * Writes the four counts of a profile into their labels when the view is initialized with a
 * ProfileKPI.
 */
using Ravura.Services.UserProfile;
using UIManaging.Localization;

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
        // ContextData must be set by the time this runs; it isn't checked, and a null would throw
        // here.
        _likesAmountText.SetCount(ContextData!.VideoLikesCount);
        _followersAmountText.SetCount(ContextData.FollowersCount);
        _followingAmountText.SetCount(ContextData.FollowingCount);
        _friendsAmountText.SetCount(ContextData.FriendsCount);
    }
}
