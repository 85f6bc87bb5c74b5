/*
 * Keeps an open flag for a view and raises an event at each call; the flag changes first, so a
 * handler that reads it sees the new state.
 */
namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Tells whoever cares whether the dress-up view is open.</summary>
public sealed class UmaLevelEditorPanelModel
{
    public event Action? PanelOpened;

    public event Action? PanelClosed;

    public bool IsPanelOpened { get; private set; }

    public void OnPanelOpened()
    {
        IsPanelOpened = true;
        PanelOpened?.Invoke();
    }

    public void OnPanelClosed()
    {
        IsPanelOpened = false;
        PanelClosed?.Invoke();
    }
}
