/*
 * Lets the user pick between two ways to a new character and chains the pages that follow. Each
 * display starts a ping of the selfie service without waiting for it; the result lands in
 * _isConnected and decides whether the selfie button opens the selfie page or an alert. The selfie
 * path goes on to the preview and, with the confirmed character, into the same editor that the
 * other button opens without one. Confirming in the editor leads to the page that the back button
 * opens too.
 */
using Common.Backend;
using Engine.Device;
using Extensions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.AvatarCreation;

/// <summary>Asks how a new character shall begin: in the editor, or with a selfie, if the service that measures faces is there.</summary>
public sealed class AvatarCreationPage : GenericPage<AvatarCreationArgs>
{
    private const string USUAL_GENDER = "female";

    private static readonly TimeSpan TIME_LIMIT = TimeSpan.FromSeconds(0.5);

    [Expected] private Button _backButton = null!;
    [Expected] private Button _goToEditorButton = null!;
    [Expected] private Button _goToSelfieButton = null!;

    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private AvatarCreationPageLocalization _localization = null!;

    /// <summary>
    /// False until the ping succeeds, so a click on the selfie button before that shows the alert.
    /// </summary>
    private bool _isConnected;

    public override PageId Id => PageId.AvatarCreation;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += OpenInitiatorPage;
        _goToEditorButton.OnClick += () => OpenEditorPage(character: null);
        _goToSelfieButton.OnClick += OpenAvatarSelfiePage;
    }

    protected override void OnDisplayStart(AvatarCreationArgs args)
    {
        base.OnDisplayStart(args);
        TestSelfieEndpointConnection();
    }

    private async void TestSelfieEndpointConnection()
    {
        // Reset on each display, so that an earlier success does not count for this one.
        _isConnected = false;
        // Only the host name is pinged, without scheme, port or path.
        var host = new Uri(BackendLauncher.Current.Settings.SelfieService).Host;
        _isConnected = await new HostPing(host, TIME_LIMIT).Completion;
        if (!_isConnected) Log.Warning($"Attempt to connect to {host} resulted in timeout. Is the server down?");
    }

    private void OpenInitiatorPage()
    {
        UnsavedWork.Current.Release();
        Manager.MoveNext(new UmaAvatarArgs());
    }

    private void OpenEditorPage(CharacterFullInfo? character) => Manager.MoveNext(new UmaEditorArgs
    {
        IsNewCharacter = true,
        Character = character,
        BackButtonAction = Manager.MoveBack,
        LoadingCancellationRequested = Manager.MoveBack,
        ConfirmButtonAction = OpenInitiatorPage,
    });

    private void OpenAvatarSelfiePage()
    {
        if (!_isConnected)
        {
            _popupManagerHelper.ShowAlertPopup(_localization.ServiceUnavailableText, _localization.ServiceUnavailableTitle);
            return;
        }

        var genders = _metadataProvider.MetadataStartPack!.GetRaces().First().Genders;
        // Takes the first gender when none has the usual identifier; an empty list makes the index
        // throw.
        var gender = genders.Find(gender => gender.Identifier == USUAL_GENDER) ?? genders[0];
        // The same gender goes to the selfie page and to the preview.
        Manager.MoveNext(new AvatarSelfieArgs
        {
            Gender = gender,
            OnSelfieTaken = selfie => Manager.MoveNext(new AvatarPreviewArgs
            {
                Json = selfie,
                Gender = gender,
                OnBackButtonClicked = Manager.MoveBack,
                OnCharacterConfirmed = OpenEditorPage,
            }),
        });
    }
}

public sealed class AvatarCreationPageLocalization : LocalizedTexts
{
    public string ServiceUnavailableTitle => Text();
    public string ServiceUnavailableText => Text();
}
