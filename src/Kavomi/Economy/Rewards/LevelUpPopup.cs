/*
 * Plays the rise from the previous season level to the new one, with sounds and a message that
 * names the new level. OnConfigure writes the texts, Show starts CountLevels, and the level
 * animation's finished event lets that routine go on to the next step. Either button closes the
 * popup, without waiting for the count to end.
 */
using System.Collections;
using Modules.Sound;
using Ravura.Files;
using UIManaging.Animated;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Tasks;

/// <summary>Counts the season level up, one by one. Closes with true when the user wants to see the rewards.</summary>
public sealed class LevelUpPopup : BasePopup<LevelUpPopupConfiguration>
{
    [Expected] private AnimatedUserLevel _animatedUserLevel = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _seasonRewardsButton = null!;
    [Expected] private Label _levelText = null!;
    [Expected] private Label _message = null!;

    [Inject] private ISoundManager _soundManager = null!;

    /// <summary>
    /// Set by CountLevels before each step and cleared by AnimationFinished.
    /// </summary>
    private bool _waitingForAnimation;

    public override void Show()
    {
        base.Show();
        StartRoutine(CountLevels(Config!.PreviousLevel, Config.NewLevel));
        _soundManager.Play(SoundType.LevelUpPopup, MixerChannel.SpecialEffects);
        _soundManager.Play(SoundType.Applause, MixerChannel.SpecialEffects);
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += () => Hide(false);
        _seasonRewardsButton.OnClick += () => Hide(true);
        _animatedUserLevel.AnimationFinished += () => _waitingForAnimation = false;
    }

    protected override void OnConfigure(LevelUpPopupConfiguration configuration)
    {
        // Starts from the old level, since the count begins there.
        _levelText.Text = configuration.PreviousLevel.ToString();
        _message.Text = string.Format(Terms.Current.Get("LEVEL_UP_MESSAGE_FORMAT"), configuration.NewLevel);
    }

    private IEnumerator CountLevels(int previousLevel, int newLevel)
    {
        // From 3 to 5 it animates 3 to 4, then 4 to 5. If the new level is not higher, nothing is
        // animated.
        for (var level = previousLevel + 1; level <= newLevel; level++)
        {
            // Set before Animate, or an animation that finished at once would leave the loop
            // waiting forever.
            _waitingForAnimation = true;
            _animatedUserLevel.Animate(level - 1, level);
            while (_waitingForAnimation) yield return null;
        }
    }
}
