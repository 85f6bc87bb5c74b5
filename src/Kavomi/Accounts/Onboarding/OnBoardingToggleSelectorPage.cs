using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnBoardingToggleSelectorPageArgs : OnBoardingBasePageArgs
{
    public override PageId TargetPage => PageId.OnBoardingToggleSelectorPage;

    /// <summary>What can be chosen, at most as many as the page has toggles.</summary>
    public IReadOnlyList<string> Options { get; init; } = [];

    /// <summary>Gets the number of the chosen option, counted from 0.</summary>
    public Action<int>? SetValue { get; init; }

    public Action? OnAllTogglesUnselectedAction { get; init; }
}

/// <summary>Asks for one choice among a few.</summary>
public sealed class OnBoardingToggleSelectorPage : OnBoardingBasePage<OnBoardingToggleSelectorPageArgs>
{
    [Expected] private OnBoardingToggle[] _toggles = [];

    public override PageId Id => PageId.OnBoardingToggleSelectorPage;

    protected override void OnInit(PageManager pageManager)
    {
        base.OnInit(pageManager);
        foreach (var toggle in _toggles) toggle.Toggle.OnValueChanged += OnToggleValueChanged;
    }

    protected override void OnDisplayStart(OnBoardingToggleSelectorPageArgs args)
    {
        for (var i = 0; i < _toggles.Length; i++) _toggles[i].Show(args.Options.ElementAtOrDefault(i));
        base.OnDisplayStart(args);
    }

    private void OnToggleValueChanged(bool isOn)
    {
        var chosen = isOn ? Array.FindIndex(_toggles, toggle => toggle.Toggle.IsOn) : -1;
        if (chosen >= 0) OpenPageArgs.SetValue?.Invoke(chosen);
        else OpenPageArgs.OnAllTogglesUnselectedAction?.Invoke();
        RefreshContinueButtonInteractivity();
    }
}

/// <summary>An option that changes its colours when it is chosen.</summary>
public sealed class OnBoardingToggle : Component
{
    [Expected] public Toggle Toggle { get; private set; } = null!;

    [Expected] private Label _text = null!;
    [Expected] private Color _onColor;
    [Expected] private Color _offColor;
    [Expected] private Graphic[] _colorizeItems = [];

    /// <param name="option">Null hides the toggle.</param>
    public void Show(string? option)
    {
        SceneObject.SetActive(option is not null);
        _text.Text = option ?? "";
    }

    protected override void OnEnabled()
    {
        Toggle.OnValueChanged += Colorize;
        Colorize(Toggle.IsOn);
    }

    protected override void OnDisabled() => Toggle.OnValueChanged -= Colorize;

    private void Colorize(bool isOn)
    {
        foreach (var item in _colorizeItems) item.Color = isOn ? _onColor : _offColor;
    }
}
