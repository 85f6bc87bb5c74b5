/*
 * A grid of tiles that grows on demand and is reused by each setup. SetupGrid copies the template
 * until there are enough tiles, fills one for each character and hides the rest. A click goes from
 * the tile's button through its Clicked event to the panel's CharacterClicked.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.AvatarPage;

/// <summary>A tile for each character, and a last one that adds another.</summary>
public sealed class UmaAvatarPanel : Component
{
    [Expected] private Transform _contentView = null!;
    [Expected] private UmaAvatarView _tileTemplate = null!;
    [Expected] private Button _addCharacterButton = null!;

    /// <summary>
    /// Never shrinks; surplus tiles stay hidden at the end until there are more characters again.
    /// </summary>
    private readonly List<UmaAvatarView> _avatarViews = [];

    public event Action<CharacterInfo>? CharacterClicked;

    public event Action? AddCharacterClicked;

    public void SetupGrid(CharacterInfo[] characters, Func<long, bool> isMain)
    {
        while (_avatarViews.Count < characters.Length)
        {
            var view = _tileTemplate.SceneObject.Copy(_contentView).GetComponent<UmaAvatarView>()!;
            // Attached once for each tile. The tile sends the character it holds when clicked, so
            // reuse needs no new handler.
            view.Clicked += character => CharacterClicked?.Invoke(character);
            _avatarViews.Add(view);
        }

        foreach (var (index, view) in _avatarViews.Index())
        {
            // With five tiles and three characters, tiles 0 to 2 are filled and tiles 3 and 4 are
            // hidden.
            view.SetActive(index < characters.Length);
            if (index < characters.Length) view.Setup(characters[index], isMain(characters[index].Id));
        }

        // New copies land at the end of the content, so the add button has to be moved behind them
        // again.
        _addCharacterButton.Transform.SetAsLastSibling();
    }

    protected override void OnCreated() => _addCharacterButton.OnClick += () => AddCharacterClicked?.Invoke();
}

public sealed class UmaAvatarView : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Label _displayText = null!;
    [Expected] private CharacterPicture _picture = null!;
    [Expected] private SceneObject _inUseMarker = null!;

    [Inject] private AvatarPageLocalization _localization = null!;

    private CharacterInfo _character = null!;

    public event Action<CharacterInfo>? Clicked;

    public void Setup(CharacterInfo character, bool isInUse)
    {
        _character = character;
        _displayText.Text = string.IsNullOrWhiteSpace(character.Name) ? _localization.Unnamed : character.Name;
        _inUseMarker.SetActive(isInUse);
        _picture.Show(character);
    }

    protected override void OnCreated() => _button.OnClick += () => Clicked?.Invoke(_character);
}
