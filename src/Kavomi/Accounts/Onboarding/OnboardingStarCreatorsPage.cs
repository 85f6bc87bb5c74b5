using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnboardingStarCreatorsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnboardingStarCreatorsPage;

    public Action? OnContinueButtonClick { get; init; }
}

/// <summary>Proposes some popular creators of the user's country. All are to be followed unless he says otherwise.</summary>
public sealed class OnboardingStarCreatorsPage : GenericPage<OnboardingStarCreatorsPageArgs>
{
    private const int CREATOR_COUNT = 5;

    [Expected] private FollowStarCreatorView[] _creatorViews = [];
    [Expected] private ProgressButton _continueButton = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private ISocialRavura _ravura = null!;

    private FollowStarCreatorModel[] _creators = [];

    public override PageId Id => PageId.OnboardingStarCreatorsPage;

    protected override void OnInit(PageManager pageManager)
    {
        _continueButton.OnClick += () => _continueButton.Run(FollowMarked);
        _states.RetryRequested += () => LoadCreators(OpenPageArgs);
    }

    protected override void OnDisplayStart(OnboardingStarCreatorsPageArgs args)
    {
        Show([]);
        base.OnDisplayStart(args);
        LoadCreators(args);
    }

    private async void LoadCreators(OnboardingStarCreatorsPageArgs args)
    {
        _states.Show(ContentState.Loading);
        var result = await _ravura.GetStarCreatorsInYourCountry();
        if (!IsShowing(args)) return;

        _states.Show(result.IsSuccess ? ContentState.Content : ContentState.Failed);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "The star creators did not load.");
        if (!result.IsSuccess) return;

        var creators = result.Profiles.Take(CREATOR_COUNT).Where(profile => profile.MainCharacter is not null);
        Show([.. creators.Select(profile => new FollowStarCreatorModel(profile))]);
    }

    private void Show(FollowStarCreatorModel[] creators)
    {
        _creators = creators;
        for (var i = 0; i < _creatorViews.Length; i++)
        {
            _creatorViews[i].SceneObject.SetActive(i < creators.Length);
            if (i < creators.Length) _creatorViews[i].Initialize(creators[i]);
        }
    }

    private async Task FollowMarked()
    {
        var args = OpenPageArgs;
        await Task.WhenAll(_creators.Where(creator => creator.IsMarkedToFollow).Select(creator => _ravura.StartFollow(creator.GroupId)));
        if (IsShowing(args)) args.OnContinueButtonClick?.Invoke();
    }
}

public sealed class FollowStarCreatorModel(Profile profile)
{
    public long GroupId => profile.MainGroupId;

    public string Nickname => profile.NickName;

    public int Followers => profile.KPI.FollowersCount;

    public UserPortraitModel PortraitModel { get; } = UserPortraitModel.Of(profile, Resolution._128x128);

    public bool IsMarkedToFollow { get; private set; } = true;

    public void MarkToFollow(bool isMarked) => IsMarkedToFollow = isMarked;
}

/// <summary>A tap on the card marks the creator, or takes the mark away.</summary>
public sealed class FollowStarCreatorView : Component
{
    [Expected] private UserPortraitView _portraitView = null!;
    [Expected] private Label _usernameText = null!;
    [Expected] private Label _followersText = null!;
    [Expected] private SceneObject _selectedIndicator = null!;
    [Expected] private SceneObject _notSelectedIndicator = null!;
    [Expected] private Button _button = null!;

    [Inject] private OnBoardingLocalization _localization = null!;

    private FollowStarCreatorModel? _model;

    public void Initialize(FollowStarCreatorModel model)
    {
        _model = model;
        _usernameText.Text = model.Nickname;
        _followersText.Text = string.Format(_localization.FollowersCounterFormat, model.Followers.ToShortenedString());
        _portraitView.Initialize(model.PortraitModel);
        Refresh();
    }

    protected override void OnCreated() => _button.OnClick += () =>
    {
        _model!.MarkToFollow(!_model.IsMarkedToFollow);
        Refresh();
    };

    private void Refresh()
    {
        _selectedIndicator.SetActive(_model!.IsMarkedToFollow);
        _notSelectedIndicator.SetActive(!_model.IsMarkedToFollow);
    }
}
