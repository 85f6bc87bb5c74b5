/*
 * Keeps which characters are chosen for which roles, and draws them as a row of slots. Initialize
 * sets the roles, and TryToggle is the way in and out for both the picker's cells and the slots
 * themselves. Each change redraws the row and then raises SelectionChanged, from which the popup
 * and the cells update themselves.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Remix;

/// <summary>The row of numbered slots, one for each role. They fill from the left, and close up when one is emptied.</summary>
public sealed class SelectedCharacters : Component
{
    [Expected] private ViewSpawner _slots = null!;

    /// <summary>
    /// A character's position here decides its role, and it holds no more entries than there are
    /// ids.
    /// </summary>
    private readonly List<CharacterInfo> _characters = [];
    private long[] _idsToReplace = [];

    public event Action? SelectionChanged;

    public bool IsComplete => _characters.Count == _idsToReplace.Length;

    public void Initialize(IEnumerable<long> ids)
    {
        _idsToReplace = [.. ids];
        _characters.Clear();
        Refresh();
    }

    /// <summary>From 1 on; 0 for a character that is in no slot.</summary>
    public int GetSlotNumber(CharacterInfo character) => _characters.FindIndex(chosen => chosen.Id == character.Id) + 1;

    /// <summary>Takes a chosen character out, and any other in.</summary>
    /// <returns>False when there is no room.</returns>
    public bool TryToggle(CharacterInfo character)
    {
        // Compared by id, so another instance of the same character takes it out too. With A, B
        // and C chosen, removing A moves B to slot 1 and C to slot 2.
        if (_characters.RemoveAll(chosen => chosen.Id == character.Id) == 0)
        {
            // Nothing has changed here, so no redraw and no event follow.
            if (IsComplete) return false;

            _characters.Add(character);
        }

        Refresh();
        return true;
    }

    /// <summary>
    /// Pairs by position: ids 7 and 9 with A and B chosen give 7 to A and 9 to B. Roles still open
    /// are left out, and a repeated id would throw.
    /// </summary>
    public Dictionary<long, CharacterInfo> GetOrderedCharacters() => _idsToReplace.Zip(_characters).ToDictionary();

    private void Refresh()
    {
        // One model for each role, with a null character where the slot is still empty.
        var slots = _idsToReplace.Select(
            (_, index) => new SelectedCharacterButtonModel(index + 1, _characters.ElementAtOrDefault(index), actor => TryToggle(actor)));
        _slots.Spawn<SelectedCharacterButtonModel, SelectedCharacterButton>(slots);
        SelectionChanged?.Invoke();
    }
}

public sealed record SelectedCharacterButtonModel(int Index, CharacterInfo? CharacterInfo, Action<CharacterInfo> OnClick);

public sealed class SelectedCharacterButton : BaseContextDataButton<SelectedCharacterButtonModel>
{
    [Expected] private ThumbnailLoader _image = null!;
    [Expected] private SceneObject _selectedMark = null!;
    [Expected] private Label _indexText = null!;

    protected override void OnInitialized()
    {
        var character = ContextData!.CharacterInfo;
        _indexText.Text = ContextData.Index.ToString();
        _selectedMark.SetActive(character is not null);
        if (character is not null) _image.Initialize(character);
    }

    protected override void OnUIInteracted()
    {
        // An empty slot ignores the tap; a filled one gives up its character.
        if (ContextData?.CharacterInfo is { } character) ContextData.OnClick(character);
    }
}
