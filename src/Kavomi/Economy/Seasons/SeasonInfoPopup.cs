/*
 * Explains how experience is earned, with two buttons that just hide the popup and one that
 * answers with the challenges action of its configuration.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class SeasonInfoPopupConfiguration() : PopupConfiguration(PopupType.SeasonInfo, null, null)
{
    public Action? OnChallengesButtonClickCallback { get; set; }
}

/// <summary>Explains how experience is earned.</summary>
public sealed class SeasonInfoPopup : BasePopup<SeasonInfoPopupConfiguration>
{
    [Expected] private Button _likesButton = null!;
    [Expected] private Button _challengesButton = null!;
    [Expected] private Button _overlayButton = null!;

    protected override void OnCreated()
    {
        _likesButton.OnClick += Hide;
        _overlayButton.OnClick += Hide;
        // The action is looked up at the click, so the latest configuration counts.
        _challengesButton.OnClick += () => Answer(Config?.OnChallengesButtonClickCallback);
    }

    /// <summary>
    /// Nothing in the content depends on the configuration.
    /// </summary>
    protected override void OnConfigure(SeasonInfoPopupConfiguration configuration) { }
}
