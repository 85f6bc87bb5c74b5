/*
 * Tells the user how long chats stay locked, and closes by any of its three buttons. A routine
 * started whenever the popup is enabled reads the remaining time from the user's profile and
 * writes it to two labels every five seconds.
 */
using System.Collections;
using Extensions;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>New users cannot write to others yet; it counts down until they can.</summary>
public sealed class DirectMessagesLockedPopup : ConfigurableBasePopup<DirectMessagesLockedPopupConfiguration>
{
    private const float UPDATE_PERIOD = 5f;

    [Expected] private Label _hoursText = null!;
    [Expected] private Label _minutesText = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _overlayButton = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    protected override void OnCreated()
    {
        foreach (var button in new[] { _confirmButton, _closeButton, _overlayButton }) button.OnClick += Hide;
    }

    /// <summary>
    /// Nothing is taken from the configuration; the labels are filled by the routine.
    /// </summary>
    protected override void OnConfigure(DirectMessagesLockedPopupConfiguration configuration) { }

    protected override void OnEnabled() => StartRoutine(CountDown());

    private IEnumerator CountDown()
    {
        while (true)
        {
            var rest = _localUser.UserProfile.GetTimeUntilChat();
            // Whole days count as hours: 1 day, 2 hours and 30 minutes give 26 and 30.
            _hoursText.SetCount((int)rest.TotalHours);
            _minutesText.SetCount(rest.Minutes);
            yield return Wait.Seconds(UPDATE_PERIOD);
        }
    }
}
