namespace UIManaging.Common;

/// <summary>A view that tells when the user has touched it.</summary>
public abstract class BaseInteractiveUI : Component
{
    public event Action? Interacted;

    protected virtual void OnUIInteracted() => Interacted?.Invoke();
}

/// <summary>Shows a model, and takes a new one at any time.</summary>
public abstract class BaseContextDataView<T> : BaseInteractiveUI, IContextInitializable<T>
{
    public T? ContextData { get; private set; }

    public bool IsInitialized { get; private set; }

    public void Initialize(T model)
    {
        if (ContextData is not null) CleanUp();

        ContextData = model;
        IsInitialized = true;
        OnInitialized();
    }

    public void CleanUp()
    {
        BeforeCleanup();
        ContextData = default;
        IsInitialized = false;
    }

    /// <summary>Whether an answer that was asked for this model still has a place here.</summary>
    protected bool IsShowing(T model) => !IsDestroyed && EqualityComparer<T>.Default.Equals(ContextData, model);

    protected abstract void OnInitialized();

    protected virtual void BeforeCleanup() { }

    protected override void OnDestroyed() => CleanUp();
}

/// <summary>A data view that is touched through its button.</summary>
public abstract class BaseContextDataButton<T> : BaseContextDataView<T>
{
    [Expected] protected Button _button = null!;

    protected override void OnEnabled() => _button.OnClick += OnUIInteracted;

    protected override void OnDisabled() => _button.OnClick -= OnUIInteracted;
}

/// <summary>A data view that is switched on and off.</summary>
public abstract class BaseContextToggle<T> : BaseContextDataView<T>
{
    [Expected] protected Toggle _toggle = null!;

    public event Action<bool>? ValueChanged;

    protected virtual void OnValueChanged(bool isOn) => ValueChanged?.Invoke(isOn);

    protected override void OnEnabled() => _toggle.OnValueChanged += OnValueChanged;

    protected override void OnDisabled() => _toggle.OnValueChanged -= OnValueChanged;
}
