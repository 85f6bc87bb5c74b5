/*
 * Joins a feature switch with a list of states to decide whether an object shows. Derived controls
 * narrow this further by overriding ShouldBeActive.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>Shows its object in the listed states, provided that the server has its feature on.</summary>
public abstract class DynamicSettingsStateControl<TFeatureControl, TState> : StateListenerBase<TState>
    where TFeatureControl : class, IFeatureControl
{
    [Expected] protected TState[] ShouldBeActiveOnStates = [];

    [Inject] protected TFeatureControl FeatureControl = null!;

    public override void OnStateChanged(TState state) => SetActive(ShouldBeActive(state));

    protected override void OnInitialize()
    {
        // With the feature off it hides and never registers, so switching the feature on later
        // does not bring it back.
        if (FeatureControl.IsFeatureEnabled) StartListenToStateChanging();
        else SetActive(false);
    }

    protected virtual bool ShouldBeActive(TState nextState) =>
        FeatureControl.IsFeatureEnabled && ShouldBeActiveOnStates.Contains(nextState);

    protected void SetActive(bool isActive) => SceneObject.SetActive(isActive);
}
