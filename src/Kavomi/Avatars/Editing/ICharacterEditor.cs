using Common.UndoRedo;
using Engine.Avatars;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Modules.KavomiUMA;

/// <summary>Changes one avatar in steps that can be undone.</summary>
public interface ICharacterEditor
{
    /// <summary>An edit that builds the avatar anew has begun. <see cref="CharacterChanged"/> follows in every case.</summary>
    event Action? CharacterChangingBegan;

    /// <summary>Passes the wardrobes that are on, and the outfit if there is one. After a failure they are as before.</summary>
    event Action<IEntity[]>? CharacterChanged;

    event Action? CharacterDNAChanged;

    event Action? CharacterUndressed;

    event Action? RemoveAllWardrobesCommandFinished;

    bool IsCharacterModified { get; }

    bool IsRedoEmpty { get; }

    bool IsUndoEmpty { get; }

    /// <summary>The last one that holds. As long as it stays the same, so does the avatar.</summary>
    UserCommand? LatestEdit { get; }

    long GenderId { get; }

    IEnumerable<UmaSharedColor> UmaColors { get; }

    IEnumerable<WardrobeItem> AppliedWardrobeItems { get; }

    void Init(WardrobeSubCategory[] subCategories);

    void SetSubCategory(long id);

    Task<Avatar?> CreateNewAvatar(long genderId, CancellationToken token = default);

    /// <summary>Another avatar begins with an empty history.</summary>
    void SetTargetAvatar(Avatar avatar);

    void SetEditingCharacterModel(CharacterFullInfo characterModel);

    void LoadUmaBundles(CharacterFullInfo character, OutfitFullInfo? outfit);

    void UnloadUmaBundles();

    void UnloadNotUsedUmaBundles();

    /// <summary>Back to the saved character.</summary>
    /// <param name="onRegistered">
    /// The edit has joined the history. Who keeps a record of what is worn changes it with the command's own events.
    /// </param>
    void ResetCharacter(Action<UserCommand>? onRegistered = null);

    /// <summary>Shows another recipe and other clothes, as one edit.</summary>
    Task ChangeLook(string recipe, WardrobeFullInfo[] wardrobes, Action<UserCommand>? onRegistered = null);

    /// <summary>False when it could not be loaded, or another avatar is being edited by now.</summary>
    Task<bool> LoadCharacter(CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token = default);

    void SetGenderId(long genderId);

    Dictionary<string, float> GetDNAValues();

    Dictionary<string, Color32> GetColors();

    /// <summary>The colours that the catalogue knows, by their ids; never the skin's.</summary>
    List<KeyValuePair<long, int>> GetCharacterColorsInt();

    /// <summary>Remembers one drag of a slider.</summary>
    void EndCharacterDNAEdit(string bodyPart, float startValue, float endValue);

    /// <summary>While a slider is dragged.</summary>
    void EditCharacterDNA(string bodyPart, float value);

    /// <summary>Puts an item on, or takes it off when it is on.</summary>
    void ChangeWardrobeItem(long wardrobeId, Action<UserCommand>? onRegistered = null);

    void ChangeWardrobeItem(Avatar avatar, WardrobeFullInfo wardrobe, Action<UserCommand>? onRegistered = null);

    void UndressCharacter(Action<UserCommand>? onRegistered = null);

    void EditCharacterColor(
        string type, Color32 color, IEnumerable<WardrobeFullInfo> currentWardrobes, Action<UserCommand>? onRegistered = null);

    /// <summary>All that a save needs.</summary>
    (string Recipe, List<WardrobeFullInfo> Wardrobes) GetCharacterRecipeAndWardrobes();

    List<WardrobeFullInfo> GetCharacterWardrobes();

    void ApplyPreset(PresetItem? newItem, PresetItem? basePreset, Dictionary<string, float> savedDNA);

    /// <param name="outfit">What to put on.</param>
    /// <param name="genderId">−1 for that of the edited character.</param>
    void ApplyOutfit(OutfitShortInfo outfit, long genderId = -1);

    /// <summary>Tells what the target avatar wears, when others were loaded after it.</summary>
    void SetAppliedWardrobeItems(IEnumerable<WardrobeFullInfo> outfitWardrobes);

    /// <summary>False when the avatar could not be changed; it is as it was.</summary>
    Task<bool> Undo();

    /// <inheritdoc cref="Undo"/>
    Task<bool> Redo();

    void ClearModificationsHistory();

    void Clear();

    void ShowHighlightingWardrobe(AccessoryItem wardrobe);

    float GetHeelsHeight(Avatar avatar);
}
