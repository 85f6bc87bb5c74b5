/*
 * Keeps the badge hidden until the creator's profile says that the user does not follow him.
 * _videoGroupId tells whom the badge is for now, and late answers about somebody else are dropped
 * by it. A tap hides the badge without waiting for the server, and a failure brings it back.
 * Follow changes made elsewhere arrive through FollowersManager.
 */
using Engine.Tweens;
using Extensions;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement;

namespace Modules.VideoStreaming.Feed.Metrics;

/// <summary>The badge on a creator's portrait with which one follows him. Who follows him already doesn't see it.</summary>
public sealed class FeedVideoFollowToggle : Component
{
    private const float FADE_SECONDS = 0.1f;

    [Expected] private Button _button = null!;
    [Expected] private CanvasGroup _notFollowingCanvasGroup = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private IProfilesProvider _profilesProvider = null!;

    private readonly LatestAttempt _reading = new();
    private long _videoGroupId;

    public async void Init(long videoGroupId)
    {
        _videoGroupId = videoGroupId;
        // Hidden before the wait, or the badge of the last creator could be tapped for this one.
        Show(canFollow: false);
        var token = _reading.Begin();
        var creator = await _profilesProvider.GetProfile(videoGroupId);
        // Without a profile the badge stays hidden.
        if (creator is not null && !token.IsCancellationRequested && !IsDestroyed) Show(!creator.YouFollowUser);
    }

    protected override void OnEnabled()
    {
        _button.OnClick += Follow;
        _followersManager.Followed += OnFollowChanged;
        _followersManager.UnFollowed += OnFollowChanged;
    }

    protected override void OnDisabled()
    {
        _button.OnClick -= Follow;
        _followersManager.Followed -= OnFollowChanged;
        _followersManager.UnFollowed -= OnFollowChanged;
    }

    private void Follow()
    {
        var groupId = _videoGroupId;
        // Blocks a second tap while the badge still fades.
        _button.Interactable = false;
        _notFollowingCanvasGroup.FadeTo(0f, FADE_SECONDS).For(this).Play();
        _followersManager.FollowUser(groupId, onFailure: () =>
        {
            // The failure may arrive when the badge is already for another creator, and must not
            // show it to him.
            if (groupId == _videoGroupId && !IsDestroyed) Show(canFollow: true);
        });
    }

    private async void OnFollowChanged(Profile profile)
    {
        if (profile.MainGroupId != _videoGroupId) return;

        _reading.Cancel(); // the profile on its way may not know of this
        Show(!profile.YouFollowUser);
        // If the provider hands out this object again, a later Init reads the new state from it.
        if (await _profilesProvider.GetProfile(profile.MainGroupId) is { } known) known.YouFollowUser = profile.YouFollowUser;
    }

    private void Show(bool canFollow)
    {
        // A fade that is still running would overwrite the alpha set below.
        MotionRunner.KillAllOf(this);
        _button.Interactable = canFollow;
        (_notFollowingCanvasGroup.Alpha, _notFollowingCanvasGroup.BlocksTouches) = (canFollow ? 1f : 0f, canFollow);
    }
}
