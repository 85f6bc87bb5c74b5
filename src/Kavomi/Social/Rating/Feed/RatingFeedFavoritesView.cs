/*
 * Shows the portraits and the number of the creators it is given, then plays its entrance
 * animation. The buttons only raise events: RatingFeedView answers SkipFavorites with a dialog and
 * ShowFavorites with the popup for following, for which it reads this view's ContextData.
 */
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.RatingFeed;

/// <summary>The creators whom the user liked best, to be followed.</summary>
public sealed class RatingFeedFavoritesView : BaseContextDataView<IReadOnlyList<Profile>>
{
    [Expected] private Button _skipButton = null!;
    [Expected] private Button _continueButton = null!;
    [Expected] private ViewSpawner _userPortraitViewSpawner = null!;
    [Expected] private Label _amountText = null!;
    [Expected] private AnimationSequencer _animationSequencer = null!;

    public event Action? SkipFavorites;

    public event Action? ShowFavorites;

    protected override void OnCreated()
    {
        _skipButton.OnClick += () => SkipFavorites?.Invoke();
        _continueButton.OnClick += () => ShowFavorites?.Invoke();
    }

    protected override void OnInitialized()
    {
        _amountText.Text = $"{ContextData!.Count}x";
        _userPortraitViewSpawner.Spawn<UserPortraitModel, UserPortraitView>(ContextData.Select(PortraitOf));
        SceneObject.SetActive(true);
        _animationSequencer.PlayForwards();
    }

    /// <summary>
    /// Without a main character there is nothing to make a portrait from, so such a profile gets
    /// the Missing state and only its group id.
    /// </summary>
    private static UserPortraitModel PortraitOf(Profile profile) => profile.MainCharacter is null
        ? new UserPortraitModel { UserState = UserPortraitModel.State.Missing, UserGroupId = profile.MainGroupId }
        : UserPortraitModel.Of(profile, Ravura.Models.Common.Resolution._128x128);
}
