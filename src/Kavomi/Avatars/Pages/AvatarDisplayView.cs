/*
 * Puts a newly made avatar on show in the character editor room and makes it wave. ShowAsync
 * raises the loading screen, awaits the factory it is given and passes the result to Show, which
 * sets up the room and starts the wave. Close empties the room again. Both go through one
 * LatestAttempt, so closing or destroying the view during the wait gets the late avatar destroyed
 * instead of shown.
 */
using Engine.Avatars;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.PhotoBooth;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>Shows an avatar that is still to be made, in the room of the character editor. It waves at the user.</summary>
public sealed class AvatarDisplayView : Component
{
    private const string WAVE_TRIGGER = "Wave";
    private const string WAVE_CLIP = "body_Std_Wave_v2";

    [Expected] private RectTransform _characterViewRect = null!;
    [Expected] private SceneObject _loadingScreen = null!;

    [Inject] private UMACharacterEditorRoom _editorRoom = null!;
    [Inject] private RoomAnimations _animations = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;

    private readonly LatestAttempt _showing = new();

    /// <summary>False when the view has been closed before the avatar was there. An avatar that cannot be made is an exception.</summary>
    public async Task<bool> ShowAsync(Func<Task<Avatar>> makeAvatar, long genderId)
    {
        var token = _showing.Begin();
        _loadingScreen.SetActive(true);
        try
        {
            var avatar = await makeAvatar();
            if (token.IsCancellationRequested)
            {
                // The caller gets only false and no avatar, so nobody else could remove it from
                // the scene.
                avatar.SceneObject.Destroy();
                return false;
            }

            Show(avatar, genderId);
            return true;
        }
        finally
        {
            // Runs on an exception from the factory too, so a failed attempt does not leave the
            // loading screen up. A cancelled one leaves the screen alone.
            if (!token.IsCancellationRequested) _loadingScreen.SetActive(false);
        }
    }

    /// <summary>Others may need the room.</summary>
    public void Close()
    {
        if (!_showing.IsUnderWay) return;

        _showing.Cancel();
        _editorRoom.Hide();
        _editorRoom.DespawnAvatar();
        _avatarHelper.UnloadAllUmaBundles();
    }

    protected override void OnDestroyed() => _showing.Cancel();

    private void Show(Avatar avatar, long genderId)
    {
        _editorRoom.BodyDisplayMode = BodyDisplayMode.FullBody;
        _editorRoom.SetRawImageRect(_characterViewRect);
        _editorRoom.Show(avatar, _metadataProvider.MetadataStartPack!.GetRaceByGenderId(genderId), disablePinchZoom: false);
        _editorRoom.Celebrate();
        Wave(avatar.GetComponent<Animator>()!);
    }

    private async void Wave(Animator animator)
    {
        // The override controller is built on the room's own one, so clips are swapped for this
        // animator and the room's states stay as they are.
        var overrides = animator.Overrides = new AnimatorOverrideController(_editorRoom.RoomCharacterController);
        _animations.Override(overrides, UMACharacterEditorRoom.IDLE_STATE, await _animations.GetBodyAnimation(RoomAnimations.IDLE_ID));
        _animations.Override(overrides, WAVE_CLIP, await _animations.GetBodyAnimation(RoomAnimations.WAVE_ID), () =>
        {
            // The clips are awaited, so the avatar may have been despawned before this callback
            // runs.
            if (animator != null) animator.SetTrigger(WAVE_TRIGGER);
        });
    }
}
