/*
 * Leads the user from the permission to the list of contacts. OnDisplayStart opens a dialog when
 * the permission is undecided, reads at once when it is granted, and otherwise shows the panel
 * with the permission button. Every way to the contacts ends in ReadContacts, which shows loading
 * and then failure, emptiness or the list. The panel and the content states are switched as
 * opposites by ShowPermissionPanel, so one hides the other.
 */
using Common.Permissions;
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.ContactsPage;

public sealed class ContactsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.ContactsPage;
}

/// <summary>Shows who of the user's contacts is here, and lets the user invite the others.</summary>
public sealed class ContactsPage : AnimatedGenericPage<ContactsPageArgs>
{
    [Expected] private ContactsListView _contactsListView = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SceneObject _permissionDeniedMessagePanel = null!;
    [Expected] private Button _permissionButton = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IAddressBookContactsProvider _contactsProvider = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;

    public override PageId Id => PageId.ContactsPage;

    /// <summary>
    /// Asked anew on each use, because the answer can change in the system settings while the page
    /// is open.
    /// </summary>
    private PermissionStatus Permission => _permissionsHelper.GetPermissionState(PermissionTarget.Contacts);

    protected override void OnInit(PageManager pageManager)
    {
        _permissionButton.OnClick += ChangePermission;
        _states.RetryRequested += ReadContacts;
    }

    protected override void OnDisplayStart(ContactsPageArgs args)
    {
        base.OnDisplayStart(args);
        ShowPermissionPanel(false);
        _states.Show(ContentState.Loading);
        switch (Permission)
        {
            case PermissionStatus.NotDetermined:
                ShowPermissionDialog();
                break;
            case PermissionStatus.Authorized:
                ReadContacts();
                break;
            default:
                ShowPermissionPanel(true);
                break;
        }
    }

    /// <summary>The user may change the answer in the settings, and sees the contacts at once.</summary>
    protected override void OnUpdate()
    {
        // ReadContacts hides the panel before its first wait, so on the next update this condition
        // is false and the reading is not started again.
        if (_permissionDeniedMessagePanel.IsActive && Permission == PermissionStatus.Authorized) ReadContacts();
    }

    private void ShowPermissionDialog() => _popupManager.ShowPopup(new DialogPopupConfiguration
    {
        PopupType = PopupType.ContactPermission,
        OnYes = RequestPermission,
        OnNo = () => ShowPermissionPanel(true),
    });

    private void RequestPermission() =>
        _permissionsHelper.RequestPermission(PermissionTarget.Contacts, ReadContacts, _ => ShowPermissionPanel(true));

    /// <summary>The system asks only once; after that there are its settings.</summary>
    private void ChangePermission()
    {
        if (Permission == PermissionStatus.NotDetermined) RequestPermission();
        else _permissionsHelper.OpenNativeAppPermissionMenu();
    }

    private async void ReadContacts()
    {
        // This also runs as the callback of the permission request, which may answer after the
        // user has left the page.
        if (IsDestroyed || !IsDisplayed) return;

        // Remembered to recognise this showing of the page after the wait; if it has been left or
        // opened with other arguments, the result is dropped.
        var args = OpenPageArgs;
        ShowPermissionPanel(false);
        _states.Show(ContentState.Loading);
        var contacts = await TryReadContacts();
        if (!IsShowing(args)) return;

        _states.Show(contacts is null ? ContentState.Failed : contacts.Count == 0 ? ContentState.Empty : ContentState.Content);
        // Null is a failed read and an empty list a successful one without contacts; both have
        // their state by now, and the event is logged only when there is somebody to show.
        if (contacts is null or []) return;

        _contactsListView.Initialize(contacts);
        _amplitudeManager.LogEvent("add_friends");
    }

    private async Task<IReadOnlyList<ContactsItemModel>?> TryReadContacts()
    {
        // The failures named below become null and so the Failed state, from which RetryRequested
        // leads back to ReadContacts. Any other exception passes through, and since ReadContacts
        // is async void no caller can catch it: a new kind of expected failure has to be added to
        // the filter.
        try
        {
            return await _contactsProvider.ReadContactsAsync(onlyKavomiContacts: false);
        }
        catch (Exception exception) when (exception is HttpRequestException or UnauthorizedAccessException or IOException)
        {
            Log.Error($"[{nameof(ContactsPage)}] Failed to read contacts # {exception.Message}");
            return null;
        }
    }

    private void ShowPermissionPanel(bool isShown)
    {
        // The answers of the dialog and of the system can arrive after the page has been
        // destroyed.
        if (IsDestroyed) return;

        _permissionDeniedMessagePanel.SetActive(isShown);
        _states.SceneObject.SetActive(!isShown);
    }
}
