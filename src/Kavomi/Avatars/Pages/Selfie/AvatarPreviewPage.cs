using Engine.Avatars;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.PhotoBooth;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.UmaEditorPage.Ui;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>The avatar made from a selfie waves at the user, who keeps it or tries again.</summary>
public sealed class AvatarPreviewPage : GenericPage<AvatarPreviewArgs>
{
    private const string WAVE_TRIGGER = "Wave";
    private const string WAVE_CLIP = "body_Std_Wave_v2";

    [Expected] private RectTransform _characterViewRect = null!;
    [Expected] private SceneObject _loadingScreen = null!;
    [Expected] private SceneObject _confetti = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _retakeButton = null!;
    [Expected] private Button _confirmButton = null!;

    [Inject] private UMACharacterEditorRoom _editorRoom = null!;
    [Inject] private RoomAnimations _animations = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AvatarSelfiePageLocalization _localization = null!;

    private AvatarDisplaySelfieModel? _model;

    public override PageId Id => PageId.AvatarPreview;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += () => OpenPageArgs.OnBackButtonClicked?.Invoke();
        _retakeButton.OnClick += () => OpenPageArgs.OnBackButtonClicked?.Invoke();
        _confirmButton.OnClick += Confirm;
    }

    protected override async void OnDisplayStart(AvatarPreviewArgs args)
    {
        base.OnDisplayStart(args);
        var model = _model = new AvatarDisplaySelfieModel(_avatarHelper, args.Json, args.Gender!.Id);
        _confirmButton.Interactable = false;
        _confetti.SetActive(false);
        _loadingScreen.SetActive(true);
        try
        {
            var avatar = await model.GetAvatar();
            if (this != null && model == _model) Show(avatar, model.GenderId);
            else avatar.SceneObject.Destroy();
        }
        catch (Exception exception)
        {
            Log.Warning($"No avatar could be made from the selfie: {exception}");
            _snackBarHelper.ShowFailSnackBar(_localization.PreviewFailed);
        }

        if (this != null && model == _model) _loadingScreen.SetActive(false);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        CloseRoom();
        base.OnHidingBegin(onComplete);
    }

    private void Show(Avatar avatar, long genderId)
    {
        _editorRoom.BodyDisplayMode = BodyDisplayMode.FullBody;
        _editorRoom.SetRawImageRect(_characterViewRect);
        _editorRoom.Show(avatar, _metadataProvider.MetadataStartPack!.GetRaceByGenderId(genderId), disablePinchZoom: false);
        _confetti.SetActive(true);
        _confirmButton.Interactable = true;
        Wave(avatar.GetComponent<Animator>()!);
    }

    private async void Wave(Animator animator)
    {
        var overrides = animator.Overrides = new AnimatorOverrideController(_editorRoom.RoomCharacterController);
        _animations.Override(overrides, UMACharacterEditorRoom.IDLE_STATE, await _animations.GetBodyAnimation(RoomAnimations.IDLE_ID));
        _animations.Override(overrides, WAVE_CLIP, await _animations.GetBodyAnimation(RoomAnimations.WAVE_ID), () =>
        {
            if (animator != null) animator.SetTrigger(WAVE_TRIGGER);
        });
    }

    /// <summary>The editor comes next, and needs the room.</summary>
    private void Confirm()
    {
        var character = _model!.GetCharacter();
        _confirmButton.Interactable = false;
        CloseRoom();
        OpenPageArgs.OnCharacterConfirmed?.Invoke(character);
    }

    private void CloseRoom()
    {
        if (_model is null) return;

        _model = null;
        _editorRoom.Hide();
        _editorRoom.DespawnAvatar();
        _avatarHelper.UnloadAllUmaBundles();
    }
}
