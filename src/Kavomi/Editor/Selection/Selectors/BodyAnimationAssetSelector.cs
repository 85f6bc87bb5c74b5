/*
 * Lists body animations through loaders whose requests depend on the character count, the movement
 * types and the race, and works out which animation of an event counts as selected. The setters
 * store a value and PassRequestValues copies it to the loaders; a new character count or main
 * movement type also resets them and asks for a scroll to the selection. To find the selection, a
 * group animation shared by the characters is tried first, then the edited character's own or the
 * one common to all.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The moves that suit the number of characters and the place where they stand.</summary>
public class BodyAnimationAssetSelector(
    PaginatedAssetSelectorParameters<BodyAnimationPaginationLoader, BodyAnimationInfo> parameters, bool showRevertButton = true)
    : PaginatedAssetSelectorModel<BodyAnimationPaginationLoader, BodyAnimationInfo>(
        parameters, new SingleItemAssetSelectionHandler(1, canRefreshSelection: false))
{
    public override DbModelType AssetType => DbModelType.BodyAnimation;

    public int CharacterCount
    {
        get;
        set
        {
            // The same count again must not reset the loaders. A new one is passed on before the
            // reset, so that what they load next is asked for with it.
            if (field == value) return;

            field = value;
            PassRequestValues();
            ReloadAroundSelection();
        }
    }

    public long? MainMovementTypeId
    {
        get => RecommendedLoader?.MainMovementTypeId;
        set
        {
            // The value lives in the recommended loader, so it is dropped when there is no such
            // loader or its tab is not offered. Null is accepted and hides the tab through
            // IsRecommendedTabShown.
            if (RecommendedLoader is null || !ShowRecommendedCategory || value == MainMovementTypeId) return;

            RecommendedLoader.MainMovementTypeId = value;
            ReloadAroundSelection();
        }
    }

    /// <summary>
    /// Setting this, or RaceId, hands the value to the loaders but does not reset them, unlike
    /// CharacterCount.
    /// </summary>
    public long[]? AllMovementTypeIds
    {
        get;
        set
        {
            field = value;
            PassRequestValues();
        }
    }

    public long RaceId
    {
        get;
        set
        {
            field = value;
            PassRequestValues();
        }
    }

    protected override bool IsRecommendedTabShown => ShowRecommendedCategory && MainMovementTypeId.HasValue;

    public override bool ShouldShowRevertButton() => showRevertButton;

    public void ResetCache()
    {
        foreach (var loader in AllLoaders) loader.Reset();
    }

    public override void SetFilter(string? filter)
    {
        base.SetFilter(filter);
        // Passed on again after the base call, so that any loader the filter brings into
        // AllLoaders carries the values too.
        PassRequestValues();
    }

    /// <summary>That of the edited character; while none is edited, the one that all share.</summary>
    public long? GetCurrentBodyAnimationId(ILevelManager levelManager, Event @event)
    {
        if (levelManager.EditingCharacterSequenceNumber >= 0) return GetEditedAnimation(levelManager, @event)?.Id;
        // The parts of a group animation have different ids and would fail the test for a single
        // id below, so they are looked for first.
        if (FindListedPart(@event) is { } part) return part.Id;

        // Ids [7] give 7, while [7, 9] give null, and then nothing is selected.
        return @event.GetUniqueBodyAnimationIds() is [var shared] ? shared : null;
    }

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var id = @event is null ? null : GetCurrentBodyAnimationId(levelManager, @event);

        // A group's move is only marked, and needs no entry before its page comes, unless it is to be applied.
        var isMarkOnly = silent && levelManager.EditingCharacterSequenceNumber < 0;
        if (id is null || isMarkOnly || GetEditedAnimation(levelManager, @event!) is not { } animation) ReplaceSelection(id, silent);
        else SelectEventAsset(id, animation.BodyAnimationCategoryId, dataFetcher?.ItemFor(animation), silent);
    }

    /// <summary>
    /// Without a selected entry this is false, even when the event gives no id either.
    /// </summary>
    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem is { } item && item.ItemId == GetCurrentBodyAnimationId(levelManager, @event);

    /// <summary>When all act together, each has a part with an id of its own. Lists show the first for all of them.</summary>
    private static BodyAnimationInfo? FindListedPart(Event @event)
    {
        var actors = @event.CharacterController;
        if (!actors.HaveTheSameMultiCharacterAnimation()) return null;
        // Parts with the order indices 1, 0 and 2 give the one with 0, whichever character holds
        // it.
        return actors.Select(actor => actor.GetBodyAnimation()!).MinBy(part => part.OrderIndexInGroup);
    }

    private static BodyAnimationInfo? GetEditedAnimation(ILevelManager levelManager, Event @event)
    {
        if (FindListedPart(@event) is { } part) return part;

        var edited = @event.GetCharacterControllerBySequenceNumber(levelManager.EditingCharacterSequenceNumber);
        // If no character has the edited number, the first one's animation stands in; for an id
        // that all share it is the same one, and it supplies the category.
        return (edited ?? @event.GetFirstCharacterController())?.GetBodyAnimation();
    }

    private void PassRequestValues()
    {
        foreach (var loader in AllLoaders)
            (loader.CharacterCount, loader.AllMovementTypeIds, loader.RaceId) = (CharacterCount, AllMovementTypeIds, RaceId);
    }

    private void ReloadAroundSelection()
    {
        RequestScrollPositionUpdate = true;
        ResetCache();
    }
}
