using Extensions;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>Tells whoever is late for a challenge that the video won't take part, before it goes up.</summary>
public sealed class LateEntryPrompt(PopupManager popupManager) : IResolvable
{
    /// <returns>Whether the video is to go up all the same.</returns>
    public Task<bool> Confirm(TaskFullInfo? task)
    {
        if (task is null || !task.IsOver()) return Task.FromResult(true);

        var (answer, isConfirmed) = (new TaskCompletionSource<bool>(), false);
        popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = Terms.Current.Get("CHALLENGE_DEADLINE_PASSED"),
            Description = Terms.Current.Get("CHALLENGE_LATE_ENTRY"),
            YesButtonText = Terms.Current.Get("CHALLENGE_POST_ANYWAY"),
            NoButtonText = Terms.Current.Get("POPUP_CANCEL"),
            OnYes = () => isConfirmed = true,
            OnClose = _ => answer.TrySetResult(isConfirmed),
        });
        return answer.Task;
    }
}
