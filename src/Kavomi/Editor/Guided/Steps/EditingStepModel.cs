namespace UIManaging.Pages.LevelEditor;

/// <summary>One step of the guided flow: its presenter asks for a move here, and the flow's controller listens.</summary>
public sealed class EditingStepModel(LevelEditorState state)
{
    public event Action? MoveBack;

    public event Action? MoveNext;

    /// <summary>Asks for the recording step alone.</summary>
    public event Action? MoveToDefault;

    public event Action<bool>? FirstInFlowChanged;

    public LevelEditorState State => state;

    /// <summary>Set once the user has asked to leave the editor from this step.</summary>
    public bool IsExiting { get; set; }

    public bool IsFirstInFlow
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            FirstInFlowChanged?.Invoke(value);
        }
    }

    public void MoveBackAction() => MoveBack?.Invoke();

    public void MoveNextAction() => MoveNext?.Invoke();

    public void MoveToDefaultAction() => MoveToDefault?.Invoke();
}
