namespace UIManaging.Pages.SeasonPage;

/// <summary>Says that the gems do not suffice for the levels.</summary>
public sealed class SeasonNoFundsPopup : Component
{
    [Expected] private Button _closeButton = null!;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnCreated() => _closeButton.OnClick += Hide;
}
