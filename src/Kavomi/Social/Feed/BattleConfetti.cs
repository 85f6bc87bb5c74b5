/*
 * Plays an animation when the feed starts a video that took a leading place in a voting task, and
 * notes this in the preferences so that it doesn't come again.
 */
using Engine.Files;
using UIManaging.Animated;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Celebrates a video that has won one of the first three places; once for each user on this device.</summary>
public sealed class BattleConfetti : Component
{
    private const int LAST_CELEBRATED_PLACE = 3;

    [Expected] private FeedManagerView _feedManagerView = null!;
    [Expected] private LottieAnimationPlayer _confettiParticles = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    protected override void OnCreated() => _feedManagerView.OnVideoStartedPlaying += Celebrate;

    private void Celebrate(FeedVideoModel model)
    {
        var video = model.Video;
        var key = $"confetti_{_localUser.GroupId}_{video.Id}";
        // A missing result ends here like a fourth place, while a third still passes. The key
        // holds group and video, so another user of the device has their own mark.
        if (!video.IsVotingTask || video.BattleResult is not { Place: <= LAST_CELEBRATED_PLACE } || Preferences.Current.GetInt(key) != 0)
            return;

        Preferences.Current.Set(key, 1);
        _confettiParticles.SceneObject.SetActive(true);
        _confettiParticles.Play();
    }
}
