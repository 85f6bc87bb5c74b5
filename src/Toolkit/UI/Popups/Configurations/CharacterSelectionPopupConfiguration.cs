using Ravura.Models.ClientServer.Assets;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>Lets the user cast the roles of a template or a level. A role is named by the id of its original character.</summary>
public sealed class CharacterSelectionPopupConfiguration(
    HashSet<long> uniqueIds, HashSet<long>? presetIds, string? reasonText, string? header, string? headerDescription, long universeId,
    Action<Dictionary<long, CharacterInfo>> selectionDone, Action? onCancelled) : PopupConfiguration(PopupType.CharacterSelection, null, "")
{
    public HashSet<long> UniqueIds => uniqueIds;

    public event Action<CharacterInfo>? CharacterRefused;

    /// <summary>The roles that are cast already.</summary>
    public HashSet<long>? PresetIds => presetIds;

    public string? ReasonText => reasonText;

    public string? Header => header;

    public string? HeaderDescription => headerDescription;

    public long UniverseId { get; set; } = universeId;

    public Action<Dictionary<long, CharacterInfo>> SelectionDone => selectionDone;

    public Action? OnCancelled => onCancelled;

    /// <summary>Its owner has locked or deleted it since it was listed, so that somebody else has to be chosen.</summary>
    public void Refuse(CharacterInfo character) => CharacterRefused?.Invoke(character);
}
