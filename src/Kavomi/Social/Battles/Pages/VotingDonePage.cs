using Models;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Common.Portraits;
using UIManaging.Pages.PublishPage;

namespace UIManaging.Pages.StyleBattle;

public sealed class VotingDonePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.VotingDone;

    public required TaskFullInfo Task { get; init; }

    /// <summary>Take the place of the task's description.</summary>
    public List<string> DressCodes { get; init; } = [];

    public required Level CreatedLevel { get; init; }

    public required Profile User { get; init; }

    public Action? PublishStart { get; init; }

    public Action? MoveBack { get; init; }
}

/// <summary>The user's entry, ready to be sent in. Its video is rendered while this page shows.</summary>
public sealed class VotingDonePage : GenericPage<VotingDonePageArgs>
{
    [Expected] private TaskText _taskText = null!;
    [Expected] private Label _nicknameText = null!;
    [Expected] private UserPortraitView _userPortrait = null!;
    [Expected] private LevelThumbnail _levelThumbnail = null!;

    [Inject] private IPublishVideoPopupManager _popups = null!;

    public override PageId Id => PageId.VotingDone;

    public void GoBack() => OpenPageArgs.MoveBack?.Invoke();

    public void Publish() => OpenPageArgs.PublishStart?.Invoke();

    protected override void OnDisplayStart(VotingDonePageArgs args)
    {
        _taskText.Show(args.Task, args.DressCodes);
        _nicknameText.Text = RichInputFieldUtils.GetParsedText(args.User.NickName);
        _userPortrait.InitializeFromProfile(args.User);
        _levelThumbnail.Initialize(args.CreatedLevel);
        base.OnDisplayStart(args);
    }

    /// <summary>The next page is in the same scene, so the overlay of the rendering doesn't go with a scene's change.</summary>
    protected override void OnHidingBegin(Action? onComplete)
    {
        _popups.HideLoadingOverlay();
        _userPortrait.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}
