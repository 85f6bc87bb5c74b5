/*
 * Offers the crew's settings: editing, handing over, deleting, leaving and muting its chat.
 * Deleting and leaving go through CrewService, whose callbacks lead to the home page unless the
 * user has moved on. The mute state is read from the chat at each initialization and after each
 * successful change, and a failed read is retried later. SwitchNotifications relies on _isMuted,
 * which both the reading and the change keep up to date.
 */
using Common.Permissions;
using Extensions;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Scripts.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews.Sidebar;

public sealed class SidebarSettingsPanel : CrewTabContent
{
    [Expected] private Label _muteState = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;
    [Inject] private ChatLocalization _chatTexts = null!;
    /// <summary>
    /// Without a page manager HasGoneOn is false, as null == false doesn't hold; OnLeft then closes
    /// the popups and navigates nowhere.
    /// </summary>
    [Inject(IsOptional = true)] private PageManager? _pageManager;

    private readonly DelayedRetry _muteRetry;
    private readonly LatestAttempt _muteReading = new();
    private bool _isMuted;

    /// <summary>
    /// Created in the constructor because a field initializer can't refer to this instance or its
    /// methods.
    /// </summary>
    public SidebarSettingsPanel() => _muteRetry = new DelayedRetry(this, UpdateMuteUntilText);

    /// <summary>Who has gone to another page while the crew was being left stays there.</summary>
    private bool HasGoneOn => _pageManager is { IsChangingPage: true } || _pageManager?.IsCurrentPage(PageId.CrewPage) == false;

    public void Edit() => _popupManager.ShowPopup(new EditCrewPopupConfiguration(), onTop: true);

    public void Transfer() =>
        _popupManager.ShowPopup(new TransferOwnershipPopupConfiguration(ContextData!.Members, _localUser.GroupId), onTop: true);

    public void Delete() => _crewService.DeleteCrew(OnDeleted);

    public void Leave() => _crewService.TryLeaveCrew(OnLeft);

    public void SwitchNotifications() => _popupManager.SwitchChatMuting(_permissionsHelper, _isMuted, ApplyMuteSettings);

    protected override void OnInitialized() => UpdateMuteUntilText();

    /// <summary>
    /// Both the retry and the reading lead to code that needs ContextData, so neither may outlast
    /// it.
    /// </summary>
    protected override void BeforeCleanup()
    {
        _muteRetry.Reset();
        _muteReading.Cancel();
    }

    /// <summary>What was known at the last visit may be over, and would turn the next tap into its opposite.</summary>
    protected override void OnEnabled() => (_isMuted, _muteState.Text) = (false, "");

    private void OnDeleted()
    {
        // OnLeft does nothing in this case, so the message is what tells the user here that the
        // deletion went through.
        if (HasGoneOn) _snackBarHelper.ShowInformationSnackBar(_texts.LeftCrewSnackbarMessage);
        OnLeft();
    }

    private void OnLeft()
    {
        if (HasGoneOn) return;

        // The sidebar is itself a popup and would otherwise stay over the home page. The crew page
        // is kept out of the history, so that going back doesn't return to it.
        _popupManager.CloseAllPopups();
        _pageManager?.MoveNext(new HomePageArgs(), savePrevPageToHistory: false);
    }

    private async void ApplyMuteSettings(MuteChatTimeOptions option)
    {
        var result = await _crewService.MuteCrewChatNotifications(option);
        _snackBarHelper.ShowIfFailed(result, "Failed to mute a crew's chat: ", _texts.RequestFailedSnackbarMessage);
        // The panel may have been cleaned up during the request, and the reading below needs its
        // crew.
        if (!result.IsSuccess || !IsInitialized) return;

        // Taken from the choice at once, so the next tap is right even if the reading that follows
        // fails and has to wait for a retry.
        _isMuted = option != MuteChatTimeOptions.None;
        UpdateMuteUntilText();
    }

    private async void UpdateMuteUntilText()
    {
        var token = _muteReading.Begin();
        var result = await _ravura.GetChatById(ContextData!.ChatId, token);
        // Tested before the result, so that a cancelled reading doesn't schedule a retry.
        if (token.IsCancellationRequested) return;

        if (!result.IsSuccess)
        {
            _muteRetry.Schedule();
            return;
        }

        // Drops a retry still pending from an earlier failure, since the state is now known.
        _muteRetry.Reset();
        var until = result.Model.MutedUntilTime;
        _isMuted = until is not null;
        _muteState.Text = _chatTexts.DescribeMute(until);
    }
}
