/*
 * Turns changes of one avatar's clothes, colours, shape or outfit into commands that are
 * registered with the undo history before they run. The handlers hung on a command keep the worn
 * records in step with the avatar in both directions, and NotifyChanged then reports the new state
 * to listeners. SetTargetAvatar has to come first, since edits need an avatar, and it also empties
 * the history. Much of the work goes on after an await, when another avatar may have become the
 * target, so such code compares the avatar it began with to _avatar before it touches the records.
 */
using System.Text;
using Common.UndoRedo;
using Configs;
using Engine.Avatars;
using Extensions;
using Models;
using Modules.CharacterManagement;
using Modules.InputHandling;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Modules.KavomiUMA;

/// <summary>Changes the clothes, colours and shape of one avatar, and can take each change back.</summary>
public sealed class UMACharacterEditor(
    CharacterManager characterManager, IStorageRavura ravura, ClothesCabinet clothesCabinet, AvatarHelper avatarHelper,
    DefaultSubCategoryColors defaultColors, CharacterSlotEditCommand.Factory slotEditFactory, ClothesCombiner clothesCombiner,
    OutfitsManager outfitsManager,
    IBackButtonEventHandler backButtonEventHandler) : ICharacterEditor
{
    private const string HAIR_ROOT_PATH = "Root/Global/Position/Hips/Spine/Spine1/Spine2/Neck/Head/HeadAdjust/HairRoot";
    private const string SKIN = "Skin";
    private const float NEUTRAL = 0.5f;

    private readonly UndoRedoHelper _undoRedoHelper = new();
    private readonly WornItems _worn = new(clothesCabinet);
    /// <summary>
    /// GetPreset adds a shape only after it has loaded, so a failed one is asked for again next
    /// time, and Clear empties it.
    /// </summary>
    private readonly Dictionary<PresetItem, KavomiDNAPreset> _wardrobeDNAPresets = [];
    private WardrobeSubCategory[] _subCategories = [];
    private Avatar? _avatar;
    /// <summary>
    /// Null from a change of target until the new avatar reports its first update. In between,
    /// measure edits return without doing anything and GetDNAValues gives an empty dictionary.
    /// </summary>
    private IReadOnlyDictionary<string, DnaSetter>? _avatarDNA;
    private CharacterFullInfo? _editingCharacter;
    private OutfitShortInfo? _appliedOutfit;
    private long _genderId;
    private long _subCategoryId;

    /// <summary>From the beginning of an edit until it is reported, or forgotten.</summary>
    private bool _holdsBackKey;

    public event Action? CharacterChangingBegan;

    public event Action<IEntity[]>? CharacterChanged;

    public event Action? CharacterDNAChanged;

    public event Action? CharacterUndressed;

    public event Action? RemoveAllWardrobesCommandFinished;

    public bool IsCharacterModified => _undoRedoHelper.UndoNotEmpty;

    public bool IsRedoEmpty => !_undoRedoHelper.RedoNotEmpty;

    public bool IsUndoEmpty => !_undoRedoHelper.UndoNotEmpty;

    public UserCommand? LatestEdit => _undoRedoHelper.LatestEdit;

    public long GenderId => _genderId;

    public IEnumerable<UmaSharedColor> UmaColors => clothesCabinet.UmaSharedColors;

    public IEnumerable<WardrobeItem> AppliedWardrobeItems => _worn.Applied;

    private Avatar Avatar => _avatar ?? throw new InvalidOperationException("There is no avatar to edit.");

    public void Init(WardrobeSubCategory[] subCategories) => _subCategories = subCategories;

    public void SetSubCategory(long id) => _subCategoryId = id;

    public Task<Avatar?> CreateNewAvatar(long genderId, CancellationToken token = default) => avatarHelper.PrepareAvatar(genderId, token);

    public void SetTargetAvatar(Avatar avatar)
    {
        if (ReferenceEquals(avatar, _avatar)) return;

        if (_avatar is not null)
        {
            _avatar.CharacterUpdated -= OnCharacterUpdated;
            _avatar.DnaUpdated -= OnDnaUpdated;
        }

        // Commands hold on to the avatar they were made for, so an undo after the switch would
        // change a body that is no longer edited.
        ClearModificationsHistory();
        _avatar = avatar;
        _avatarDNA = null;
        avatar.CharacterUpdated += OnCharacterUpdated;
        avatar.DnaUpdated += OnDnaUpdated;
    }

    public void SetEditingCharacterModel(CharacterFullInfo characterModel) => _editingCharacter = characterModel;

    public async void LoadUmaBundles(CharacterFullInfo character, OutfitFullInfo? outfit) =>
        await avatarHelper.PrepareBundlesForCharacterList([new CharacterAndOutfit(character, outfit)]);

    public void UnloadUmaBundles() => avatarHelper.UnloadAllUmaBundles();

    public void UnloadNotUsedUmaBundles() => avatarHelper.UnloadNotUsedByAvatarBundles();

    public void ResetCharacter(Action<UserCommand>? onRegistered = null)
    {
        // Falls back to the default male recipe when no character is set or it has none saved; a
        // saved one is UTF-8 text in bytes. The change goes through ChangeLook, so a reset can be
        // undone too.
        var recipe = _editingCharacter?.UmaRecipe?.J is { } saved ? Encoding.UTF8.GetString(saved) : characterManager.DefaultMaleRecipe;
        ChangeLook(recipe, _editingCharacter?.Wardrobes?.ToArray() ?? [], onRegistered);
    }

    /// <summary>
    /// The callback stores the running SetCharacter task in change, and this is returned after
    /// ExecuteCommand, so the caller can await the first run. When the command runs again later the
    /// variable is written again, but the caller already has its task.
    /// </summary>
    public Task ChangeLook(string recipe, WardrobeFullInfo[] wardrobes, Action<UserCommand>? onRegistered = null)
    {
        var change = Task.CompletedTask;
        // Read before the command runs, because SetCharacter replaces both the recipe and the
        // records that an undo needs.
        var start = (Avatar.GetRecipe().Pack(), _worn.Wardrobes);
        var command = new ResetCharacterCommand(start, (recipe, wardrobes), (look, _) => change = SetCharacter(look));
        Register(command, onRegistered);
        command.ExecuteCommand();
        return change;
    }

    /// <summary>
    /// Gives false when loading throws, which includes a cancellation that arrives as an exception,
    /// and when another avatar has become the target during the wait. CharacterChanged is raised
    /// only on success. The records are emptied before the wait, so after a failure they list no
    /// clothes, while the character and gender are already the new ones.
    /// </summary>
    public async Task<bool> LoadCharacter(CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token = default)
    {
        var avatar = Avatar;
        _appliedOutfit = null;
        _worn.Reset([]);
        (_editingCharacter, _genderId) = (character, character.GenderId);
        try
        {
            await avatarHelper.LoadCharacterToAvatar(avatar, character, outfit, token);
        }
        catch (Exception exception)
        {
            Log.Warning($"Character {character.Id} could not be loaded: {exception}");
            return false;
        }

        // Others may have been loaded meanwhile; the lists are about the last one.
        if (avatar != _avatar) return false;

        _worn.Reset(outfit is null ? character.Wardrobes : outfit.GetWardrobesFor(character));
        NotifyChanged();
        return true;
    }

    public void SetGenderId(long genderId) => _genderId = genderId;

    /// <summary>
    /// A new dictionary of plain numbers, which later slider moves do not alter; ChangePreset
    /// relies on that to restore the measures on undo.
    /// </summary>
    public Dictionary<string, float> GetDNAValues() => _avatarDNA?.ToDictionary(entry => entry.Key, entry => entry.Value.Value) ?? [];

    public Dictionary<string, Color32> GetColors() => _avatar == null ? [] : new(_avatar.SharedColors);

    public List<KeyValuePair<long, int>> GetCharacterColorsInt() =>
    [
        .. from color in GetColors()
           where color.Key != SKIN
           let shared = clothesCabinet.UmaSharedColors.FirstOrDefault(shared => shared.Name == color.Key)
           where shared is not null
           select KeyValuePair.Create(shared.Id, color.Value.ConvertToInt()),
    ];

    /// <summary>
    /// Makes one undo step of a whole drag. EditCharacterDNA has already moved the measure, so the
    /// value at the start must be passed in: a drag from 0.4 over 0.55 to 0.7 leaves one command,
    /// and its undo goes back to 0.4, not to 0.55. A body part the avatar does not know is ignored.
    /// </summary>
    public void EndCharacterDNAEdit(string bodyPart, float startValue, float endValue)
    {
        if (_avatarDNA?.GetValueOrDefault(bodyPart) is not { } setter) return;

        var command = new UmaDnaEditCommand(startValue, endValue, setter, Avatar);
        Register(command);
        command.ExecuteCommand();
    }

    public void EditCharacterDNA(string bodyPart, float value)
    {
        if (_avatarDNA?.GetValueOrDefault(bodyPart) is not { } setter) return;

        setter.Set(value);
        Avatar.ForceUpdate(dna: true);
    }

    /// <summary>
    /// Loads what the item needs first and only then makes a command, so a failed load leaves the
    /// history as it was. NotifyBegan comes only with the command; the early ends that report call
    /// NotifyChanged without it, so that a caller waiting for CharacterChanged goes on.
    /// </summary>
    public async void ChangeWardrobeItem(long wardrobeId, Action<UserCommand>? onRegistered = null)
    {
        var avatar = _avatar;
        try
        {
            await Task.WhenAll(
                avatarHelper.PrepareUmaBundleForWardrobe(wardrobeId), clothesCombiner.FetchPlainClothes(_editingCharacter, _worn.Wardrobes));
            // Fills the cache that ApplyPreset reads later, so that a shape which cannot be loaded
            // is found out before a command is registered. GetPreset returns null on failure, and
            // the throw leads that into the common handling below.
            if (clothesCabinet.GetWardrobeItem(wardrobeId) is PresetItem shape && await GetPreset(shape) is null)
                throw new IOException($"The shape of wardrobe {wardrobeId} could not be loaded.");
        }
        catch (Exception exception)
        {
            Log.Warning(exception.Message);
            if (avatar != null) NotifyChanged();
            return;
        }

        // The user may have left this character meanwhile.
        if (avatar == null || _avatar == null) return;

        // Another is being dressed by now, and would get the item. Whoever waits for the change goes on.
        if (avatar != _avatar)
        {
            NotifyChanged();
            return;
        }

        switch (clothesCabinet.GetWardrobeItem(wardrobeId))
        {
            case PresetItem preset:
                ChangePreset(preset, onRegistered);
                break;
            case AccessoryItem accessory:
                ChangeAccessory(accessory, onRegistered);
                break;
            default:
                Log.Warning($"Wardrobe {wardrobeId} is not known.");
                NotifyChanged();
                break;
        }
    }

    public void ChangeWardrobeItem(Avatar avatar, WardrobeFullInfo wardrobe, Action<UserCommand>? onRegistered = null)
    {
        SetTargetAvatar(avatar);
        _subCategoryId = wardrobe.WardrobeSubCategoryIds?.FirstOrDefault() ?? 0;
        ChangeWardrobeItem(wardrobe.Id, onRegistered);
    }

    public void UndressCharacter(Action<UserCommand>? onRegistered = null)
    {
        // Shapes are kept apart because Wardrobes lists only what fills a slot, and AddAll skips
        // anything that is not an accessory; the undo has to put them back one by one.
        var (start, shapes) = (_worn.Wardrobes, _worn.Applied.OfType<PresetItem>().ToArray());
        var command = new RemoveAllWardrobesCommand(start, null, (wardrobes, _) => Wear(wardrobes ?? []));
        Register(command, onRegistered);
        command.CommandExecuted += _ =>
        {
            _worn.Clear();
            NotifyChanged();
            CharacterUndressed?.Invoke();
        };
        command.CommandCanceled += _ =>
        {
            NotifyBegan();
            _worn.AddAll(start);
            foreach (var shape in shapes) _worn.ReplacePreset(null, shape);
            NotifyChanged();
        };
        NotifyBegan();
        command.ExecuteCommand();
    }

    public void EditCharacterColor(
        string type, Color32 color, IEnumerable<WardrobeFullInfo> currentWardrobes, Action<UserCommand>? onRegistered = null)
    {
        var avatar = Avatar;
        var present = avatar.SharedColors.GetValueOrDefault(type);
        var command = new UmaColorEditCommand(present, color, type, avatar);
        Register(command, onRegistered);
        // Attached before the first execution, so the underwear follows the colour then as well as
        // on a later run or undo. CharacterChanged is not raised for colours.
        command.CommandExecuted += _ => UpdateUnderwear();
        command.CommandCanceled += _ => UpdateUnderwear();
        command.ExecuteCommand();

        void UpdateUnderwear() => avatarHelper.UpdateUnderwearStates(avatar, currentWardrobes);
    }

    public (string Recipe, List<WardrobeFullInfo> Wardrobes) GetCharacterRecipeAndWardrobes() =>
        (Avatar.GetRecipe().Pack(), GetCharacterWardrobes());

    public List<WardrobeFullInfo> GetCharacterWardrobes() => [.. _worn.Wardrobes];

    /// <summary>
    /// With newItem, sets the measures of that shape. Without it, takes the shape basePreset off:
    /// its measures go back to savedDNA, or to neutral when savedDNA is empty. With neither,
    /// nothing is changed, but the end is still reported, as it is after a failure, so the back key
    /// is released.
    /// </summary>
    public async void ApplyPreset(PresetItem? newItem, PresetItem? basePreset, Dictionary<string, float> savedDNA)
    {
        var avatar = Avatar;
        NotifyBegan();
        try
        {
            if ((newItem ?? basePreset) is { } key && await GetPreset(key) is { } preset)
                await SetPreset(avatar, preset, isReset: newItem is null, savedDNA);
        }
        finally
        {
            NotifyChanged();
        }
    }

    /// <summary>
    /// A gender of -1 stands for that of the character being edited, which must be set by then. The
    /// recipe, former outfit and clothes are read before anything changes, since the undo goes back
    /// to them.
    /// </summary>
    public void ApplyOutfit(OutfitShortInfo outfit, long genderId = -1)
    {
        if (genderId == -1) genderId = _editingCharacter!.GenderId;
        var recipe = Avatar.GetRecipe().Pack();
        var former = _appliedOutfit;
        WardrobeFullInfo[] startWardrobes = [.. _worn.Accessories.Select(item => item.Wardrobe!)];
        // Without a start value: clothes may have been changed on the former outfit, and those come back too.
        OutfitApplyCommand? command = null;
        // The callback needs the command it is itself passed to, hence the variable declared
        // beforehand. A null next means undo. Only a failed attempt to put the outfit on is
        // forgotten; a failed undo is not forgotten here.
        command = new OutfitApplyCommand(null, outfit, async (next, items) =>
        {
            if (!await PutOn(next, former, items!, recipe, genderId) && next is not null) _undoRedoHelper.Forget(command!);
            NotifyChanged();
        }, startWardrobes);
        Register(command);
        NotifyBegan();
        command.ExecuteCommand();
    }

    public void SetAppliedWardrobeItems(IEnumerable<WardrobeFullInfo> outfitWardrobes) => _worn.Reset(outfitWardrobes);

    public Task<bool> Undo() => _undoRedoHelper.Undo();

    public Task<bool> Redo() => _undoRedoHelper.Redo();

    /// <summary>An edit that is still on its way will not be reported any more.</summary>
    public void ClearModificationsHistory()
    {
        _undoRedoHelper.Clear();
        ReleaseBackKey();
    }

    public void Clear()
    {
        ClearModificationsHistory();
        _wardrobeDNAPresets.Clear();
        _avatar = null;
    }

    public void ShowHighlightingWardrobe(AccessoryItem wardrobe) => avatarHelper.ShowHighlightingWardrobe(wardrobe, Avatar);

    public float GetHeelsHeight(Avatar avatar) => avatarHelper.GetHeelsHeight(avatar);

    private void OnCharacterUpdated(AvatarData data)
    {
        if (data.Avatar == _avatar) _avatarDNA = data.Avatar.Dna;
    }

    private void OnDnaUpdated(AvatarData data)
    {
        if (data.Avatar != _avatar) return;

        _avatarDNA = data.Avatar.Dna;
        CharacterDNAChanged?.Invoke();
    }

    /// <summary>Before anybody else listens to the command: what is reported at its end must find the records changed.</summary>
    private void Register(UserCommand command, Action<UserCommand>? onRegistered = null)
    {
        _undoRedoHelper.RegisterCommand(command);
        onRegistered?.Invoke(command);
    }

    private void NotifyBegan()
    {
        _holdsBackKey = true;
        backButtonEventHandler.ProcessEvents(false);
        CharacterChangingBegan?.Invoke();
    }

    /// <summary>
    /// The key is released before listeners run, so one that throws cannot leave it blocked. Items
    /// without a wardrobe are left out, and the applied outfit, if there is one, comes last.
    /// </summary>
    private void NotifyChanged()
    {
        ReleaseBackKey();
        var applied = _worn.Applied.Select(item => item.Wardrobe).OfType<IEntity>();
        CharacterChanged?.Invoke([.. applied, .. _appliedOutfit is null ? (IEntity[])[] : [_appliedOutfit]]);
        ApplyHairPhysics();
    }

    private void ReleaseBackKey()
    {
        // Without this check a report that had no beginning would switch on a back key that other
        // code had switched off.
        if (!_holdsBackKey) return;

        _holdsBackKey = false;
        backButtonEventHandler.ProcessEvents(true);
    }

    private void ApplyHairPhysics()
    {
        if (_avatar == null || _avatar.Transform.Find(HAIR_ROOT_PATH)?.GetComponentInChildren<SpringBones>() is not { } springBones) return;

        var hair = _worn.Applied.FirstOrDefault(item => item.Wardrobe?.IsHair() == true);
        if (hair?.Wardrobe?.PhysicsSettings is { } settings) springBones.ApplyPhysicsSettings(settings);
    }

    /// <summary>
    /// Choosing an item that is already worn takes it off. With A worn, choosing A goes from A to
    /// empty; choosing B for the same slot goes from A to B; with the slot free, B goes from empty
    /// to B.
    /// </summary>
    private void ChangeAccessory(AccessoryItem item, Action<UserCommand>? onRegistered)
    {
        var isOn = _worn.Applied.Contains(item);
        var start = isOn ? item : Array.Find(_worn.Accessories, other => other.Slot == item.Slot)
            ?? AccessoryItem.Empty(item.Slot);
        var final = isOn ? AccessoryItem.Empty(item.Slot) : item;
        var initial = _worn.Accessories;
        var color = item.Wardrobe!.WardrobeSubCategoryIds is [var subCategory, ..] ? GetDefaultColor(subCategory) : null;
        // Worked out once, before anything changes, so that an undo exchanges exactly what the
        // execution did; the two handlers below pass the same lists with their roles swapped.
        var (cleared, returning) = CombineWith(item, isOn);
        var command = slotEditFactory.Create(Avatar, item.Slot, start, final, initial, color, cleared, returning);
        Register(command, onRegistered);
        command.CommandExecuted += _ => Replace([.. cleared, start], [final, .. returning]);
        command.CommandCanceled += _ => Replace([final, .. returning], [.. cleared, start]);
        // A change that failed must not stay in the history, or an undo would take back something
        // that was not done.
        command.Failed += () =>
        {
            _undoRedoHelper.Forget(command);
            NotifyChanged();
        };
        NotifyBegan();
        command.ExecuteCommand();
    }

    /// <summary>What else goes and what the character gets back when an item is put on, or taken off.</summary>
    private (AccessoryItem[] Cleared, AccessoryItem[] Returning) CombineWith(AccessoryItem item, bool isOn)
    {
        var (wardrobe, worn) = (item.Wardrobe!, _worn.Wardrobes);
        var next = isOn ? clothesCombiner.TakeOff(_editingCharacter, worn, wardrobe) : clothesCombiner.PutOn(_editingCharacter, worn, wardrobe);
        // Example: with A and B worn, C is put on and the combiner answers B, C and D. D returns,
        // A is cleared. C itself is excluded because the command already carries it.
        WardrobeFullInfo[] returning = [.. next.Except([.. worn, wardrobe])];
        foreach (var other in returning) clothesCabinet.AddUmaBundleToWardrobe(other, other.Id);
        return ([.. AccessoriesOf(worn.Except(next)).Where(other => other.Slot != item.Slot)], [.. AccessoriesOf(returning)]);
    }

    private IEnumerable<AccessoryItem> AccessoriesOf(IEnumerable<WardrobeFullInfo> wardrobes) =>
        wardrobes.Select(wardrobe => clothesCabinet.GetWardrobeItem(wardrobe.Id)).OfType<AccessoryItem>();

    private void Replace(AccessoryItem[] toRemove, AccessoryItem[] toAdd)
    {
        _worn.Replace(toRemove, toAdd);
        avatarHelper.UnloadNotUsedByAvatarBundles();
        NotifyChanged();
    }

    /// <summary>
    /// Null means that the colours stay as they are: for a subcategory with no shared colour, and
    /// for a colour the avatar already has. Otherwise the index must fit the list: of three colours
    /// 0 to 2 are used, 3 gives null silently, and a negative one gives null with a warning.
    /// </summary>
    private ColorData? GetDefaultColor(long subcategoryId)
    {
        if (Array.Find(_subCategories, subCategory => subCategory.Id == subcategoryId)?.UmaSharedColorId is not { } colorId) return null;
        if (clothesCabinet.GetUmaSharedColor(colorId) is not { } shared) return null;

        // A garment goes on in the colours of its thumbnail.
        if (shared.Name.EndsWith(Avatar.DYE, StringComparison.Ordinal)) return new ColorData(shared.Name, default);
        if (Avatar.SharedColors.ContainsKey(shared.Name)) return null;

        var index = defaultColors.GetDefaultColorIndex(shared.Name);
        if (index < 0) Log.Warning($"Default color index not setted for '{shared.Name}'");
        return index >= 0 && index < shared.Colors.Count
            ? new ColorData(shared.Name, default(Color32).ConvertFromIntColor(shared.Colors[index])) : null;
    }

    private void ChangePreset(PresetItem item, Action<UserCommand>? onRegistered)
    {
        var isOn = _worn.Applied.Contains(item);
        var start = isOn ? item : _worn.Applied.OfType<PresetItem>()
            .FirstOrDefault(other => other.PresetCategory == item.PresetCategory);
        var final = isOn ? null : item;
        // Not the former shape's own measures: some may have been changed since it was chosen.
        var savedDNA = GetDNAValues();
        // Say a measure is at 0.6 and the shape sets it to 0.8. Executing goes through the first
        // branch with no saved values and gives 0.8; undoing takes the second, with savedDNA, and
        // gives 0.6. Choosing the shape again to take it off uses the first branch with a null
        // final, which gives the neutral 0.5.
        var command = new CharacterPresetCommand(start, final, (preset, basePreset) =>
        {
            if (preset == final) ApplyPreset(final, basePreset, []);
            else ApplyPreset(null, basePreset, savedDNA);
        }, item);
        Register(command, onRegistered);
        // The change is reported when the body has its new shape.
        command.CommandExecuted += _ => _worn.ReplacePreset(command.StartValue, command.FinalValue);
        command.CommandCanceled += _ => _worn.ReplacePreset(command.FinalValue, command.StartValue);
        NotifyBegan();
        command.ExecuteCommand();
    }

    private async Task<KavomiDNAPreset?> GetPreset(PresetItem item)
    {
        if (_wardrobeDNAPresets.TryGetValue(item, out var known)) return known;

        var result = await ravura.GetAssetAsync(new UmaBundleFullInfo { Id = item.PresetBundle.Id, Files = item.PresetBundle.Files });
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (result.Object is not AssetBundle bundle) return null;

        var preset = bundle.Load<KavomiDNAPreset>(item.AssetName);
        // Keeps the loaded preset alive, as it is cached and used after its bundle is gone.
        bundle.Unload(withObjects: false);
        if (preset is null) Log.Warning($"Asset for preset {item.AssetName} is null.");
        else _wardrobeDNAPresets[item] = preset;
        return preset;
    }

    /// <summary>
    /// Measures the avatar does not have are skipped. On a reset with saved values, one that is
    /// absent from them keeps its present value. The wait at the end lets ApplyPreset report only
    /// when the body is rebuilt.
    /// </summary>
    private static async Task SetPreset(Avatar avatar, KavomiDNAPreset preset, bool isReset, Dictionary<string, float> savedDNA)
    {
        foreach (var entry in preset.GetPresets(avatar.ActiveRace))
        {
            if (!avatar.Dna.TryGetValue(entry.Name, out var setter)) continue;
            if (!isReset) setter.Set(entry.Value);
            else if (savedDNA.Count == 0) setter.Set(NEUTRAL);
            else if (savedDNA.TryGetValue(entry.Name, out var saved)) setter.Set(saved);
        }

        avatar.ForceUpdate(dna: true);
        await AvatarHelper.WaitWhileAvatarCreated(avatar);
    }

    private async void Wear(WardrobeFullInfo[] wardrobes)
    {
        try
        {
            var avatar = Avatar;
            await avatarHelper.SetWardrobeList(avatar, wardrobes);
            avatar.Build();
            avatarHelper.UpdateUnderwearStates(avatar, wardrobes);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        RemoveAllWardrobesCommandFinished?.Invoke();
    }

    /// <summary>With an outfit puts it on; without one goes back to the recipe and clothes from before. False when that failed.</summary>
    private async Task<bool> PutOn(
        OutfitShortInfo? outfit, OutfitShortInfo? former, WardrobeFullInfo[] startWardrobes, string recipe, long genderId)
    {
        try
        {
            var avatar = Avatar;
            // The throw belongs to the second branch alone: no outfit is the normal case of an
            // undo, while an outfit that cannot be fetched ends in the catch below, before the
            // avatar or the records are touched.
            var full = outfit is null ? null : await outfitsManager.GetFullOutfit(outfit)
                ?? throw new InvalidOperationException($"Outfit {outfit.Id} is not available.");
            if (full is null) await avatarHelper.UnapplyOutfit(avatar, startWardrobes, recipe, _genderId);
            else await avatarHelper.ApplyOutfit(avatar, full, genderId, startWardrobes);
            await AvatarHelper.WaitWhileAvatarCreated(avatar);

            // Another character may be dressed by now; the lists are about that one.
            if (avatar == _avatar)
            {
                // Accessories builds a new array, so removing inside the loop is possible. Shapes
                // stay, because only accessories are taken off.
                foreach (var item in _worn.Accessories) _worn.Remove(item);
                var worn = full is null ? [.. startWardrobes] : avatarHelper.SelectWardrobesToApply(full, genderId, startWardrobes);
                _worn.AddAll(worn);
                // An undo has no outfit, so the one applied before this command counts again, or
                // none.
                _appliedOutfit = outfit ?? former;
                avatarHelper.UnloadNotUsedByAvatarBundles();
            }

            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }

    /// <summary>
    /// The clothes are recorded only if the avatar was loaded and is still the target. The report
    /// comes in either case, so whoever waits for it goes on.
    /// </summary>
    private async Task SetCharacter((string Recipe, WardrobeFullInfo[] Wardrobes) look)
    {
        try
        {
            var avatar = Avatar;
            if (await avatarHelper.LoadAvatar(avatar, look.Recipe, _genderId, look.Wardrobes, null))
            {
                await AvatarHelper.WaitWhileAvatarCreated(avatar);
                if (avatar == _avatar) _worn.Reset(look.Wardrobes);
            }
        }
        catch (Exception exception)
        {
            Log.Warning($"The character could not be set back: {exception}");
        }

        NotifyChanged();
    }
}
