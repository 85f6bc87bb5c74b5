/*
 * Holds the two popups that can follow a style battle: one that tells the place and the reward,
 * and one that asks the user to wait. Both are filled from their configuration alone and do no
 * more than hide when a button is pressed.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class VotingResultCongratsPopupConfiguration() : PopupConfiguration(PopupType.VotingResultCongrats, null, null)
{
    /// <summary>
    /// Counted from 1.
    /// </summary>
    public int Place { get; init; }

    public bool PlayCongratsParticles { get; init; }

    public int SoftCurrencyReward { get; init; }
}

/// <summary>Tells the user the place in a style battle.</summary>
public sealed class VotingResultCongratsPopup : BasePopup<VotingResultCongratsPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private SceneObject _softCurrencyReward = null!;
    [Expected] private Label _softCurrencyText = null!;
    [Expected] private Label _placeText = null!;
    [Expected] private SceneObject _congratsParticle = null!;

    protected override void OnCreated()
    {
        // Both buttons do the same. No claim is made here: VotingResultPage passes its ClaimReward
        // along when it asks for this popup.
        _closeButton.OnClick += Hide;
        _claimButton.OnClick += Hide;
    }

    protected override void OnConfigure(VotingResultCongratsPopupConfiguration configuration)
    {
        // The place is part of the term's key: place 2 reads VOTING_RESULT_PLACE2. The result page
        // asks for places 1 to 10, so a higher limit there needs more terms.
        _placeText.Text = Terms.Current.Get($"VOTING_RESULT_PLACE{configuration.Place}");
        // A reward of 0 hides this object; the label's text is set all the same.
        _softCurrencyReward.SetActive(configuration.SoftCurrencyReward > 0);
        _softCurrencyText.Text = configuration.SoftCurrencyReward.ToString();
        _congratsParticle.SetActive(configuration.PlayCongratsParticles);
    }
}

public sealed class WaitVotingResultPopupConfiguration() : PopupConfiguration(PopupType.WaitVotingResult, null, null);

/// <summary>The votes are still being counted.</summary>
public sealed class WaitVotingResultPopup : BasePopup<WaitVotingResultPopupConfiguration>
{
    [Expected] private Button _okButton = null!;

    protected override void OnCreated() => _okButton.OnClick += Hide;

    protected override void OnConfigure(WaitVotingResultPopupConfiguration configuration) { }
}
