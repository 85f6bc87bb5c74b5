/*
 * Gives a task description two buttons that both just hide the popup; no text is set here, as that
 * is left to DescriptionPopup, and the configuration only sets its PopupType.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class TaskInfoConfiguration : InformationPopupConfiguration
{
    public TaskInfoConfiguration() => PopupType = PopupType.TaskInfo;
}

/// <summary>Tells what a task asks for.</summary>
public sealed class TaskInfoPopup : DescriptionPopup<TaskInfoConfiguration>
{
    [Expected] private Button _okButton = null!;
    [Expected] private Button _closeButton = null!;

    protected override void OnCreated()
    {
        _okButton.OnClick += Hide;
        _closeButton.OnClick += Hide;
    }
}
