namespace UIManaging.Common;

/// <summary>Watches one on/off state of a component, and tells each change through an event that documents can wire.</summary>
public abstract class BaseStateChangedEventEmitter<TTarget> : Component where TTarget : Component
{
    [Optional] public UIEvent<bool> StateChanged { get; set; } = new();

    [Expected] protected TTarget Target { get; private set; } = null!;

    protected override void OnEnabled() => Subscribe();

    protected override void OnDisabled() => Unsubscribe();

    protected virtual void Subscribe() { }

    protected virtual void Unsubscribe() { }

    protected virtual void OnStateChanged(bool isOn) => StateChanged.Invoke(isOn);
}

/// <summary>Tells when a button can be used, or no longer.</summary>
public sealed class ButtonInteractableStateChangedEventEmitter : BaseStateChangedEventEmitter<Button>
{
    private bool _interactable;

    public bool IsOn => Target.Interactable;

    protected override void OnUpdate()
    {
        if (_interactable != IsOn) OnStateChanged(_interactable = IsOn);
    }
}
