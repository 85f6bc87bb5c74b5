/*
 * Forwards taps on a button to the OnClick of a subclass, which navigates through the injected
 * PageManager. The subscription lasts only while the component is enabled.
 */
using Navigation.Core;

namespace UIManaging.Common;

/// <summary>A button that leads to another page.</summary>
public abstract class ButtonBase : Component
{
    [Expected] private Button _button = null!;

    public bool Interactable { get => _button.Interactable; set => _button.Interactable = value; }

    [Inject] protected PageManager Manager { get; private set; } = null!;

    protected override void OnEnabled() => _button.OnClick += OnClick;

    /// <summary>
    /// Undoes OnEnabled; otherwise each further enabling would add a handler, and one tap would run
    /// OnClick several times.
    /// </summary>
    protected override void OnDisabled() => _button.OnClick -= OnClick;

    protected abstract void OnClick();

    /// <inheritdoc cref="Selectable.Run"/>
    protected void Run(Func<Task> work) => _button.Run(work);

    /// <inheritdoc cref="Selectable.ForgetWork"/>
    protected void ForgetWork() => _button.ForgetWork();
}

/// <summary>Leads to the page before.</summary>
public sealed class BackButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveBack();
}
