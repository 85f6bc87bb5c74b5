using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The face of a character in the scene. It is loaded when it is first seen, and only when the character is another one.</summary>
public sealed class CharacterPortrait : Component
{
    [Expected] private ThumbnailLoader _thumbnail = null!;

    private CharacterFullInfo? _character;

    public void Show(CharacterFullInfo? character)
    {
        _character = character;
        if (IsActiveAndEnabled) OnEnabled();
    }

    protected override void OnEnabled()
    {
        if (_character?.Id == _thumbnail.ContextData?.Id) return;

        if (_character is null) _thumbnail.CleanUp();
        else _thumbnail.Initialize(_character.ToCharacterInfo());
    }
}
