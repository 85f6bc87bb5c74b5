/*
 * Fills one row of the universe popup. Init looks for a character of the user that is the main one
 * of some race in the universe, and that one result decides the pictures and which of the two
 * buttons is seen. Init adds click handlers, so it is run once for each copied row.
 */
using Extensions;
using Modules.CharacterManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A universe with the user's main character in it.</summary>
public sealed class IPItem : Component
{
    [Expected] private ThumbnailLoader _avatarImage = null!;
    [Expected] private ThumbnailLoader _logoImage = null!;
    [Expected] private Label _name = null!;
    [Expected] private Button _useButton = null!;
    [Expected] private Button _createButton = null!;

    [Inject] private CharacterManager _characterManager = null!;

    public void Init(Universe universe, Action onUseClicked, Action onCreateClicked)
    {
        // A lazy query: the races are looked up again for each character tested.
        var mainIds = universe.Races.Select(race => _characterManager.RaceMainCharacters.GetValueOrDefault(race.RaceId));
        var character = _characterManager.UserCharacters?.FirstOrDefault(known => mainIds.Contains(known.Id));
        _name.Text = universe.Name;
        // Without a character the universe itself fills this picture, so the logo is hidden.
        _avatarImage.Initialize((IThumbnailOwner?)character ?? universe);
        _logoImage.SetActive(character is not null);
        if (character is not null) _logoImage.Initialize(universe);
        _useButton.SetActive(character is not null);
        _createButton.SetActive(character is null);
        _useButton.OnClick += onUseClicked;
        _createButton.OnClick += onCreateClicked;
    }
}
