using Ravura.Services.UserProfile;
using UIManaging.Common;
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

    /// <summary>The topmost first.</summary>
    private SwipeToFollowUserCard[] _cards = [];
    private int _currentUserIndex;

    protected override void OnCreated()
    {
        _closeButton.OnClick += () => Hide(true);
        _ignoreButton.OnClick += () => SwipeTopCard(follows: false);
        _likeButton.OnClick += () => SwipeTopCard(follows: true);
    }

    protected override void OnConfigure(SwipeToFollowPopupConfiguration configuration)
    {
        _currentUserIndex = 0;
        _cards = [.. _viewSpawner.Spawn<Profile, SwipeToFollowUserCard>(configuration.Profiles).Reverse()];
        foreach (var card in _cards) card.Swiped = OnSwiped;
        ShowStack(isAnimated: false);
    }

    protected override void OnHidden()
    {
        foreach (var card in _cards) card.CleanUp();
        _cards = [];
    }

    private void SwipeTopCard(bool follows)
    {
        if (_currentUserIndex < _cards.Length) _cards[_currentUserIndex].SwipeOut(follows);
    }

    private void OnSwiped(Profile user, bool follows)
    {
        if (follows) _followersManager.FollowUser(user.MainGroupId);
        _currentUserIndex++;
        if (_currentUserIndex == _cards.Length) Hide(true);
        else ShowStack(isAnimated: true);
    }

    private void ShowStack(bool isAnimated)
    {
        _headerText.Text = $"{Math.Min(_currentUserIndex + 1, _cards.Length)} of {_cards.Length}";
        for (var i = _currentUserIndex; i < _cards.Length; i++) _cards[i].MoveTo(depth: i - _currentUserIndex, isAnimated);
    }
}
