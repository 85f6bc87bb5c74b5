/*
 * Shows a stack of profile cards, follows the people chosen on them and closes when the last card
 * has gone. Configure takes the close callback out of the configuration, so that Hide decides when
 * it runs. Each card reports twice: Chosen leads to the follow request, and Released moves
 * _currentUserIndex on and either rearranges the stack or calls Hide. The buttons take the same
 * path by making the top card swipe itself out. Hide first runs the callback and then waits for a
 * page to be displayed before the popup really closes.
 */
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class SwipeToFollowPopupConfiguration(IReadOnlyList<Profile> profiles, Action<object?>? onClose)
    : PopupConfiguration(PopupType.SwipeToFollowPopup, onClose, "")
{
    public IReadOnlyList<Profile> Profiles => profiles;
}

/// <summary>A stack of people. Each card is swiped away: to the left to leave them, any other way to follow them.</summary>
public sealed class SwipeToFollowPopup : BasePopup<SwipeToFollowPopupConfiguration>
{
    [Expected] private Label _headerText = null!;
    [Expected] private ViewSpawner _viewSpawner = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _ignoreButton = null!;
    [Expected] private Button _likeButton = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject(IsOptional = true)] private PageManager? _pageManager;

    /// <summary>The topmost first.</summary>
    private SwipeToFollowUserCard[] _cards = [];
    /// <summary>
    /// Index into _cards of the card on top; cards before it have already flown off.
    /// </summary>
    private int _currentUserIndex;
    /// <summary>
    /// Null once the answer has been given, which is how Hide tells a first call from a repeated
    /// one.
    /// </summary>
    private Action<object?>? _onClose;

    internal override bool HidesPage => true;

    public override void Configure(PopupConfiguration configuration)
    {
        // Answered by this popup itself, which stays until then.
        (_onClose, configuration.OnClose) = (configuration.OnClose, null);
        base.Configure(configuration);
    }

    /// <summary>The page to which the answer leads comes up behind the popup, which then goes. Asked once more, it goes at once.</summary>
    public override void Hide(object? result)
    {
        // Without a page manager there is no page to wait for, so the popup closes directly.
        if (!IsShown || _onClose is not { } onClose || _pageManager == null)
        {
            base.Hide(result);
            return;
        }

        // Cleared before the callback runs, so a further Hide, even from inside the callback, goes
        // straight to the base.
        _onClose = null;
        // Subscribed before onClose, or a page displayed during the callback would be missed and
        // the popup would stay.
        _pageManager.PageDisplayed += OnPageDisplayed;
        onClose(null);
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += () => Hide(true);
        _ignoreButton.OnClick += () => SwipeTopCard(follows: false);
        _likeButton.OnClick += () => SwipeTopCard(follows: true);
    }

    protected override void OnConfigure(SwipeToFollowPopupConfiguration configuration)
    {
        _currentUserIndex = 0;
        // Turned round, so the card spawned last gets index 0 and is swiped first.
        _cards = [.. _viewSpawner.Spawn<Profile, SwipeToFollowUserCard>(configuration.Profiles).Reverse()];
        foreach (var card in _cards) (card.Chosen, card.Released) = (OnChosen, OnReleased);
        ShowStack(isAnimated: false);
    }

    protected override void OnShown()
    {
        // With no profiles no card could ever be released, so nothing else would close the popup
        // by itself.
        if (_cards.Length == 0) Hide(true);
    }

    protected override void OnHidden()
    {
        if (_pageManager != null) _pageManager.PageDisplayed -= OnPageDisplayed;
        foreach (var card in _cards) card.CleanUp();
        _cards = [];
    }

    private void SwipeTopCard(bool follows)
    {
        if (_currentUserIndex < _cards.Length) _cards[_currentUserIndex].SwipeOut(follows);
    }

    private void OnPageDisplayed(PageData page) => base.Hide(true);

    private void OnChosen(Profile user, bool follows)
    {
        if (follows) _followersManager.FollowUser(user.MainGroupId);
    }

    private void OnReleased()
    {
        _currentUserIndex++;
        if (_currentUserIndex == _cards.Length) Hide(true);
        else ShowStack(isAnimated: true);
    }

    private void ShowStack(bool isAnimated)
    {
        // Counts from one: the first of 3 cards gives 1 and 3. The Min matters for an empty stack,
        // which gives 0 and 0 instead of 1 and 0.
        _headerText.Text = string.Format(
            Terms.Current.Get("PROGRESS_FORMAT"), Math.Min(_currentUserIndex + 1, _cards.Length), _cards.Length);
        for (var i = _currentUserIndex; i < _cards.Length; i++) _cards[i].MoveTo(depth: i - _currentUserIndex, isAnimated);
    }
}
