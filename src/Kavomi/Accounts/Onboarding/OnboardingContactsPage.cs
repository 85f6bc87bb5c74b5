using Common.Permissions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.Pages.ContactsPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnboardingContactsPageArgs(Action? onContinueButtonClick) : PageArgs
{
    public override PageId TargetPage => PageId.OnboardingContactsPage;

    /// <summary>Also called when the user does not share his contacts.</summary>
    public Action? OnContinueButtonClick => onContinueButtonClick;
}

/// <summary>Offers a new user to follow those whom he knows already.</summary>
public sealed class OnboardingContactsPage : GenericPage<OnboardingContactsPageArgs>
{
    private const int DEFAULT_SELECTED_ITEMS_COUNT = 20;
    private const int MOST_SELECTED_ITEMS = 100;

    [Expected] private OnboardingContactsList _contactsList = null!;
    [Expected] private ProgressButton _continueButton = null!;
    [Expected] private Label _continueText = null!;
    [Expected] private SceneObject _emptyResultsPanel = null!;
    [Expected] private SceneObject _description = null!;
    [Expected] private SceneObject _popupOverlay = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;
    [Inject] private IAddressBookContactsProvider _contactsProvider = null!;
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private OnBoardingLocalization _localization = null!;

    private SelectionPanelModel<OnboardingContactsItemModel> _selection = new(MOST_SELECTED_ITEMS);

    public override PageId Id => PageId.OnboardingContactsPage;

    protected override void OnInit(PageManager pageManager) => _continueButton.OnClick += () => _continueButton.Run(FollowSelected);

    protected override void OnDisplayStart(OnboardingContactsPageArgs args)
    {
        _popupOverlay.SetActive(true);
        base.OnDisplayStart(args);
        _popupManager.ShowPopup(
            new DialogPopupConfiguration { PopupType = PopupType.ContactPermission, OnYes = HandleContactsRequest, OnNo = MoveNext });
    }

    private void HandleContactsRequest()
    {
        switch (_permissionsHelper.GetPermissionState(PermissionTarget.Contacts))
        {
            case PermissionStatus.Authorized:
                ReadContacts();
                break;
            case PermissionStatus.NotDetermined:
                _permissionsHelper.RequestPermission(PermissionTarget.Contacts, ReadContacts, reason =>
                {
                    Log.Info($"[{nameof(OnboardingContactsPage)}] Permission request failed # {reason}");
                    MoveNext();
                });
                break;
            default:
                MoveNext();
                break;
        }
    }

    private void MoveNext()
    {
        _popupOverlay.SetActive(false);
        OpenPageArgs.OnContinueButtonClick?.Invoke();
    }

    private async void ReadContacts()
    {
        var args = OpenPageArgs;
        OnboardingContactsItemModel[] items;
        try
        {
            var contacts = await _contactsProvider.ReadContactsAsync(onlyKavomiContacts: true);
            var profiles = await Task.WhenAll(contacts.OfType<ContactWithAccountItemModel>().Select(LoadProfile));
            items = [.. profiles.OfType<OnboardingContactsItemModel>()];
        }
        catch (Exception exception) when (exception is HttpRequestException or UnauthorizedAccessException or IOException)
        {
            Log.Error($"[{nameof(OnboardingContactsPage)}] Failed to read contacts # {exception.Message}");
            if (IsShowing(args)) MoveNext();
            return;
        }

        if (IsShowing(args)) Show(items);
    }

    /// <summary>Null for somebody whose profile does not load.</summary>
    private async Task<OnboardingContactsItemModel?> LoadProfile(ContactWithAccountItemModel contact)
    {
        var result = await _ravura.GetProfile(contact.GroupId);
        if (result.IsSuccess) return new OnboardingContactsItemModel(contact.Name, result.Profile);

        if (result.IsError) Log.Error($"[{nameof(OnboardingContactsPage)}] Failed to get profile");
        return null;
    }

    private void Show(OnboardingContactsItemModel[] items)
    {
        _selection.Clear();
        _selection = new SelectionPanelModel<OnboardingContactsItemModel>(MOST_SELECTED_ITEMS);
        _selection.ItemSelectionChanged += _ => RefreshContinueText();
        _selection.AddItems(items);
        foreach (var item in items.Take(DEFAULT_SELECTED_ITEMS_COUNT)) item.IsSelected = true;
        RefreshContinueText();
        _contactsList.Initialize(new BaseRecyclingScroller<OnboardingContactsItemModel>(items));
        _emptyResultsPanel.SetActive(items.Length == 0);
        _description.SetActive(items.Length > 0);
        _popupOverlay.SetActive(false);
    }

    private void RefreshContinueText() => _continueText.Text = _selection.SelectedItems.Count == 0
        ? _localization.ContinueButton
        : string.Format(_localization.FollowButtonFormat, _selection.SelectedItems.Count);

    /// <summary>Whom the server does not let the user follow is no reason to keep him here.</summary>
    private async Task FollowSelected()
    {
        var args = OpenPageArgs;
        await Task.WhenAll(_selection.SelectedItems.Select(item => _ravura.StartFollow(item.Id)));
        if (IsShowing(args)) args.OnContinueButtonClick?.Invoke();
    }
}

/// <param name="realName">As the address book has it.</param>
/// <param name="profile">The account that belongs to the number.</param>
public sealed class OnboardingContactsItemModel(string realName, Profile profile) : SelectionItemModel(profile.MainGroupId)
{
    public string RealName => realName;

    public Profile Profile => profile;
}

public sealed class OnboardingContactsList : BaseRecyclingScrollerView<OnboardingContactsItem, OnboardingContactsItemModel>;

public sealed class OnboardingContactsItem : BaseContextDataView<OnboardingContactsItemModel>
{
    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Label _realNameText = null!;
    [Expected] private Label _nicknameText = null!;
    [Expected] private SelectionCheckmarkView _checkmarkView = null!;

    protected override void OnInitialized()
    {
        (_realNameText.Text, _nicknameText.Text) = (ContextData!.RealName, ContextData.Profile.NickName);
        _userPortraitView.InitializeFromProfile(ContextData.Profile);
        _checkmarkView.Initialize(ContextData);
    }

    protected override void BeforeCleanup()
    {
        _userPortraitView.CleanUp();
        _checkmarkView.CleanUp();
    }
}
