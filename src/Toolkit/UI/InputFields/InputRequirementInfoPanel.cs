/*
 * Mirrors the state of one InputRequirement as a picture and a text colour. It shows the present
 * state on initialisation, then follows the change event until clean-up.
 */
using Common.Collections;

namespace UIManaging.Common.InputFields.Requirements;

/// <summary>The picture for each state of a requirement.</summary>
public class RequirementValidationStatesDictionary : SerializedDictionary<RequirementValidationState, Graphic>;

/// <summary>Shows beside a field whether its text keeps a rule.</summary>
public class InputRequirementInfoPanel : BaseContextPanel<InputRequirement>
{
    [Expected] private Label _text = null!;
    [Optional] private Color _validColor = new(0.75f, 0.75f, 0.75f);
    [Optional] private Color _invalidColor = new(0.96f, 0.17f, 0.43f);
    [Optional] private RequirementValidationStatesDictionary _validationStatesMap = new();

    protected override void OnInitialized()
    {
        // The event is raised only on a change, so the state that already holds has to be shown by
        // hand.
        ShowState(ContextData!.ValidationState);
        ContextData!.ValidationStateChanged += ShowState;
    }

    protected override void BeforeCleanUp() => ContextData!.ValidationStateChanged -= ShowState;

    private void ShowState(RequirementValidationState state)
    {
        foreach (var graphic in _validationStatesMap.Values) graphic.SceneObject.SetActive(false);
        // A state without a picture leaves them all hidden and the text in its former colour.
        if (!_validationStatesMap.TryGetValue(state, out var shown)) return;

        shown.SceneObject.SetActive(true);
        // Idle and InProgress get the valid colour too, if they have a picture.
        _text.Color = state == RequirementValidationState.Invalid ? _invalidColor : _validColor;
    }
}
