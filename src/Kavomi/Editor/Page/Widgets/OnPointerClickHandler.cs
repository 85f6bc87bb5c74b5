namespace UIManaging.Pages.LevelEditor;

/// <summary>Tells of each click on its object.</summary>
public sealed class OnPointerClickHandler : Component, IPointerClickHandler
{
    public event Action? Click;

    public void OnPointerClick(PointerData pointer) => Click?.Invoke();
}
