/*
 * Shows a strip of recommendation cards above the rows of a recycled list and hides it during a
 * search. Show fills the cards; it and the events of the search panel end in ShowUnlessSearching,
 * which sets the strip's visibility and the list's top padding together. Each card draws its
 * recommendation at once, but asks the server for the current profile before it offers a follow
 * button.
 */
using Engine.Input;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.Portraits;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;

namespace UIManaging.Pages.Common.FollowersManagement.Recommendations;

/// <summary>A strip of people worth following, at the head of a list of people with whom it scrolls. It gives way to a search.</summary>
public sealed class FollowRecommendationsView : Component
{
    [Expected] private RecyclingScroller _list = null!;
    [Expected] private ViewSpawner _cards = null!;
    [Expected] private ScrollView _scroll = null!;
    [Expected] private SearchPanelView _searchPanel = null!;

    private bool _hasRecommendations;
    private bool _isTyping;

    public void Show(FollowRecommendation[] recommendations)
    {
        _cards.Spawn<FollowRecommendation, FollowRecommendationItemView>(recommendations);
        _scroll.Position = default;
        _hasRecommendations = recommendations.Length > 0;
        ShowUnlessSearching();
    }

    protected override void OnCreated()
    {
        // As a child of the list's container the strip moves with the rows; the top padding keeps
        // the rows clear of it.
        Transform.SetParent(_list.Container, false);
        _searchPanel.InputCleared += ShowUnlessSearching;
        _searchPanel.KeyboardVisibilityChanged += OnKeyboardVisibilityChanged;
    }

    /// <summary>The tap that ends the typing may be meant for a row, which must not move away below the finger.</summary>
    private async void OnKeyboardVisibilityChanged(bool isVisible)
    {
        // Set before the wait, so that a keyboard which opens again ends the loop. An opening
        // keyboard skips the loop and hides the strip without delay.
        _isTyping = isVisible;
        while (!_isTyping && InputQueue.Current.Touches.Count > 0) await Task.Yield();
        // The view may have been destroyed while the finger was still down.
        if (!IsDestroyed) ShowUnlessSearching();
    }

    private void ShowUnlessSearching()
    {
        SceneObject.SetActive(_hasRecommendations && !_isTyping && !_searchPanel.HasInput);
        // The height is read after SetActive because a hidden strip needs no room; the old padding
        // is kept to work out the shift.
        var (former, room) = (_list.Padding.Top, SceneObject.IsActive ? SceneObject.Rect!.Height : 0f);
        // Compared with the old padding, this tells whether the strip's room was scrolled out of
        // view. If a strip of 200 appears, position 500 becomes 700 and the same rows stay in
        // view, while position 0 stays 0 and the strip comes into sight. When it hides again, 700
        // goes back to 500.
        var isPassed = _list.ScrollPosition > former;
        _list.Padding = new Padding(0f, room, 0f, 0f);
        if (isPassed) _list.ScrollPosition += room - former; // the people in view stay there
    }
}

/// <summary>
/// Draws one recommendation. A card can be given another one while its request is still running, so
/// the answer is used only if the card still shows the recommendation it was asked for.
/// </summary>
public sealed class FollowRecommendationItemView : BaseContextDataView<FollowRecommendation>
{
    private const int MAX_NAME_LENGTH = 7;

    [Expected] private UserPortraitView _recommendeeThumbnail = null!;
    [Expected] private UserProfileButton _profileButton = null!;
    [Expected] private FollowUserButton _followUserButton = null!;
    [Expected] private Label _username = null!;
    [Expected] private Label _reason = null!;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private ProfileLocalization _localization = null!;

    protected override void OnInitialized()
    {
        var user = ContextData!.Group;
        _username.Text = user.Nickname;
        _reason.Text = GetFormattedReason(ContextData);
        _profileButton.Init(user.Id, user.Nickname);
        // Comes before the check for a character, so that a user without one does not keep the
        // portrait of the user shown before.
        _recommendeeThumbnail.CleanUp();
        if (user.MainCharacterId is { } character)
            _recommendeeThumbnail.Initialize(new UserPortraitModel
            {
                UserGroupId = user.Id, UserMainCharacterId = character, MainCharacterThumbnail = user.MainCharacterFiles,
            });
        InitializeFollowButton(ContextData);
    }

    /// <summary>Whether the two know each other may have changed since the recommendation was made.</summary>
    private async void InitializeFollowButton(FollowRecommendation recommendation)
    {
        // Hidden until the profile is there, since the button would otherwise show the follow
        // state of the former user.
        _followUserButton.SceneObject.SetActive(false);
        var result = await Persistently.Ask(() => _ravura.GetProfile(recommendation.Group.Id), () => IsShowing(recommendation));
        if (result.IsError) Log.Error("Failed to get user profile # " + result.ErrorMessage);
        if (!result.IsSuccess || !IsShowing(recommendation)) return;

        _followUserButton.Initialize(new FollowUserButtonArgs(result.Profile));
        _followUserButton.SceneObject.SetActive(true);
    }

    /// <summary>
    /// With one common friend the text names that friend; with three it names the first and gives 2
    /// as the number of others. A missing or empty list of friends matches neither pattern and ends
    /// in the default text, as does an unlisted reason.
    /// </summary>
    private string GetFormattedReason(FollowRecommendation recommendation) => recommendation.Reason switch
    {
        RecommendationReason.Influential => _localization.FollowRecommendationReasonPopularCreator,
        RecommendationReason.FollowBack => _localization.FollowRecommendationReasonFollowingYou,
        RecommendationReason.CommonFriends when recommendation.CommonFriends is [var friend] =>
            string.Format(_localization.FollowRecommendationReasonFollowedBy, TruncateNickname(friend.Nickname)),
        RecommendationReason.CommonFriends when recommendation.CommonFriends is [var first, .. var others] =>
            string.Format(_localization.FollowRecommendationReasonFollowedByMultiple, TruncateNickname(first.Nickname), others.Count),
        _ => _localization.FollowRecommendationReasonSimilarInterests,
    };

    /// <summary>
    /// Seven characters stay as they are, while "Alexander" becomes "Alexand...": the dots come on
    /// top of the limit.
    /// </summary>
    private static string TruncateNickname(string nickname) =>
        nickname.Length > MAX_NAME_LENGTH ? nickname[..MAX_NAME_LENGTH] + "..." : nickname;
}
