namespace UIManaging.Pages.LevelEditor;

/// <summary>Connects every state listener on and below its object. The feature controls must have their settings by then.</summary>
public abstract class SceneStateListenersInitializer<TState> : Component
{
    [Inject] private IStateChangeEventsSource<TState> _stateChangeEventsSource = null!;

    public void Initialize()
    {
        foreach (var listener in GetComponentsInChildren<StateListenerBase<TState>>(includeInactive: true))
            listener.Initialize(_stateChangeEventsSource);
    }
}

public sealed class LevelEditorStateListenersInitializer : SceneStateListenersInitializer<LevelEditorState>;
