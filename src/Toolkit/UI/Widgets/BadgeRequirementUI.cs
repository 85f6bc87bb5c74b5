namespace UIManaging.Common;

/// <summary>Says from which level on something can be had.</summary>
public sealed class BadgeRequirementUI : Component
{
    [Expected] private SceneObject _levelRequirement = null!;
    [Expected] private Label _levelText = null!;

    public void SetLevelRequirement(long level)
    {
        _levelRequirement.SetActive(true);
        _levelText.Text = level.ToString();
    }
}
