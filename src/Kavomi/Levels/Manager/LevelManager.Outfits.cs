using Common;
using Engine.Avatars;
using Engine.Rendering;
using Extensions;
using Models;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Dresses the editing character. Its record in the event, its view in the scene and the editor's history stay in step.
internal sealed partial class LevelManager
{
    /// <summary>How often a change that takes long looks whether its avatar is still there.</summary>
    private static readonly TimeSpan AVATAR_CHECK = TimeSpan.FromSeconds(1);

    // One entry for each command in the character editor's history; none stands for the character's own clothes.
    private readonly Stack<OutfitFullInfo?> _undoOutfitsStack = [];
    private readonly Stack<OutfitFullInfo?> _redoOutfitsStack = [];

    public event Action? CharactersOutfitsUpdatingBegan;
    public event Action? CharactersOutfitsUpdated;
    public event Action<WardrobeFullInfo[]?>? OnOutfitUpdated;
    public event Action? OnTrySavingEmptyOutfit;

    public bool IsChangingOutfit => eventEditor.IsChangingOutfit;

    public bool IsChangingWardrobe { get; private set; }

    public bool AllowReducingCharactersQuality
    {
        get => avatarHelper.ReduceTexturesQuality;
        set => avatarHelper.ReduceTexturesQuality = value;
    }

    private static bool CompressCharacterTextures => DeviceInformationHelper.IsLowEndDevice();

    public async Task ChangeOutfit(OutfitFullInfo outfitFullInfo)
    {
        await eventEditor.ChangeOutfit(outfitFullInfo);
        cameraFocusManager.UpdateCameraFocus(TargetEvent, recenter: false); // the bone that it looked at went with the old body
        OnCharactersOutfitsUpdated();
        if (EditingCharacterController is { } actor) characterEditor.SetAppliedWardrobeItems(actor.GetUsedWardrobes());
        OnOutfitUpdated?.Invoke([.. outfitFullInfo.Wardrobes]);
    }

    public async Task RemoveOutfit()
    {
        await eventEditor.RemoveOutfit();
        cameraFocusManager.UpdateCameraFocus(TargetEvent, recenter: false);
        OnCharactersOutfitsUpdated();
    }

    public async Task SwitchWardrobe(long characterId, WardrobeFullInfo wardrobeModel)
    {
        if (EditingCharacterController is not { } actor || EditingTargetCharacterAsset is not { View: { } view } asset)
        {
            Log.Error($"Failed to change wardrobe on character {characterId}. Reason: character is not loaded");
            return;
        }

        IsChangingWardrobe = true;
        try
        {
            var next = OutfitDrafts.WithItemSwitched(actor, wardrobeModel, characterManagerConfig);
            if (view.IsEditable) await EditExistedView(actor, view, wardrobeModel, next);
            else await BuildCharacterViaUmaBundles(actor, asset, next);
        }
        finally
        {
            IsChangingWardrobe = false;
        }
    }

    public async Task EditCharacterColor(string colorName, Color32 newColor)
    {
        if (EditingCharacterController is not { } actor || EditingTargetCharacterAsset is not { View: not null } asset) return;

        var (before, next) = (actor.Outfit, OutfitDrafts.CopyOfWorn(actor));
        if (!asset.View.IsEditable) await BuildCharacterViaUmaBundles(actor, asset, next);
        if (asset.SceneObject == null) return;

        var view = asset.View;
        StartEditing(actor, view);
        _undoOutfitsStack.Push(before);
        characterEditor.EditCharacterColor(colorName, newColor, actor.GetUsedWardrobes(), () =>
        {
            next.UmaSharedColors = GetAvatarColors();
            Wear(actor, view, next);
        });
    }

    public async void UndressCharacter()
    {
        if (EditingTargetCharacterAsset is { HasAnyWardrobe: true } asset)
            await ChangeAllClothes(asset, OutfitDrafts.Empty(), characterEditor.UndressCharacter);
    }

    public async void ResetCharacterToInitialState()
    {
        if (EditingTargetCharacterAsset is { OutfitId: not null } asset)
            await ChangeAllClothes(asset, null, characterEditor.ResetCharacter);
    }

    public void UndoLastCharacterOutfitChange()
    {
        if (!characterEditor.IsUndoEmpty) StepThroughHistory(characterEditor.Undo(), from: _undoOutfitsStack, to: _redoOutfitsStack);
    }

    public void RedoLastCharacterOutfitChange()
    {
        if (!characterEditor.IsRedoEmpty) StepThroughHistory(characterEditor.Redo(), from: _redoOutfitsStack, to: _undoOutfitsStack);
    }

    public void ClearCharacterModificationHistory()
    {
        _undoOutfitsStack.Clear();
        _redoOutfitsStack.Clear();
        characterEditor.ClearModificationsHistory();
    }

    public async Task<bool> SaveEditedOutfit(bool saveManual)
    {
        var (actor, view) = (EditingCharacterController, EditingTargetCharacterAsset?.View);
        var becomesFavourite = saveManual && actor?.Outfit?.SaveMethod == SaveOutfitMethod.Automatic;
        if (actor is null || view is null || !(becomesFavourite || actor.UnsavedOutfitEnabled))
        {
            if (saveManual) OnTrySavingEmptyOutfit?.Invoke();
            return false;
        }

        var edited = actor.Outfit;
        if (view.IsEditable)
        {
            characterEditor.SetTargetAvatar(view.Avatar!);
            edited.UmaSharedColors = GetAvatarColors();
        }

        var saved = await levelSaver.SaveOutfit(edited, saveManual ? SaveOutfitMethod.Manual : SaveOutfitMethod.Automatic);
        if (saved is null) return false;

        // The user may have gone on dressing meanwhile, or recorded a take in the outfit.
        if (actor.Outfit == edited) Wear(actor, view, saved);
        if (edited.Id < 0)
            CurrentLevel.AllCharacterControllers().Where(worn => worn.OutfitId == edited.Id).SetOutfitForAllControllers(saved);
        return true;
    }

