/*
 * Shows one suggestion and carries out the user's answer to it. A tap on the delete or action
 * button goes through FadeOut, which marks the model as leaving and keeps the follow-up in
 * _onFaded until the fade ends or the card is disabled. The leaving flag lives in the model, so a
 * card that is given another suggestion shows that one's own state through Restore.
 */
using Common;
using Engine.Tweens;
using Extensions;
using Modules.SocialActions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Home;

/// <summary>One suggestion. It fades away when the user follows or dismisses it.</summary>
public sealed class SocialActionCard : BaseContextDataView<SocialActionCardModel>
{
    private const double FADE_SECONDS = 1 / 3.0;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private Image _background = null!;
    [Expected] private Button _deleteButton = null!;
    [Expected] private List<RichTextLinkHandler> _linkHandlers = [];
    [Expected] private Button _headerButton = null!;
    [Expected] private UserPortrait _userPortrait = null!;
    [Expected] private SceneObject _templateThumbnail = null!;
    [Expected] private Label _header = null!;
    [Expected] private Label _description = null!;
    [Expected] private Label _message = null!;
    [Expected] private Button _performActionButton = null!;
    [Expected] private Label _performActionLabel = null!;
    [Expected] private Icon _performActionIcon = null!;

    [Inject] private PageManager _pageManager = null!;

    private readonly LatestAttempt _portraitLoading = new();
    /// <summary>
    /// Set only between a tap and its follow-up. Whoever takes it clears the field first, so one
    /// tap is not carried out twice.
    /// </summary>
    private Action? _onFaded;

    protected override void OnCreated()
    {
        _deleteButton.OnClick += Dismiss;
        _performActionButton.OnClick += Perform;
        _headerButton.OnClick += () => ContextData?.HeaderButtonClick();
        foreach (var handler in _linkHandlers) handler.HyperlinkHandled += OpenMentioned;
    }

    protected override void OnEnabled() => Restore();

    /// <summary>
    /// The list may need the card for another suggestion before it has faded. Only who leaves the page takes back the tap.
    /// </summary>
    protected override void OnDisabled()
    {
        MotionRunner.KillAllOf(_canvasGroup);
        if (_onFaded is not { } onFaded) return;

        _onFaded = null;
        // An active parent means that only this card was switched off: the tap counts, and its
        // follow-up is posted rather than run inside OnDisabled. Otherwise the flag is cleared, so
        // the suggestion can be used again.
        if (Transform.Parent!.SceneObject.IsActiveInHierarchy) World.Current.MainThread.Post(onFaded);
        else ContextData!.IsLeaving = false;
    }

    protected override void OnInitialized()
    {
        var model = ContextData!;
        // BeforeCleanup takes the handler off again; otherwise a model that outlives its card
        // would restore a card that shows something else.
        model.CameBack += Restore;
        Restore();
        _background.Color = Look.Current.GetColor(model.Background);
        _header.Text = model.Header;
        _description.Text = model.Description;
        _message.Text = model.Message;
        _performActionLabel.Text = model.PerformActionLabel;
        _performActionIcon.Symbol = model.PerformActionIcon;
        _userPortrait.SceneObject.SetActive(model.ThumbnailProfile is not null);
        _templateThumbnail.SetActive(model.ThumbnailProfile is null);
        if (model.ThumbnailProfile is { MainCharacter: not null } profile)
            _userPortrait.LoadAndShow(profile, Resolution._128x128, _portraitLoading.Begin());
    }

    protected override void BeforeCleanup()
    {
        ContextData?.CameBack -= Restore;
        _portraitLoading.Cancel();
        if (_userPortrait != null) _userPortrait.CleanUp();
    }

    private void Dismiss() => FadeOut(model => model.DeleteAction?.Invoke(model.RecommendationId, model.ActionId));

    /// <summary>
    /// With MarkInstantlyAsDone the suggestion is reported before the action runs. Otherwise the
    /// model stays leaving until the action's callbacks report it or bring it back, or until
    /// ComesBackAtOnce does so right after Execute.
    /// </summary>
    private void Perform() => FadeOut(model =>
    {
        if (model.MarkInstantlyAsDone) model.ReportDone();
        model.SocialAction.Execute();
        if (model.ComesBackAtOnce) model.ComeBack();
    });

    private void Restore()
    {
        var isLeaving = ContextData is { IsLeaving: true };
        (_canvasGroup.Alpha, _canvasGroup.Interactable) = (isLeaving ? 0 : 1, !isLeaving);
    }

    /// <summary>Further taps do nothing meanwhile.</summary>
    private void FadeOut(Action<SocialActionCardModel> onComplete)
    {
        if (ContextData is not { IsLeaving: false } model) return;

        model.IsLeaving = true;
        _canvasGroup.Interactable = false;
        // The closure keeps the model that was tapped, since ContextData may be another suggestion
        // by the time it runs.
        _onFaded = () => onComplete(model);
        _canvasGroup.FadeTo(0, FADE_SECONDS).With(Ease.Linear).OnComplete(() =>
        {
            var onFaded = _onFaded;
            _onFaded = null;
            onFaded?.Invoke();
        }).Play();
    }

    /// <summary>The link of a mention ends in the user's group id.</summary>
    private void OpenMentioned(string id, string text)
    {
        // Takes the second part between colons: "a:42" opens group 42, while an id without a colon
        // or with no number there is ignored.
        if (id.Split(':') is [_, var number, ..] && long.TryParse(number, out var groupId))
            _pageManager.MoveNext(new UserProfileArgs(groupId, nickname: null));
    }
}
