/*
 * Builds a star rating dialog that reports the chosen rating to analytics and then picks a
 * follow-up. Configuring the popup preselects the full rating, and each star button replaces it
 * through SetRating, which keeps the number in _rating and restarts the star animation. Submitting
 * reads _rating: the maximum asks for an in-app review, anything lower queues a second dialog that
 * offers to write a mail. The not-now button only hides the popup, so nothing is logged.
 */
using Common;
using Engine.Device;
using Engine.Tweens;
using Modules.Amplitude;
using System.Numerics;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class RateAppPopupConfiguration() : PopupConfiguration(PopupType.RateApp, null, null);

/// <summary>Asks how the user likes the program. Only the best answer leads to the store.</summary>
public sealed class RateAppPopup : BasePopup<RateAppPopupConfiguration>
{
    private const int MAX_RATING = 5;
    private const float PUNCH = 0.05f;
    private const double DELAY_BETWEEN_STARS = 0.02;

    [Expected] private Button[] _starButtons = [];
    [Expected] private Icon[] _stars = [];
    [Expected] private Color _enabledColor;
    [Expected] private Color _disabledColor;
    [Expected] private Button _submitButton = null!;
    [Expected] private Button _notNowButton = null!;
    [Optional] private float _animationDuration = 0.2f;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private int _rating;
    /// <summary>
    /// Holds the animation of the latest choice, so that the next choice can end it first. Null
    /// until the first SetRating.
    /// </summary>
    private Sequence? _sequence;

    protected override void OnCreated()
    {
        // Index counts from 0 and ratings from 1, so the first button gives 1. Each pass has its
        // own index variable, so every handler keeps the number of its own star.
        foreach (var (index, button) in _starButtons.Index()) button.OnClick += () => SetRating(index + 1);
        _submitButton.OnClick += SubmitRating;
        _notNowButton.OnClick += Hide;
    }

    protected override void OnConfigure(RateAppPopupConfiguration configuration) => SetRating(MAX_RATING);

    private void SetRating(int rating)
    {
        _rating = rating;
        // Ends the running animation at its final state before a new one begins. Quick taps would
        // otherwise start a punch from a star that is still scaled.
        _sequence?.Kill(complete: true);
        _sequence = new Sequence();
        foreach (var (index, star) in _stars.Index())
        {
            var isLit = index < rating;
            // Colours all change together at time 0, while the punches below are staggered. With a
            // rating of 3, stars 0 to 2 light up and punch at 0, 0.02 and 0.04, and the rest only
            // take the disabled colour.
            _sequence.Insert(0, star.ColorTo(isLit ? _enabledColor : _disabledColor, _animationDuration));
            if (!isLit) continue;

            var punch = star.Transform.PunchScale(new Vector3(PUNCH, PUNCH, 0), _animationDuration, swings: 1);
            _sequence.Insert(index * DELAY_BETWEEN_STARS, punch);
        }

        _sequence.Play();
    }

    private void SubmitRating()
    {
        _amplitudeManager.LogEventWithEventProperties("internal_rating", new Dictionary<string, object> { ["Rating"] = _rating });
        if (_rating == MAX_RATING) InAppReviewService.RequestReview();
        else OfferToWrite();
        Hide();
    }

    /// <summary>
    /// Queued rather than shown at once, because this popup is still open when it is called and
    /// hides right after.
    /// </summary>
    private void OfferToWrite() => _popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.RateAppAccepted,
        Title = Terms.Current.Get("RATE_APP_ACCEPTED_TITLE"),
        Description = Terms.Current.Get("RATE_APP_ACCEPTED_TEXT"),
        NoButtonText = Terms.Current.Get("RATE_APP_NOT_NOW"),
        YesButtonText = Terms.Current.Get("RATE_APP_WRITE"),
        OnYes = () => Browser.Current.WriteMail(Constants.Feedback.FEEDBACK_EMAIL),
    });
}
