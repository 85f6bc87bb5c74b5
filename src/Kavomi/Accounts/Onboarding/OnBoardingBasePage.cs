using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>One question to a new user. Whoever opens the page decides what an answer leads to.</summary>
public abstract class OnBoardingBasePageArgs : PageArgs
{
    public string TitleText { get; init; } = "";

    public string DescriptionText { get; init; } = "";

    public Action? OnContinueButtonClick { get; init; }

    public Action? RequestMoveBack { get; init; }

    /// <summary>Called at each showing.</summary>
    public Action? DisplayStart { get; init; }

    /// <summary>For answers of two numbers, such as month and year.</summary>
    public Action<int, int>? RequestMoveNext { get; init; }

    /// <summary>Whether the user may go on; without it that never changes.</summary>
    public Func<bool>? InputCheckerFunction { get; init; }

    public bool ShowBackButton { get; init; } = true;
}

/// <summary>Title, description and the buttons that lead on and back.</summary>
public abstract class OnBoardingBasePage<T> : GenericPage<T> where T : OnBoardingBasePageArgs
{
    [Expected] private Button _backButton = null!;
    [Expected] private Label _titleText = null!;
    [Expected] private Label _descriptionText = null!;

    [Expected] public Button ContinueButton { get; private set; } = null!;

    /// <summary>While an answer is being stored the user can neither go on nor back.</summary>
    protected bool IsBusy
    {
        set => _backButton.Interactable = ContinueButton.Interactable = !value;
    }

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += () => OpenPageArgs.RequestMoveBack?.Invoke();
        ContinueButton.OnClick += OnContinueButtonClicked;
    }

    protected override void OnDisplayStart(T args)
    {
        base.OnDisplayStart(args);
        args.DisplayStart?.Invoke();
        (_titleText.Text, _descriptionText.Text) = (args.TitleText, args.DescriptionText);
        _backButton.SceneObject.SetActive(args.ShowBackButton);
        IsBusy = false;
        RefreshContinueButtonInteractivity();
    }

    /// <summary>One answer leads on once; the next showing takes the next.</summary>
    protected virtual void OnContinueButtonClicked()
    {
        ContinueButton.Interactable = false;
        OpenPageArgs.OnContinueButtonClick?.Invoke();
    }

    protected void RefreshContinueButtonInteractivity()
    {
        if (OpenPageArgs.InputCheckerFunction is { } canContinue) ContinueButton.Interactable = canContinue();
    }
}
