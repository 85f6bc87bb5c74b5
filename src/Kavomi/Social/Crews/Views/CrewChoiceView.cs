using UIManaging.Common;

namespace UIManaging.Pages.Crews;

/// <summary>Without an action it cannot be chosen.</summary>
public sealed record CrewChoice(string Title, bool IsChosen, Action? Choose);

/// <summary>One of several answers: a language, a role, who may join.</summary>
public sealed class CrewChoiceView : BaseContextDataView<CrewChoice>
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private Label _label = null!;
    [Expected] private SceneObject _mark = null!;
    [Expected] private CanvasGroup _fadeGroup = null!;

    public void Tap()
    {
        if (ContextData is { IsChosen: false } choice) choice.Choose?.Invoke();
    }

    protected override void OnInitialized()
    {
        _label.Text = ContextData!.Title;
        _mark.SetActive(ContextData.IsChosen);
        _fadeGroup.Alpha = ContextData.Choose is null ? LOCKED_ALPHA : 1;
    }
}
