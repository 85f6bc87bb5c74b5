/*
 * Shows one video of a battle and reports a tap on it. The feed view initializes it for each
 * battle, listens to Chosen, and calls Reveal on all shown options once the vote is cast. Reveal
 * changes colors, radius, scale and position, and BeforeCleanup puts them back, so that the same
 * object can serve the next battle.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.VotingFeed;

/// <summary>One of the videos of a battle. After the vote it shows whose it is, and how it fares.</summary>
public sealed class VotingOptionView : BaseContextDataView<BattleVideoData>
{
    private const double ANIM_DURATION = 0.5;
    private const float ANIM_SCALE = 1.1f;
    private const float START_RADIUS = 20;
    private const float REVEALED_RADIUS = 56;

    [Expected] private LocalVideoView _video = null!;
    [Expected] private Mask _videoMask = null!;
    [Expected] private Image _videoHighlight = null!;
    [Expected] private RectTransform _containerTransform = null!;
    [Expected] private CanvasGroup _overlayCanvas = null!;
    [Expected] private Image _overlayBackground = null!;
    [Expected] private UserPortraitView _userPortrait = null!;
    [Expected] private Label _userNickname = null!;
    [Expected] private StarScoreView _ratingScore = null!;
    [Expected] private Button _videoButton = null!;
    [Expected] private Button _likeButton = null!;
    [Expected] private Color _overlayColorSelected;
    [Expected] private Color _overlayColorUnselected;

    /// <summary>
    /// Kept so that BeforeCleanup can stop a reveal that is still running.
    /// </summary>
    private Motion? _reveal;

    /// <summary>The user likes this one best.</summary>
    public event Action<VotingOptionView>? Chosen;

    public bool Interactable
    {
        set => _videoButton.Interactable = _likeButton.Interactable = value;
    }

    /// <param name="isChosen">By the user.</param>
    /// <param name="shift">How far it makes room for the chosen one, or moves up to the others.</param>
    public void Reveal(bool isChosen, float shift)
    {
        _overlayBackground.Color = isChosen ? _overlayColorSelected : _overlayColorUnselected;
        // Scores come in hundredths of a star: 450 is shown as 4.5.
        _ratingScore.SetRating((isChosen ? ContextData!.WinScore : ContextData!.LoseScore) / 100);
        _videoHighlight.SetActive(isChosen);
        // The chosen option grows and the others move towards it, so it has to be drawn over its
        // siblings.
        if (isChosen) Transform.SetAsLastSibling();

        // All parts run at the same time. The corners are done after 0.25 seconds, the rest after
        // 0.5, well within the 1.5 seconds the feed view waits. The chosen option grows to 1.1,
        // the others shrink to about 0.91.
        _reveal = new Sequence()
            .Join(_overlayCanvas.FadeTo(1, ANIM_DURATION))
            .Join(Tween.To(() => _videoMask.Radius.TopLeft, SetRadius, REVEALED_RADIUS, ANIM_DURATION / 2).With(Ease.InExpo))
            .Join(_containerTransform.ScaleTo(isChosen ? ANIM_SCALE : 1 / ANIM_SCALE, ANIM_DURATION).With(Ease.InOutCubic))
            .Join(_containerTransform.AnchoredMoveToX(shift, ANIM_DURATION).With(Ease.InOutCubic))
            .Play();
    }

    protected override void OnCreated()
    {
        // Both buttons mean the same vote. They are hooked up here and not in OnInitialized, which
        // runs again for each battle and would make one tap count several times.
        _videoButton.OnClick += () => Chosen?.Invoke(this);
        _likeButton.OnClick += () => Chosen?.Invoke(this);
    }

    protected override void OnInitialized()
    {
        var video = ContextData!.VideoModel.Video;
        // Lifts the lock that the feed view has set with the vote before.
        Interactable = true;
        SetRadius(START_RADIUS);
        // A video without an owner gets an empty name and no new portrait.
        _userNickname.Text = RichInputFieldUtils.GetParsedText(video.Owner?.Nickname ?? "");
        if (video.Owner is not null) _userPortrait.Initialize(UserPortraitModel.OwnerOf(video));
        _video.Initialize(ContextData.VideoModel);
    }

    /// <summary>Back to the first look, also in the middle of the reveal.</summary>
    protected override void BeforeCleanup()
    {
        // Comes first, as a running motion would overwrite the values that are reset below.
        _reveal?.Kill();
        // Without data there is nothing to put back, and without the mask SetRadius would fail.
        if (ContextData is null || _videoMask == null) return;

        _overlayCanvas.Alpha = 0;
        _videoHighlight.SetActive(false);
        SetRadius(START_RADIUS);
        (_containerTransform.LocalScale, _containerTransform.AnchoredPosition) = (Vector3.One, Vector2.Zero);
        _userPortrait.CleanUp();
        _video.CleanUp();
    }

    /// <summary>
    /// Mask and highlight share one radius, so that the highlight keeps to the video's corners
    /// while the reveal rounds them from 20 to 56.
    /// </summary>
    private void SetRadius(float radius) => _videoMask.Radius = _videoHighlight.Radius = radius;
}
