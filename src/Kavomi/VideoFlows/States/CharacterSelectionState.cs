/*
 * Runs the casting step as a popup over the current page. Run gathers the roles and opens the
 * popup; a confirmed choice is fetched in full, stored in the context and passed on through
 * MoveNext, while a cancelled one calls the cancel callback and follows MoveBack. The switch to
 * the next page closes the popup, through a handler that is subscribed when a choice is confirmed
 * and removed if it fails, so the user can choose again.
 */
using Common.Hyperlinks;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Lets the user choose who plays the roles of a template or a remixed level.</summary>
public sealed class CharacterSelectionState(
    PopupManager popupManager, PageManager pageManager, CharacterManager characterManager, IMetadataProvider metadata,
    SnackBarHelper snackBars, LoadingOverlayLocalization loadingTexts, ScenarioLocalization texts) : LevelFlowState
{
    /// <summary>
    /// Kept from Run, so that a refused character can be reported back to the open popup.
    /// </summary>
    private CharacterSelectionPopupConfiguration _popup = null!;

    public ITransition? MoveNext { get; set; }
    public ITransition? MoveBack { get; set; }

    public override ScenarioState Type => ScenarioState.CharacterSelection;

    public override ITransition[] Transitions => Filled(MoveNext, MoveBack);

    private CharacterSelectionContext Step => Context.CharacterSelection;

    public override void Run()
    {
        var presets = Step.AutoPickedCharacters?.ToHashSet();
        // The popup gets the roles already filled as well as the open ones. With 8 picked in
        // advance and 5 to replace, roles holds 8 and 5 while presets holds 8; without presets
        // only 5 remains. CharacterToReplaceIds must be set before Run.
        HashSet<long> roles = [.. presets ?? [], .. Step.CharacterToReplaceIds!];
        var universe = metadata.MetadataStartPack!.GetUniverseByRaceId(Step.Race!.Id)!;
        popupManager.ClosePopupByType(PopupType.Loading);
        _popup = new CharacterSelectionPopupConfiguration(
            roles, presets, Step.ReasonText, Step.Header, Step.HeaderDescription, universe.Id, OnCharactersSelected, OnCancelSelection);
        popupManager.ShowPopup(_popup);
    }

    /// <summary>
    /// As async void it has no caller that could catch its exceptions, so failures are handled in
    /// here.
    /// </summary>
    private async void OnCharactersSelected(Dictionary<long, CharacterInfo> characters)
    {
        // Subscribed before the work starts, because the page may switch while MoveNext is still
        // being awaited.
        pageManager.PageSwitchingBegan += CloseCharacterSelection;
        try
        {
            long[] ids = [.. characters.Values.Select(character => character.Id).Distinct()];
            // A null result is turned into an exception, so that it takes the same path as other
            // failures.
            var picked = await popupManager.FetchForStage(loadingTexts, () => characterManager.GetCharacterFullInfos(ids))
                ?? throw new IOException("The characters could not be fetched");
            // A chosen character that the answer lacks cannot be used: asking for 90 and 91 and
            // getting only 90 refuses 91. Only the first one missing is reported.
            if (characters.Values.FirstOrDefault(chosen => !picked.Any(character => character.Id == chosen.Id)) is { } refused)
            {
                pageManager.PageSwitchingBegan -= CloseCharacterSelection;
                popupManager.ClosePopupByType(PopupType.Loading);
                _popup.Refuse(refused);
                // Escaped so that markup in a character's name is not read as rich text.
                var name = RichTextTags.Escape(refused.Name ?? "");
                snackBars.ShowInformationSnackBar(string.Format(Terms.Current.Get("CHARACTER_REFUSED_FORMAT"), name));
                return;
            }

            Step.PickedCharacters = picked.ToDictionary(character => characters.First(role => role.Value.Id == character.Id).Key);
            // Awaited, so that a failure inside the transition still reaches the catch below.
            await MoveNext!.Run();
        }
        catch (Exception exception)
        {
            // Removing a handler that is already gone does nothing, so this also works after the
            // page switch has begun.
            pageManager.PageSwitchingBegan -= CloseCharacterSelection;
            popupManager.ClosePopupByType(PopupType.Loading);
            if (exception is OperationCanceledException) return; // the user no longer waits

            Log.Error($"The chosen characters cannot be used: {exception}");
            snackBars.ShowFailSnackBar(texts.StartFailed);
        }
    }

    /// <summary>Both popups cover the old page until the next one appears.</summary>
    private void CloseCharacterSelection(PageId? from, PageData to)
    {
        // Removes itself, so that later page switches do not run it again.
        pageManager.PageSwitchingBegan -= CloseCharacterSelection;
        popupManager.ClosePopupByType(PopupType.CharacterSelection);
        popupManager.ClosePopupByType(PopupType.Loading);
    }

    private void OnCancelSelection()
    {
        Context.OnLevelCreationCanceled?.Invoke();
        Follow(MoveBack);
    }
}
