/*
 * Turns a button's usable state into a look. The base class listens to an emitter while enabled
 * and passes the state to Apply, which subclasses use to switch objects on and off or to recolour
 * graphics.
 */
namespace UIManaging.Common;

/// <summary>Gives a button another look while it cannot be used.</summary>
public abstract class InteractableSwap : Component
{
    [Expected] private ButtonInteractableStateChangedEventEmitter _eventEmitter = null!;

    protected override void OnEnabled()
    {
        _eventEmitter.StateChanged += Apply;
        // The emitter tells only of changes, so the state at this moment has to be fetched.
        Apply(_eventEmitter.IsOn);
    }

    protected override void OnDisabled() => _eventEmitter.StateChanged -= Apply;

    protected abstract void Apply(bool isOn);
}

public sealed class MultiSceneObjectSwap : InteractableSwap
{
    [Optional] private SceneObject[] _isOnSceneObjects = [];
    [Optional] private SceneObject[] _isOffSceneObjects = [];

    protected override void Apply(bool isOn)
    {
        // An object in both lists follows the second, which is written last.
        foreach (var shown in _isOnSceneObjects) shown.SetActive(isOn);
        foreach (var shown in _isOffSceneObjects) shown.SetActive(!isOn);
    }
}

public sealed class MultiTargetColorSwap : InteractableSwap
{
    [Expected] private List<ColorSwapTarget> _colorSwapTargets = [];

    protected override void Apply(bool isOn)
    {
        foreach (var swap in _colorSwapTargets) swap.Target.Color = isOn ? swap.IsOnColor : swap.IsOffColor;
    }

    public sealed class ColorSwapTarget
    {
        [Expected] public Graphic Target { get; set; } = null!;

        /// <summary>
        /// Replaces the graphic's own colour, so without a setting here the usable state makes it
        /// white.
        /// </summary>
        [Optional] public Color IsOnColor { get; set; } = Color.WHITE;

        [Optional] public Color IsOffColor { get; set; } = new(0.5f, 0.5f, 0.5f);
    }
}
