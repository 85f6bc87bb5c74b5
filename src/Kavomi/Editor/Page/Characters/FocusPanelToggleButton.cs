using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The folded focus panel: shows who is in focus. Unfolded, it is the button that folds it again.</summary>
public sealed class FocusPanelToggleButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private SceneObject _thumbnailContainer = null!;
    [Expected] private SceneObject _foldIcon = null!;
    [Expected] private SceneObject _defaultThumbnail = null!;
    [Expected] private CharacterPortrait _customThumbnail = null!;

    private Action? _listener;

    public void SetListener(Action listener) => _listener = listener;

    /// <param name="character">Null for the group.</param>
    public void UpdateThumbnail(CharacterFullInfo? character)
    {
        _defaultThumbnail.SetActive(character is null);
        _customThumbnail.SetActive(character is not null);
        _customThumbnail.Show(character);
    }

    public void SetBackground(bool isCollapsed)
    {
        _thumbnailContainer.SetActive(isCollapsed);
        _foldIcon.SetActive(!isCollapsed);
    }

    protected override void OnCreated() => _button.OnClick += () => _listener?.Invoke();
}
