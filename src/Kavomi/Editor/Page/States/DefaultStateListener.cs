/*
 * Registers as soon as it is initialized and sets its object's activity at each state it is told
 * of; registering alone changes nothing.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>Shows its object in the listed states only.</summary>
public abstract class DefaultStateListener<TState> : StateListenerBase<TState>
{
    [Expected] private TState[] _activeOnStates = [];

    public override void OnStateChanged(TState state) => SceneObject.SetActive(_activeOnStates.Contains(state));

    protected override void OnInitialize() => StartListenToStateChanging();
}

public sealed class LevelEditorDefaultStateListener : DefaultStateListener<LevelEditorState>;
