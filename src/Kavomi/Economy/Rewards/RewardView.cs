/*
 * Draws one reward according to its state and routes taps by that state. Show stores the reward,
 * lets the subclass draw it through ShowReward and then applies the common look in ShowState. A
 * tap on an available reward goes to the subclass's OnClaimButtonClicked, other taps go straight
 * to the page model. A successful claim comes back through the model's ClaimSucceeded event, and a
 * tile reacts only if it shows that reward at the time.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using Modules.Sound;
using Ravura.Models.ClientServer.Gamification.Reward;

namespace UIManaging.Common.Rewards;

public enum RewardState
{
    Available = 0,
    Claimed = 1,

    /// <summary>Can be reached later.</summary>
    Obtainable = 2,
    Locked = 3,
}

public interface IRewardView
{
    void Show(IRewardModel reward, RewardState state);

    void Hide();
}

/// <summary>The tile of one reward. Taps go to the <see cref="RewardEventModel"/>; the tile itself claims nothing.</summary>
public abstract class RewardView : Component, IRewardView
{
    private const float DEFAULT_ALPHA = 1;
    private const float CLAIMED_ALPHA = 0.5f;

    /// <summary>The second tap of a double tap must not open the preview of what the first has claimed.</summary>
    private const double DOUBLE_TAP_SECONDS = 0.6;

    [Expected] private Button _button = null!;
    [Expected] private ButtonSoundTrigger _soundTrigger = null!;
    [Expected] private Image _thumbnailBackground = null!;
    [Expected] private CanvasGroup _content = null!;
    [Expected] private SceneObject _glitter = null!;
    [Expected] private SceneObject _claimedIcon = null!;
    [Expected] private Color _defaultBackground;
    [Expected] private Color _claimedBackground;
    [Optional] private SceneObject? _lockIcon;
    [Optional] private SceneObject? _claimButtonImage;

    /// <summary>
    /// Negative infinity makes the time since the last claim infinite, so a tile that has claimed
    /// nothing reacts to its first preview tap.
    /// </summary>
    private double _claimedAt = double.NegativeInfinity;

    public IRewardModel? Reward { get; private set; }

    public RewardState State { get; private set; }

    [Inject] protected RewardEventModel PageModel { get; private set; } = null!;

    protected virtual Color Background => _defaultBackground;

    public void Show(IRewardModel reward, RewardState state)
    {
        // Checked before anything changes, so an undefined state leaves the tile as it was.
        if (!Enum.IsDefined(state)) throw new ArgumentOutOfRangeException(nameof(state));

        Reward = reward;
        SceneObject.SetActive(true);
        ShowReward(reward);
        // Runs after ShowReward because Background can be overridden, and an override may rely on
        // what the subclass has just set.
        ShowState(state);
    }

    public void Hide()
    {
        // With no reward, later taps and claim answers are ignored.
        Reward = null;
        SceneObject.SetActive(false);
    }

    protected abstract void ShowReward(IRewardModel reward);

    protected abstract void OnClaimButtonClicked(IRewardModel reward);

    protected virtual void OnClaimSuccess()
    {
        _claimedAt = Time.UnscaledNow;
        ShowState(RewardState.Claimed);
        // The icon shrinks into place only after a fresh claim; a reward that Show presents as
        // claimed has it at once. ShowState must have activated the icon before.
        _claimedIcon.Transform.ScaleTo(1, 0.4).From(new Vector3(2.2f)).With(Ease.OutBack).Play();
    }

    protected override void OnCreated()
    {
        _button.OnClick += OnTapped;
        PageModel.ClaimSucceeded += OnClaimSucceeded;
    }

    /// <summary>
    /// The page model would otherwise keep calling, and keep alive, a tile that is gone.
    /// </summary>
    protected override void OnDestroyed() => PageModel.ClaimSucceeded -= OnClaimSucceeded;

    private void ShowState(RewardState state)
    {
        State = state;
        _thumbnailBackground.GradientColor = state == RewardState.Claimed ? _claimedBackground : Background;
        _content.Alpha = state == RewardState.Claimed ? CLAIMED_ALPHA : DEFAULT_ALPHA;
        _glitter.SetActive(state == RewardState.Available);
        _claimButtonImage?.SetActive(state == RewardState.Available);
        _claimedIcon.SetActive(state == RewardState.Claimed);
        _lockIcon?.SetActive(state == RewardState.Locked);

        // Only taps that claim or hit a lock sound here; those that lead to a preview do not.
        _soundTrigger.Enabled = state is RewardState.Available or RewardState.Locked;
        _soundTrigger.ChangeSoundType(state == RewardState.Locked ? ButtonSoundType.Primary : ButtonSoundType.Claim);
    }

    private void OnTapped()
    {
        if (Reward is not { } reward) return;

        // Claimed and obtainable rewards both fall through to the preview. After a claim at 10.0 a
        // tap at 10.3 is dropped, while one at 10.7 opens it.
        if (State == RewardState.Available) OnClaimButtonClicked(reward);
        else if (State == RewardState.Locked) PageModel.OnLockedRewardClicked(reward.Id);
        else if (Time.UnscaledNow - _claimedAt > DOUBLE_TAP_SECONDS) PageModel.OnPreviewRequested(reward.Id);
    }

    private void OnClaimSucceeded(long rewardId)
    {
        // The tile may have been given another reward while the claim was running, so the id
        // decides. A hidden tile has no id and never matches.
        if (Reward?.Id == rewardId) OnClaimSuccess();
    }
}
