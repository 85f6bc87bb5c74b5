/*
 * Carries one reward's data for the preview popup and performs its side actions: opening the
 * premium pass popup and trying on a wardrobe item. TryAsset loads the character, the reward's
 * wardrobe, the plain clothes and the editor settings one after another, and only then opens the
 * editor. CancelLoading cancels the token of that attempt. Instances come from the Factory,
 * because the dependencies are injected after construction.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification.Reward;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>A reward of the track, and what can be done with it besides claiming.</summary>
public sealed class SeasonRewardPreviewModel(IRewardModel reward, int targetLevel, bool isLocked)
{
    [Inject] private IWardrobeRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PageManagerHelper _pageManagerHelper = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private ClothesCombiner _clothesCombiner = null!;
    [Inject] private IEditorSettingsProvider _editorSettingsProvider = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SeasonPageLocalization _localization = null!;

    private readonly LatestAttempt _tryOn = new();

    public IRewardModel Reward => reward;

    public int TargetLevel => targetLevel;

    /// <summary>It needs the premium pass, which the user lacks.</summary>
    public bool IsLocked => isLocked;

    /// <summary>
    /// Read from the holder at each access and not fixed at creation, so an open preview sees the
    /// level rise.
    /// </summary>
    public int CurrentLevel => _localUser.CurrentLevel;

    public void ExplorePremium() => _popupManagerHelper.ShowPremiumPassPopup();

    /// <summary>Opens the avatar editor on a copy of the user's character that wears the reward.</summary>
    public async Task TryAsset()
    {
        var token = _tryOn.Begin();
        // Works on a clone because its wardrobes are replaced below, and the character that the
        // manager returned should not change with a mere try-on. A missing character ends the
        // attempt, with a message only if it was not cancelled.
        if ((await _characterManager.GetSelectedCharacterFullInfo(token))?.Clone() is not { } character)
        {
            if (!token.IsCancellationRequested) _snackBarHelper.ShowFailSnackBar(_localization.TryOnFailedMessage);
            return;
        }

        // The character has to be known by now, as the wardrobe is requested for its gender.
        var result = await _ravura.GetRewardWardrobe(Reward, character.GenderId, token);
        _snackBarHelper.ShowIfFailed(result, "Failed to fetch wardrobe data, reason: ", _localization.TryOnFailedMessage);
        if (!result.IsSuccess) return;

        try
        {
            // Awaited before PutOn, which runs synchronously and cannot wait for a download. An
            // IOException ends the attempt; other exceptions go on to the caller.
            await _clothesCombiner.FetchPlainClothes(character, character.Wardrobes);
        }
        catch (IOException exception)
        {
            Log.Warning(exception.Message);
            if (!token.IsCancellationRequested) _snackBarHelper.ShowFailSnackBar(_localization.TryOnFailedMessage);
            return;
        }

        var settings = await _editorSettingsProvider.GetDefaultEditorSettings(token);
        // The last check before navigating: a user who closed the preview during the loading must
        // not be pulled into the editor.
        if (token.IsCancellationRequested) return;

        var wardrobe = result.Model;
        character.Wardrobes = [.. _clothesCombiner.PutOn(character, character.Wardrobes, wardrobe)];
        // Leaving by back or by confirm both return to the previous page. The editor opens at the
        // reward's category, which the metadata has to know, since First throws otherwise. The
        // subcategory is the first one listed, or null if there is none.
        _pageManagerHelper.MoveToUmaEditor(new UmaEditorArgs
        {
            IsNewCharacter = false,
            BackButtonAction = _pageManager.MoveBack,
            ConfirmButtonAction = _pageManager.MoveBack,
            Character = character,
            CharacterEditorSettings = settings?.CharacterEditorSettings,
            ConfirmActionType = CharacterEditorConfirmActionType.SaveCharacter,
            CategoryTypeId = _metadataProvider.WardrobeCategories.First(known => known.Id == wardrobe.WardrobeCategoryId)
                .WardrobeCategoryTypeId,
            CategoryId = wardrobe.WardrobeCategoryId,
            SubCategoryId = wardrobe.WardrobeSubCategoryIds is [var first, ..] ? first : null,
            OutfitsUsedInLevel = [],
        });
    }

    /// <summary>
    /// The popup calls this when it hides.
    /// </summary>
    public void CancelLoading() => _tryOn.Cancel();

    public sealed class Factory(Container container)
    {
        public SeasonRewardPreviewModel Create(IRewardModel reward, int targetLevel, bool isLocked)
        {
            var model = new SeasonRewardPreviewModel(reward, targetLevel, isLocked);
            // Sets the injected fields, which are null until then, so the model must not be used
            // earlier.
            container.Inject(model);
            return model;
        }
    }
}
