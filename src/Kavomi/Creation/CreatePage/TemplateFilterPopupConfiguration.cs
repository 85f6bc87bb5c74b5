namespace UIManaging.PopupSystem.Configurations;

/// <param name="charactersCount">None for any number.</param>
/// <param name="onClose">Gets the number that was chosen, null for any, or <see cref="CLOSED"/>.</param>
public sealed class TemplateFilterPopupConfiguration(int? charactersCount, Action<object?> onClose)
    : PopupConfiguration(PopupType.CharacterCountFilterPopup, onClose, null)
{
    public const int CLOSED = -1;

    public int? CharactersCount => charactersCount;
}
