/*
 * Shows the creator's level and lets the score run from its value before the publication up to the
 * one after it. OnInitialized prepares the texts and the animation's range, and OnEnabled starts
 * the run.
 */
using UIManaging.Animated;
using UIManaging.Common;

namespace UIManaging.Pages.PublishPage.Success;

/// <param name="CreatorScoreBadge">The creator's level.</param>
/// <param name="CreatorScore">After the publication.</param>
/// <param name="ScoreProgress">What the publication has added.</param>
public sealed record CreatorScoreModel(int CreatorScoreBadge, int CreatorScore, int ScoreProgress);

/// <summary>The creator's score, counted up by what it has gained.</summary>
public sealed class CreatorScorePanel : BaseContextDataView<CreatorScoreModel>
{
    [Expected] private Label _scoreText = null!;
    [Expected] private Label _scoreProgressText = null!;
    [Expected] private RankBadgeView _levelBadge = null!;
    [Expected] private TextIncrementAnimationDataProvider _animationDataProvider = null!;
    [Expected] private AnimationSequencer _countUp = null!;

    protected override void OnEnabled()
    {
        // Without a model there is no range to count through yet.
        if (IsInitialized) _countUp.PlayForwards();
    }

    protected override void OnInitialized()
    {
        // With a score of 120 and a gain of 20, the label starts at 100, counts up to 120, and
        // "+20" stands beside it. Without a gain the range is empty and the "+" label is hidden.
        var (badge, score, gain) = ContextData!;
        _animationDataProvider.Initialize(new TextIncrementAnimationModel(score - gain, score));
        _scoreText.Text = (score - gain).ToString();
        _scoreProgressText.Text = $"+{gain}";
        _scoreProgressText.SceneObject.SetActive(gain > 0);
        _levelBadge.Initialize(badge);
    }

    protected override void BeforeCleanup() => _animationDataProvider.CleanUp();
}
