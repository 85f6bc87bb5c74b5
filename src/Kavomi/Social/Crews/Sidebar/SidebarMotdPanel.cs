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

    /// <summary>Without changes, the field holds this.</summary>
    private string _posted = "";
    private (long? CrewId, long? UserId) _writer;

    public void Clear() => _input.Text = "";

    public void Refuse() => _snackBarHelper.ShowInformationSnackBar(_texts.EditAccessRestrictedSnackbarMessage);

    public void Save() => _saveButton.Run(async () =>
    {
        var message = _input.Text;
        if (!await _validator.ValidateTextContent(message)) return;

        await _crewService.UpdateMotD(message);
        if (_crewService.Model?.MessageOfDay == message) _posted = message;
    });

    /// <summary>What an admin has begun to write stays, whatever he looks at meanwhile and whoever changes the crew.</summary>
    protected override void OnInitialized()
    {
        var isAdmin = _input.Interactable = _crewService.LocalUserIsAdmin;
        _buttons.SetActive(isAdmin);
        _readOnlyCover.SetActive(!isAdmin);

        var writer = (ContextData!.Id, _crewService.LocalUserMemberData?.Group.Id);
        if (isAdmin && writer == _writer && _input.Text != _posted) return;

        _input.SetTextWithoutNotify(ContextData.MessageOfDay ?? "");
        (_posted, _writer) = (_input.Text, writer);
    }

    /// <summary>An emptied field holds nothing to keep, and would hide the message that stands.</summary>
    protected override void OnEnabled()
    {
        if (_input.Text.Length == 0) _input.SetTextWithoutNotify(_posted);
    }
}
