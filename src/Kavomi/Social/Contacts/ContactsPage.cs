using Common.Permissions;
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;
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
    [Expected] private SceneObject _loadingIndicator = null!;
    [Expected] private SceneObject _noContactsText = null!;
    [Expected] private SceneObject _failureNotice = null!;
    [Expected] private Button _retryButton = null!;
    [Expected] private SceneObject _permissionDeniedMessagePanel = null!;
    [Expected] private Button _permissionButton = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IAddressBookContactsProvider _contactsProvider = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;

    public override PageId Id => PageId.ContactsPage;

    private PermissionStatus Permission => _permissionsHelper.GetPermissionState(PermissionTarget.Contacts);

    protected override void OnInit(PageManager pageManager)
    {
        _permissionButton.OnClick += ChangePermission;
        _retryButton.OnClick += ReadContacts;
    }

    protected override void OnDisplayStart(ContactsPageArgs args)
    {
        base.OnDisplayStart(args);
        ShowOnly(null);
        switch (Permission)
        {
            case PermissionStatus.NotDetermined:
                ShowPermissionDialog();
                break;
            case PermissionStatus.Authorized:
                ReadContacts();
                break;
            default:
                ShowOnly(_permissionDeniedMessagePanel);
                break;
        }
    }

    /// <summary>The user may change the answer in the settings, and sees the contacts at once.</summary>
    protected override void OnUpdate()
    {
        if (_permissionDeniedMessagePanel.IsActive && Permission == PermissionStatus.Authorized) ReadContacts();
    }

    private void ShowPermissionDialog() => _popupManager.ShowPopup(new DialogPopupConfiguration
    {
        PopupType = PopupType.ContactPermission,
        OnYes = RequestPermission,
        OnNo = () => ShowOnly(_permissionDeniedMessagePanel),
    });

    private void RequestPermission() =>
        _permissionsHelper.RequestPermission(PermissionTarget.Contacts, ReadContacts, _ => ShowOnly(_permissionDeniedMessagePanel));

    /// <summary>The system asks only once; after that there are its settings.</summary>
    private void ChangePermission()
    {
        if (Permission == PermissionStatus.NotDetermined) RequestPermission();
        else _permissionsHelper.OpenNativeAppPermissionMenu();
    }

    private async void ReadContacts()
    {
        if (IsDestroyed || !IsDisplayed) return;

        var args = OpenPageArgs;
        ShowOnly(_loadingIndicator);
        var contacts = await TryReadContacts();
        if (IsDestroyed || !IsDisplayed || OpenPageArgs != args) return;

        if (contacts is null) ShowOnly(_failureNotice);
        else if (contacts.Count == 0) ShowOnly(_noContactsText);
        else
        {
            ShowOnly(_contactsListView.SceneObject);
            _contactsListView.Initialize(contacts);
            _amplitudeManager.LogEvent("add_friends");
        }
    }

    private async Task<IReadOnlyList<ContactsItemModel>?> TryReadContacts()
    {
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

    private void ShowOnly(SceneObject? shown)
    {
        if (IsDestroyed) return;

        SceneObject[] parts =
            [_contactsListView.SceneObject, _loadingIndicator, _noContactsText, _failureNotice, _permissionDeniedMessagePanel];
        foreach (var part in parts) part.SetActive(part == shown);
    }
}
