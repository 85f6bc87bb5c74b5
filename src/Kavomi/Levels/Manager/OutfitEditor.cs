using Common;
using Common.UndoRedo;
using Engine.Avatars;
using Extensions;
using Models;
using Modules.KavomiUMA;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>
/// Dresses the edited character of the target event. The character editor has the only history: the event's record of what is worn
/// follows each edit in it.
/// </summary>
internal sealed class OutfitEditor(
    TargetEventScene scene, OutfitChanger outfitChanger, ICharacterEditor characterEditor, CharacterViewContainer characterViewContainer,
    ClothesCombiner clothesCombiner, LevelSaver levelSaver, NotUsedAssetsUnloader notUsedAssetsUnloader,
    IContext context)
{
    /// <summary>How often a change that takes long looks whether its avatar is still there.</summary>
    private static readonly TimeSpan AVATAR_CHECK = TimeSpan.FromSeconds(1);

    /// <summary>The record follows at its end.</summary>
    private Task _historyStep = Task.CompletedTask;

    /// <summary>Bodies have come in whole outfits.</summary>
    public event Action? OutfitsChanged;

    /// <summary>With what the edited character wears now; null for its own clothes.</summary>
    public event Action<WardrobeFullInfo[]?>? WornItemsChanged;

    public event Action? NothingToSave;

    public bool IsChangingWardrobe { get; private set; }

    private static bool CompressCharacterTextures => DeviceInformationHelper.IsLowEndDevice();

    public async Task ChangeOutfit(Chosen<OutfitFullInfo> chosen)
    {
        if (await outfitChanger.Run(chosen, scene.EditedActors) is not (true, { } outfit)) return;

        OnOutfitsChanged();
        var worn = scene.EditedActor?.GetUsedWardrobes();
        if (worn is not null) characterEditor.SetAppliedWardrobeItems(worn);
        WornItemsChanged?.Invoke(worn ?? [.. outfit.Wardrobes]);
    }

    public async Task RemoveOutfit()
    {
        if ((await outfitChanger.Run(null, scene.EditedActors)).IsWritten) OnOutfitsChanged();
    }

    /// <summary>Puts an item on, or takes it off when it is worn.</summary>
    public async Task SwitchWardrobe(long characterId, WardrobeFullInfo item)
    {
        if (scene.EditedActor is not { } actor || scene.EditedCharacter is not { View: { } view } asset)
        {
            Log.Error($"Failed to change wardrobe on character {characterId}. Reason: character is not loaded");
            return;
        }

        IsChangingWardrobe = true;
        try
        {
            if (view.IsEditable)
            {
                await EditExistedView(actor, view, item);
                return;
            }

            await clothesCombiner.FetchPlainClothes(actor.Character, actor.GetUsedWardrobes());
            await BuildCharacterViaUmaBundles(actor, asset, OutfitDrafts.WithItemSwitched(actor, item, clothesCombiner));
        }
        finally
        {
            IsChangingWardrobe = false;
        }
    }

    public async Task EditColor(string colorName, Color32 newColor)
    {
        // While an item is being put on or taken back, the record does not say so yet.
        await _historyStep;
        if (characterEditor.LatestEdit is { } latest) await latest.Outcome;

        if (scene.EditedActor is not { } actor || scene.EditedCharacter is not { View: not null } asset) return;

        var (before, next) = (actor.Outfit, OutfitDrafts.CopyOfWorn(actor));
        if (!asset.View.IsEditable) await BuildCharacterViaUmaBundles(actor, asset, next);
        if (asset.SceneObject == null) return;

        StartEditing(actor, asset.View);
        characterEditor.EditCharacterColor(
            colorName, newColor, actor.GetUsedWardrobes(), edit => LetRecordFollow(edit, actor.CharacterId, before, next));
    }

    public async void Undress()
    {
        if (scene.EditedCharacter is { HasAnyWardrobe: true } asset)
            await ChangeAllClothes(asset, OutfitDrafts.Empty(), characterEditor.UndressCharacter);
    }

    /// <summary>Back to the character's own clothes.</summary>
    public async void Reset()
    {
        if (scene.EditedCharacter is { OutfitId: not null } asset) await ChangeAllClothes(asset, null, characterEditor.ResetCharacter);
    }

    public void Undo() => _historyStep = ReportWhenDone(characterEditor.Undo());

    public void Redo() => _historyStep = ReportWhenDone(characterEditor.Redo());

    public async void ClearHistory()
    {
        await _historyStep;
        characterEditor.ClearModificationsHistory();
    }

    /// <summary>False when there was nothing to save, or the server refused.</summary>
    public async Task<bool> Save(bool saveManual)
    {
        await _historyStep;
        var (actor, view) = (scene.EditedActor, scene.EditedCharacter?.View);
        var becomesFavourite = saveManual && actor?.Outfit?.SaveMethod == SaveOutfitMethod.Automatic;
        if (actor is null || view is null || !(becomesFavourite || actor.UnsavedOutfitEnabled))
        {
            if (saveManual) NothingToSave?.Invoke();
            return false;
        }

        var edited = actor.Outfit;
        if (view.IsEditable)
        {
            characterEditor.SetTargetAvatar(view.Avatar!);
            edited.UmaSharedColors = GetAvatarColors();
        }

        var saved = await levelSaver.SaveOutfit(edited, actor.Character.GenderId, saveManual ? SaveOutfitMethod.Manual : SaveOutfitMethod.Automatic);
        if (saved is null) return false;

        // The user may have gone on dressing meanwhile, or recorded takes. Each take has a copy of the outfit, as the next one has.
        IEnumerable<CharacterController> wearers =
            [actor, .. scene.Event.CharacterController.GetControllersByCharacterId(actor.CharacterId)];
        if (edited.Id < 0) wearers = wearers.Concat(context.GetRequiredLevel().AllCharacterControllers());
        wearers.Where(other => other.OutfitId == edited.Id).SetOutfitForAllControllers(saved);
        characterViewContainer.GetLoadedViewsList()
            .FirstOrDefault(body => body.CharacterId == actor.CharacterId && body.OutfitId == edited.Id)?.ReplaceOutfit(saved);
        return true;
    }

    public void WarmupUmaBundles()
    {
        if (scene.EditedActor is { } actor) characterEditor.LoadUmaBundles(actor.Character, actor.Outfit);
    }

    public void UnloadUmaBundles() => characterEditor.UnloadUmaBundles();

    private void OnOutfitsChanged()
    {
        // The history is about bodies that go now.
        characterEditor.ClearModificationsHistory();
        notUsedAssetsUnloader.UnloadNotUsedOutfits(scene.Event);
        OutfitsChanged?.Invoke();
    }

    /// <summary>The one character editor has built all avatars of the scene, and knows only the last.</summary>
    private void StartEditing(CharacterController actor, CharacterView view)
    {
        characterEditor.SetTargetAvatar(view.Avatar!);
        characterEditor.SetGenderId(actor.Character.GenderId);
        characterEditor.SetEditingCharacterModel(actor.Character);
        characterEditor.SetAppliedWardrobeItems(actor.GetUsedWardrobes());
    }

    private async Task EditExistedView(CharacterController actor, CharacterView view, WardrobeFullInfo item)
    {
        var isWorn = false;
        StartEditing(actor, view);
        await ChangeWardrobeItem(view.Avatar!, item, edit =>
        {
            // Colours may have been changed while the item was on its way.
            var next = OutfitDrafts.WithItemSwitched(actor, item, clothesCombiner);
            LetRecordFollow(edit, actor.CharacterId, actor.Outfit, next);
            edit.CommandExecuted += _ => isWorn = true;
        });

        // A failed edit is reported too.
        if (!isWorn) return;

        var (height, width) = CharacterViewContainer.Measure(view.SceneObject);
        view.ChangeData(actor.Outfit, characterEditor.GetHeelsHeight(view.Avatar!), height, width);
        characterEditor.UnloadNotUsedUmaBundles();
        ReportOutfit(actor);
    }

    private async Task ChangeWardrobeItem(Avatar avatar, WardrobeFullInfo item, Action<UserCommand> onRegistered)
    {
        var change = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        characterEditor.CharacterChanged += OnChanged;
        try
        {
            characterEditor.ChangeWardrobeItem(avatar, item, onRegistered);
            while (!change.Task.IsCompleted)
            {
                if (avatar == null) throw new InvalidOperationException("The character was unloaded while it was dressed.");
                await Task.WhenAny(change.Task, Task.Delay(AVATAR_CHECK));
            }
        }
        finally
        {
            characterEditor.CharacterChanged -= OnChanged;
        }

        void OnChanged(IEntity[] applied) => change.TrySetResult();
    }

    private async Task ChangeAllClothes(ICharacterAsset asset, OutfitFullInfo? next, Action<Action<UserCommand>> editAvatar)
    {
        var actor = scene.EditedActor!;
        if (asset.View is not { IsEditable: true } view)
        {
            await BuildCharacterViaUmaBundles(actor, asset, next);
            return;
        }

        StartEditing(actor, view);
        editAvatar(edit => LetRecordFollow(edit, actor.CharacterId, actor.Outfit, next));
    }

    /// <summary>A baked view cannot be changed, so another takes its place. That begins a new history.</summary>
    private async Task BuildCharacterViaUmaBundles(CharacterController actor, ICharacterAsset asset, OutfitFullInfo? next)
    {
        characterViewContainer.SetOptimizeMemory(CompressCharacterTextures);
        var view = await characterViewContainer.GetView(asset.RepresentedModel, next);
        if (asset.SceneObject == null)
        {
            view.Release();
            return;
        }

        var old = asset.View;
        asset.ChangeView(view);
        actor.SetOutfit(next);
        if (old is { ViewType: ViewType.GeneratedRuntime } && old != view) characterViewContainer.Unload([old]);
        if (next is not null && view.IsEditable)
        {
            characterEditor.SetTargetAvatar(view.Avatar!);
            next.UmaSharedColors = GetAvatarColors();
        }

        ReportOutfit(actor);
    }

    private void ReportOutfit(CharacterController actor)
    {
        var worn = actor.GetUsedWardrobes();
        characterEditor.SetAppliedWardrobeItems(worn);
        WornItemsChanged?.Invoke(actor.Outfit is null ? null : worn);
    }

    private async Task ReportWhenDone(Task<bool> historyStep)
    {
        await historyStep;
        Guarded.Run(() => WornItemsChanged?.Invoke(scene.EditedActor?.Outfit?.Wardrobes.ToArray()));
    }

    /// <summary>What the record says before and after an edit goes with the edit, also when that is undone and redone.</summary>
    private void LetRecordFollow(UserCommand edit, long characterId, OutfitFullInfo? before, OutfitFullInfo? next)
    {
        edit.CommandExecuted += _ =>
        {
            next?.UmaSharedColors = GetAvatarColors();
            Wear(characterId, next);
        };
        edit.CommandCanceled += _ => Wear(characterId, before);
    }

    private List<UmaSharedColorInfo> GetAvatarColors() => characterEditor.GetCharacterColorsInt().ConvertToOutfitAndUmaSharedColor();

    private void Wear(long characterId, OutfitFullInfo? outfit)
    {
        scene.Event.GetCharacterControllerByCharacterId(characterId)?.SetOutfit(outfit);
        scene.FindLoaded<ICharacterAsset>(characterId)?.View?.ReplaceOutfit(outfit);
    }
}