    public void WarmupUmaBundlesForWardrobesModification()
    {
        if (EditingCharacterController is { } actor) characterEditor.LoadUmaBundles(actor.Character, actor.Outfit);
    }

    public void UnloadUmaBundles() => characterEditor.UnloadUmaBundles();

    private void OnCharactersOutfitsUpdated()
    {
        // It is about bodies that go now.
        ClearCharacterModificationHistory();
        notUsedAssetsUnloader.UnloadNotUsedOutfits(TargetEvent);
        CharactersOutfitsUpdated?.Invoke();
    }

    /// <summary>The one character editor has built all avatars of the scene, and knows only the last.</summary>
    private void StartEditing(CharacterController actor, CharacterView view)
    {
        characterEditor.SetTargetAvatar(view.Avatar!);
        characterEditor.SetGenderId(actor.Character.GenderId);
        characterEditor.SetEditingCharacterModel(actor.Character);
        characterEditor.SetAppliedWardrobeItems(actor.GetUsedWardrobes());
    }

    private async Task EditExistedView(CharacterController actor, CharacterView view, WardrobeFullInfo item, OutfitFullInfo next)
    {
        var wasWorn = actor.GetUsedWardrobes().Any(worn => worn.Id == item.Id);
        StartEditing(actor, view);
        var entries = _undoOutfitsStack.Count;
        var applied = await ChangeWardrobeItem(actor, view.Avatar!, item);

        // A failed edit is reported too, with the items as they were. The editor has dropped its command.
        if (applied.OfType<WardrobeFullInfo>().Any(worn => worn.Id == item.Id) == wasWorn)
        {
            if (_undoOutfitsStack.Count > entries) _undoOutfitsStack.Pop();
            return;
        }

        next.UmaSharedColors = GetAvatarColors();
        actor.SetOutfit(next);
        var (height, width) = CharacterViewContainer.Measure(view.SceneObject);
        view.ChangeData(next, characterEditor.GetHeelsHeight(view.Avatar!), height, width);
        characterEditor.UnloadNotUsedUmaBundles();
        ReportOutfit(actor);
    }

    private async Task<IEntity[]> ChangeWardrobeItem(CharacterController actor, Avatar avatar, WardrobeFullInfo item)
    {
        var change = new TaskCompletionSource<IEntity[]>(TaskCreationOptions.RunContinuationsAsynchronously);
        characterEditor.CharacterChangingBegan += OnCommandRegistered;
        characterEditor.CharacterChanged += OnChanged;
        try
        {
            characterEditor.ChangeWardrobeItem(avatar, item);
            while (!change.Task.IsCompleted)
            {
                if (avatar == null) throw new InvalidOperationException("The character was unloaded while it was dressed.");
                await Task.WhenAny(change.Task, Task.Delay(AVATAR_CHECK));
            }

            return await change.Task;
        }
        finally
        {
            characterEditor.CharacterChanged -= OnChanged;
            characterEditor.CharacterChangingBegan -= OnCommandRegistered;
        }

        void OnChanged(IEntity[] applied) => change.TrySetResult(applied);

        void OnCommandRegistered()
        {
            characterEditor.CharacterChangingBegan -= OnCommandRegistered;
            _undoOutfitsStack.Push(actor.Outfit);
        }
    }

    private async Task ChangeAllClothes(ICharacterAsset asset, OutfitFullInfo? next, Action editAvatar)
    {
        var actor = EditingCharacterController!;
        if (asset.View is not { IsEditable: true } view)
        {
            await BuildCharacterViaUmaBundles(actor, asset, next);
            return;
        }

        StartEditing(actor, view);
        _undoOutfitsStack.Push(actor.Outfit);
        Wear(actor, view, next);
        editAvatar();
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
        characterEditor.SetAppliedWardrobeItems(actor.GetUsedWardrobes());
        OnOutfitUpdated?.Invoke(actor.Outfit?.Wardrobes.ToArray());
    }

    private async void StepThroughHistory(Task<bool> bodyChange, Stack<OutfitFullInfo?> from, Stack<OutfitFullInfo?> to)
    {
        if (EditingCharacterController is not { } actor || !from.TryPop(out var outfit)) return;

        var (view, worn) = (EditingTargetCharacterAsset?.View, actor.Outfit);
        to.Push(worn);
        Wear(actor, view, outfit);
        if (await bodyChange) return;

        // The clothes could not be had, and the editor has dropped the step.
        if (to.TryPeek(out var newest) && newest == worn) to.Pop();
        if (actor.Outfit == outfit) Wear(actor, view, worn);
    }

    private List<UmaSharedColorInfo> GetAvatarColors() => characterEditor.GetCharacterColorsInt().ConvertToOutfitAndUmaSharedColor();

    private static void Wear(CharacterController actor, CharacterView? view, OutfitFullInfo? outfit)
    {
        actor.SetOutfit(outfit);
        view?.ReplaceOutfit(outfit);
    }
}
