using Modules.ContentModeration;
using Modules.Crew;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews.Sidebar;

/// <summary>The message of the day: admins write it, the others read it.</summary>
public sealed class SidebarMotdPanel : CrewTabContent
{
    [Expected] private InputField _input = null!;
    [Expected] private SceneObject _buttons = null!;
    [Expected] private ProgressButton _saveButton = null!;
    [Expected] private SceneObject _readOnlyCover = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private TextContentValidator _validator = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private bool _isFilled;

    public void Clear() => _input.Text = "";

    public void Refuse() => _snackBarHelper.ShowInformationSnackBar(_texts.EditAccessRestrictedSnackbarMessage);

    public void Save() => _saveButton.Run(async () =>
    {
        var message = _input.Text;
        if (await _validator.ValidateTextContent(message)) await _crewService.UpdateMotD(message);
    });

    /// <summary>A refresh of the crew leaves alone what an admin is typing.</summary>
    protected override void OnInitialized()
    {
        var isAdmin = _input.Interactable = _crewService.LocalUserIsAdmin;
        _buttons.SetActive(isAdmin);
        _readOnlyCover.SetActive(!isAdmin);
        if (!isAdmin || !_isFilled) _input.SetTextWithoutNotify(ContextData!.MessageOfDay ?? "");
        _isFilled = true;
    }

    protected override void OnDisabled() => _isFilled = false;
}
