using Navigation.Args;

namespace UIManaging.Pages.LevelEditor;

/// <summary>One way of answering the exit button. It ends with a request to the page model: exit, start over, or cancelled.</summary>
public interface IExitButtonClickHandler
{
    ExitButtonBehaviour ExitButtonBehaviour { get; }

    /// <summary>Completes when the user has been asked, not when he has answered.</summary>
    Task HandleClickAsync();
}
