namespace UIManaging.Pages.LevelEditor;

/// <param name="Steps">Those that take part, in no order.</param>
/// <param name="InitialState">Where the flow begins.</param>
public sealed record EditingFlowModel(LevelEditorState[] Steps, LevelEditorState InitialState);

/// <summary>
/// A component inside the editor's page that leads the user through the steps before recording, and sets the page's state.
/// </summary>
public interface IEditingStepsFlow
{
    /// <summary>The user went back from the first step.</summary>
    event Action? ExitRequested;

    bool IsInitialized { get; }

    Task InitializeAsync(EditingFlowModel editingFlowModel);

    void CleanUp();
}
