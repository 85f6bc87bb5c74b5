using Modules.SignUp;

namespace UIManaging.Pages.OnBoardingPage;

public enum UsernameRequirementStatus
{
    Idle = 0,
    Correct = 1,
    Incorrect = 2,
    Loading = 3,
}

/// <summary>One rule for a name or password, and whether what is typed keeps it.</summary>
public sealed class RequirementField : Component
{
    [Optional] public RequirementType Type { get; private set; }

    [Expected] private Label _description = null!;
    [Expected] private SceneObject _iconIdle = null!;
    [Expected] private SceneObject _iconCorrect = null!;
    [Expected] private SceneObject _iconIncorrect = null!;
    [Expected] private SceneObject _iconLoading = null!;
    [Expected] private Color _normalColor;
    [Expected] private Color _incorrectColor;

    public void UpdateStatus(UsernameRequirementStatus status)
    {
        _description.Color = status == UsernameRequirementStatus.Incorrect ? _incorrectColor : _normalColor;
        _iconIdle.SetActive(status == UsernameRequirementStatus.Idle);
        _iconCorrect.SetActive(status == UsernameRequirementStatus.Correct);
        _iconIncorrect.SetActive(status == UsernameRequirementStatus.Incorrect);
        _iconLoading.SetActive(status == UsernameRequirementStatus.Loading);
    }
}
