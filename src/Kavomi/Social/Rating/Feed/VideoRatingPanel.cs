/*
 * Takes one score for a video, from a tapped star or from a countdown that has run out. Both ways
 * lead to StartScoring, which lets only the first through, locks the stars and stops the clocks.
 * The Score routine then lights the stars and, at its end, writes the score to the VideoRating.
 * Initialization leaves the stars locked; AllowRating opens them, and StartRatingCountdown follows
 * when the video plays.
 */
using System.Collections;
using Modules.Sound;
using UIManaging.Common;

namespace UIManaging.Pages.RatingFeed;

/// <summary>
/// Five stars and a countdown. Whoever does not choose in time has given one star. The first answer counts: it stops the clock.
/// </summary>
public sealed class VideoRatingPanel : BaseContextDataView<VideoRating>
{
    /// <summary>From one star to five.</summary>
    [Expected] private VideoRatingToggle[] _ratingToggles = [];
    [Expected] private VideoRatingCountdown _countdown = null!;
    [Expected] private VideoRatingCountdown _bigCountdown = null!;
    [Expected] private AnimationSequencer _videoRatingOverlay = null!;
    [Expected] private AutoplaySoundTrigger _alarmSoundTrigger = null!;
    [Optional] private float _perAnimationStepDelay = 0.05f;
    [Optional] private float _endAnimationDelay = 0.2f;
    [Optional] private float _shakeAnimationDelay = 0.2f;

    [Inject] private SignalBus _signalBus = null!;

    private bool _isScoring;

    /// <summary>Only the video that the user is looking at takes stars.</summary>
    public void AllowRating() => SetInteractable(true);

    public void StartRatingCountdown()
    {
        // The stars can be tapped while the video still loads, and then the clock must not start
        // over a score already given.
        if (!_isScoring) _countdown.StartCountdown();
    }

    protected override void OnCreated()
    {
        // The index counts from 0, so the star at index 2 gives a score of 3.
        foreach (var (index, star) in _ratingToggles.Index()) star.Tapped += _ => StartScoring(index + 1);
        _countdown.TimeAlmostExpired += OnTimeAlmostExpired;
        _countdown.TimeExpired += OnTimeExpired;
        _bigCountdown.TimeExpired += OnTimeExpired;
    }

    protected override void OnInitialized()
    {
        _isScoring = false;
        SetInteractable(false);
        foreach (var star in _ratingToggles) star.Reset();
        _countdown.Reset();
        ShowBigCountdown(false);
    }

    protected override void BeforeCleanup()
    {
        // A score whose animation is still running is dropped with its routine and never reaches
        // SetScore.
        StopAllRoutines();
        if (!IsDestroyed) StopCountdowns();
    }

    private void OnTimeExpired() => StartScoring(VideoRating.DEFAULT_RATING);

    private void OnTimeAlmostExpired()
    {
        // The small clock stops at its threshold, so it doesn't expire as well. The big one then
        // runs for its own whole duration, and its end gives the default score.
        _countdown.Stop();
        ShowBigCountdown(true);
        _bigCountdown.StartCountdown();
        _videoRatingOverlay.PlayForwards();
        _alarmSoundTrigger.PlaySound();
        StartRoutine(Shake());
    }

    private IEnumerator Shake()
    {
        yield return Wait.Seconds(_shakeAnimationDelay);
        foreach (var star in _ratingToggles) star.PlayShakeAnimation();
    }

    private void StartScoring(int score)
    {
        // Holds until the next OnInitialized, so a tap and an expiring clock can't both score.
        if (_isScoring || ContextData is null) return;

        _isScoring = true;
        SetInteractable(false);
        StopCountdowns();
        StartRoutine(Score(ContextData, score));
    }

    private IEnumerator Score(VideoRating rating, int score)
    {
        // For a score of 3 the stars at 0, 1 and 2 light up, and the signal carries the place of
        // star 2. With the default delays SetScore follows after about 3 × 0.05 + 0.2 = 0.35
        // seconds.
        for (var i = 0; i < score; i++)
        {
            _ratingToggles[i].LightUp();
            yield return Wait.Seconds(_perAnimationStepDelay);
        }

        _signalBus.Fire(new ScoreAnimationFinishedSignal(score, _ratingToggles[score - 1].Transform.Position));
        yield return Wait.Seconds(_endAnimationDelay);
        // Comes last because it raises ScoreChanged, which RatingVideo passes on as RatingChanged;
        // whoever listens acts only once the stars have been seen.
        rating.SetScore(score);
    }

    private void StopCountdowns()
    {
        _countdown.Stop();
        _bigCountdown.Stop();
    }

    private void ShowBigCountdown(bool isShown)
    {
        _bigCountdown.SceneObject.SetActive(isShown);
        _videoRatingOverlay.SceneObject.SetActive(isShown);
        _countdown.SceneObject.SetActive(!isShown);
    }

    private void SetInteractable(bool value)
    {
        foreach (var star in _ratingToggles) star.Interactable = value;
    }
}
