/*
 * Fill empties the list, loads the styles and thumbnails of the race unless they are cached, and
 * works out which genders can be offered. It passes one of them to ShowBodyType, which gives the
 * list that gender's styles; a tap on a body type button goes there too. Choices leave through the
 * callbacks in the page arguments. The page owns the thumbnails and destroys them when another set
 * replaces them or when it is destroyed itself.
 */
using Common;
using Extensions;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.CharacterStyleSelection;

/// <summary>Offers the body types of a race and ready-made characters of each, and only reports the choice.</summary>
public sealed class CharacterStyleSelectionPage : GenericPage<CharacterStyleSelectionArgs>
{
    private const string DEFAULT_GENDER_IDENTIFIER = "female";

    [Expected] private CharacterStyleSelectionList _styleSelectionList = null!;
    [Expected] private BodyTypeButton[] _buttons = [];
    [Expected] private SceneObject _bodyTypes = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IRavura _ravura = null!;

    /// <summary>
    /// Only styles with a picture are keys here, and StylesOf reads from these keys, so a style
    /// without one is not offered.
    /// </summary>
    private Dictionary<CharacterInfo, Texture> _thumbnails = [];
    /// <summary>
    /// Names the race whose pictures are all in _thumbnails; an incomplete set is still shown but
    /// leaves this null.
    /// </summary>
    private Race? _lastCachedRace;
    private Gender? _selectedGender;

    public override PageId Id => PageId.CharacterStyleSelection;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += () => OpenPageArgs.OnBackButtonClicked?.Invoke(_styleSelectionList.SelectedStyle, _selectedGender);
        _confirmButton.OnClick += OnConfirmButtonClicked;
        _states.RetryRequested += () => Fill(OpenPageArgs);
        _styleSelectionList.SelfieButtonClicked += () => OpenPageArgs.OnSelfieButtonClicked?.Invoke(_selectedGender!);
        // The selfie's cell and an empty list have no style, so confirming is off for both.
        _styleSelectionList.SelectionChanged += () => _confirmButton.Interactable = _styleSelectionList.SelectedStyle is not null;
        foreach (var button in _buttons) button.ButtonClick += ShowBodyType;
    }

    protected override void OnDisplayStart(CharacterStyleSelectionArgs args)
    {
        base.OnDisplayStart(args);
        Fill(args);
        // Fill is not awaited, so the styles may still be loading when this runs.
        args.OnPageDispayed?.Invoke();
        _ = _localUser.UpdateBalance();
    }

    protected override void OnDestroyed()
    {
        DestroyThumbnails(_thumbnails);
        base.OnDestroyed();
    }

    private static void DestroyThumbnails(Dictionary<CharacterInfo, Texture> thumbnails)
    {
        foreach (var texture in thumbnails.Values) texture.Destroy();
    }

    private async void Fill(CharacterStyleSelectionArgs args)
    {
        var race = args.Race!;
        // Emptying the list raises SelectionChanged without a style, which disables confirming
        // during the load.
        _styleSelectionList.Clear();
        _bodyTypes.SetActive(false);
        _states.Show(ContentState.Loading);
        if (_lastCachedRace?.Id != race.Id && !await TryCacheStyles(race, args)) return;

        // A gender is left out if it cannot create characters or if none of its styles got a
        // picture.
        var genders = race.Genders.Where(gender => gender.CanCreateCharacter && StylesOf(gender).Length > 0).ToList();
        _states.Show(genders.Count == 0 ? ContentState.Failed : ContentState.Content);
        if (genders.Count == 0) return;

        _bodyTypes.SetActive(genders.Count > 1);
        foreach (var button in _buttons) button.Init(genders.Find(gender => Is(gender, button.GenderIdentifier)));
        // The gender from the arguments wins if it is on offer, then "female", then the first.
        // With "male" and "non-binary" on offer and no gender given, the one that stands first in
        // the race is taken.
        ShowBodyType(genders.Find(gender => gender.Id == args.SelectedGender?.Id)
            ?? genders.Find(gender => Is(gender, DEFAULT_GENDER_IDENTIFIER)) ?? genders[0]);
        // Has to follow ShowBodyType, because the id is looked up among the styles that the list
        // holds by then.
        _styleSelectionList.Select(args.SelectedStyle, args.SelectedCreateMode == CreateMode.Selfie);
    }

    /// <summary>
    /// Called on the identifier that is never null here, so a gender without one just does not
    /// match.
    /// </summary>
    private static bool Is(Gender gender, string identifier) => identifier.Equals(gender.Identifier, StringComparison.OrdinalIgnoreCase);

    /// <summary>False when the page has been opened for something else meanwhile.</summary>
    private async Task<bool> TryCacheStyles(Race race, CharacterStyleSelectionArgs args)
    {
        var universe = _metadataProvider.MetadataStartPack!.GetUniverseByRaceId(race.Id)!;
        // Null becomes an empty array, which ends in the failed state and leaves the race
        // uncached, so a retry loads again.
        var styles = await _characterManager.GetCharacterStyles(universe.Id) ?? [];
        var thumbnails = await new ThumbnailsHelper(_ravura).LoadThumbnailsAsync(styles);
        // Destroys the set that will not be kept: the old one if the page still shows these
        // arguments, otherwise the one just loaded.
        DestroyThumbnails(IsShowing(args) ? _thumbnails : thumbnails);
        if (!IsShowing(args)) return false;

        // A picture that did not come is asked for again at the next visit.
        (_thumbnails, _lastCachedRace) = (thumbnails, thumbnails.Count > 0 && thumbnails.Count == styles.Length ? race : null);
        return true;
    }

    private CharacterInfo[] StylesOf(Gender gender) => [.. _thumbnails.Keys.Where(style => style.GenderId == gender.Id)];

    /// <summary>
    /// Fill and the buttons both come here. The list keeps its position across body types, and Fill
    /// alone moves it afterwards with Select.
    /// </summary>
    private void ShowBodyType(Gender gender)
    {
        _selectedGender = gender;
        foreach (var button in _buttons) button.Refresh(gender);
        var offersSelfie = DeviceInformationHelper.DeviceSupportsTrueDepth()
            && _metadataProvider.MetadataStartPack!.IsSelfieToAvatarSupportedByRace(OpenPageArgs.Race!.Id);
        _styleSelectionList.Initialize(new StyleSelectionListModel(StylesOf(gender), _thumbnails, offersSelfie));
    }

    private void OnConfirmButtonClicked()
    {
        if (_styleSelectionList.SelectedStyle is not { } style) return;

        OpenPageArgs.OnStyleSelected?.Invoke(style, _selectedGender!);
        _amplitudeManager.LogEventWithEventProperties("style_selected", new Dictionary<string, object> { ["Character ID"] = style.Id });
    }
}
