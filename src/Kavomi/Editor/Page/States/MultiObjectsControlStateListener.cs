/*
 * Switches a whole list of objects together at each state change, where other listeners switch
 * only their own object.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>Shows several objects in the listed states only.</summary>
public sealed class MultiObjectsControlStateListener : StateListenerBase<LevelEditorState>
{
    [Optional] private SceneObject[] _targets = [];
    [Expected] private LevelEditorState[] _activeOnStates = [];

    public override void OnStateChanged(LevelEditorState state)
    {
        var isActive = _activeOnStates.Contains(state);
        foreach (var target in _targets)
        {
            // A missing entry is logged and passed over, so the remaining objects still follow the
            // state.
            if (target == null) Log.Warning($"{Name}/MultiObjectsControlStateListener : Missed object in the list");
            else target.SetActive(isActive);
        }
    }

    protected override void OnInitialize()
    {
        if (_targets.Length > 0) StartListenToStateChanging();
    }
}
