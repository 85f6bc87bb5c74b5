namespace UIManaging.Pages.LevelEditor;

/// <summary>Counts once, until the user has decided to stay or the editor opens again.</summary>
public sealed class LevelEditorExitButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;

    public void Press()
    {
        if (!IsActiveAndEnabled || !_button.Interactable) return;

        _button.Interactable = false;
        _pageModel.OnExitButtonClicked();
    }

    protected override void OnCreated()
    {
        _button.OnClick += Press;
        _pageModel.ExitCancelled += EnableButton;
    }

    protected override void OnEnabled() => EnableButton();

    private void EnableButton() => _button.Interactable = true;
}
