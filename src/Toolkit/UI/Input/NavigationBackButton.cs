namespace Modules.InputHandling;

/// <summary>A button that the back key presses too, for as long as it can be seen.</summary>
public sealed class NavigationBackButton : Component
{
    [Expected] private Button _button = null!;

    [Inject(IsOptional = true)] private IBackButtonEventHandler? _backButtonEventHandler;

    protected override void OnEnabled() => _backButtonEventHandler?.AddButton(SceneObject, _button.Click, persistent: true);

    protected override void OnDisabled() => _backButtonEventHandler?.RemoveButton(SceneObject);
}
