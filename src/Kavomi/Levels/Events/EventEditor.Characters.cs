/*
 * Changes what the characters of the target event do, where they stand and whose face they show.
 * Animation, position and formation go through a changer or EventChanges, and callers hear of them
 * only after success. Sharing one face works differently: the records are copied into the event at
 * once, and the assets for them follow as changes of their own.
 */
using Extensions;
using Models;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    private bool _useSameFaceFx;

    public event Action<long?>? SpawnFormationSetup;

    public event Action<long?>? SpawnFormationChanged;

    public event Action? UseSameFaceFxChanged;

    public event Action? CharactersOutfitsUpdatingBegan;

    public bool UseSameBodyAnimation { get; set; }

    public bool IsChangingOutfit => changes.IsUnderWay(DbModelType.Outfit);

    public bool UseSameFaceFx
    {
        get => _useSameFaceFx;
        set
        {
            // Setting true again copies nothing, so a face the target character got in the
            // meantime is not handed on that way.
            if (_useSameFaceFx == value) return;

            _useSameFaceFx = value;
            // Copied before the event is raised, so listeners find the records in place, though
            // their assets may still be loading. Switching off leaves the copies where they are.
            if (value) GiveTargetFaceToAll();
            UseSameFaceFxChanged?.Invoke();
        }
    }

    public async void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback = null)
    {
        // The formation id is noted before the change because the changer may alter it; comparing
        // afterwards shows whether it did.
        var (ev, formationId) = (Target, Target.CharacterSpawnPositionFormationId);
        if (!await bodyAnimationChanger.Run(bodyAnimation, ev.SelectActors(EditingCharacterSequenceNumber))) return;

        notUsedAssetsUnloader.UnloadNotUsedAssets(DbModelType.BodyAnimation, ev);
        if (ev.CharacterSpawnPositionFormationId != formationId) OnSpawnFormationChanged();
        callback?.Invoke();
    }

    public async void ChangeCharacterSpawnPosition(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback = null)
    {
        if (await spawnPointChanger.Run(spawnPosition, allowChangingAnimations) is { } alsoChanged) callback?.Invoke(alsoChanged);
    }

    public async void ApplyCharacterSpawnFormation(CharacterSpawnPositionFormation nextFormation)
    {
        var (ev, isNew) = (Target, false);
        await changes.Run(DbModelType.SpawnFormation, nextFormation.Id, () =>
        {
            // Compared only in the write step, since an earlier staging change may have altered
            // the formation by then. The same formation is applied again when the characters are
            // not on the same spawn position.
            isNew = ev.CharacterSpawnPositionFormationId != nextFormation.Id || !ev.AreCharactersOnTheSameSpawnPosition();
            if (isNew) formationChanger.Run(nextFormation.Id, ev);
        });
        if (isNew) OnSpawnFormationChanged();
    }

    private void OnSpawnFormationChanged()
    {
        SpawnFormationSetup?.Invoke(Target.CharacterSpawnPositionFormationId);
        SpawnFormationChanged?.Invoke(Target.CharacterSpawnPositionFormationId);
    }

    /// <summary>All get the face, and only the first gets the voice, so that it is heard once.</summary>
    private void GiveTargetFaceToAll()
    {
        var source = TargetEvent?.GetTargetCharacterController();
        if (source is null) return;

        // Read before the loop, which overwrites the source as well. If the source is second in
        // the list, its own voice becomes null and the first controller takes it over.
        var (face, voice) = (source.GetFaceAnimation(), source.GetVoiceTrack());
        var faceVoices = Target.CharacterController
            .Select(controller => controller.GetCharacterControllerFaceVoiceController())
            .OfType<CharacterControllerFaceVoice>();
        foreach (var (index, faceVoice) in faceVoices.Index())
        {
            faceVoice.SetFaceAnimation(face);
            faceVoice.SetVoiceTrack(index == 0 ? voice : null);
        }

        if (face is not null) Show(face, new FaceAnimationLoadArgs());
        if (voice is not null) Show(voice, new VoiceTrackLoadArgs());

        // Load brings the asset inactive and the write step shows it. The task needs no await, as
        // Carry turns a failure into false and EventChanges raises Failed.
        void Show<TRecord, TArgs>(TRecord record, TArgs args) where TRecord : class, IEntity where TArgs : LoadAssetArgs<TRecord>, new() =>
            _ = changes.Run(record.GetModelType(), record.Id, change => change.Load(record, args), asset => asset.SetActive(true));
    }
}
