/*
 * Each display makes a new model from the page arguments and lets the view await its GetAvatar
 * behind a loading state. Success brings the backdrop and the confirm button; an exception leads
 * to the failed state, whose retry takes the same way again. Confirming reads the character from
 * the model, closes the view and hands the character to the callback in the arguments.
 */
using Modules.KavomiUMA;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>The avatar made from a selfie waves at the user, who keeps it or tries again.</summary>
public sealed class AvatarPreviewPage : GenericPage<AvatarPreviewArgs>
{
    [Expected] private AvatarDisplayView _avatarDisplayView = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _retakeButton = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private ContentStates _states = null!;

    /// <summary>Shines behind the avatar for a moment; the scene has it.</summary>
    [Optional] private SceneObject? _backdrop;

    [Inject] private AvatarHelper _avatarHelper = null!;

    private AvatarDisplaySelfieModel _model = null!;

    public override PageId Id => PageId.AvatarPreview;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += () => OpenPageArgs.OnBackButtonClicked?.Invoke();
        _retakeButton.OnClick += () => OpenPageArgs.OnBackButtonClicked?.Invoke();
        _confirmButton.OnClick += Confirm;
        _states.RetryRequested += ShowAvatar;
    }

    protected override void OnDisplayStart(AvatarPreviewArgs args)
    {
        base.OnDisplayStart(args);
        ShowAvatar();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _avatarDisplayView.Close();
        _backdrop?.SetActive(false);
        base.OnHidingBegin(onComplete);
    }

    private async void ShowAvatar()
    {
        var args = OpenPageArgs;
        _model = new AvatarDisplaySelfieModel(_avatarHelper, args.Json, args.Gender!.Id);
        // GetCharacter needs a finished avatar, so confirming stays off until ShowAsync has
        // returned true.
        _confirmButton.Interactable = false;
        _states.Show(ContentState.Loading);
        try
        {
            if (!await _avatarDisplayView.ShowAsync(_model.GetAvatar, _model.GenderId)) return;

            _states.Show(ContentState.Content);
            _backdrop?.SetActive(true);
            _confirmButton.Interactable = true;
        }
        catch (Exception exception)
        {
            Log.Warning($"No avatar could be made from the selfie: {exception}");
            // The arguments were taken before the await, so a late failure does not cover what the
            // page shows for newer ones.
            if (IsShowing(args)) _states.Show(ContentState.Failed);
        }
    }

    /// <summary>The editor comes next, and needs the room.</summary>
    private void Confirm()
    {
        // Has to come before Close, because the recipe is read from the avatar while it still
        // exists.
        var character = _model.GetCharacter();
        _confirmButton.Interactable = false;
        _avatarDisplayView.Close();
        OpenPageArgs.OnCharacterConfirmed?.Invoke(character);
    }
}
