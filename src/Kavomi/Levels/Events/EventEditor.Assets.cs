/*
 * Takes requests to change or remove the camera animation, music, effect, voice filter and camera
 * filter of the target event and passes them to the changer concerned. The generic Change picks by
 * the model type of the record and refuses kinds that have a method of their own. Where a result
 * is awaited here, the callback runs only after a successful one. The filter value and the voice
 * filter of the characters are written to the event directly, without such a result.
 */
using System.ComponentModel;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    /// <summary>
    /// Not async itself, so what As and Refuse throw reaches the caller at once. The change may end
    /// after the return, and onCompleted tells of it.
    /// </summary>
    public void Change<T>(T? next, Action<IAsset?>? onCompleted = null) where T : class, IEntity
    {
        switch (next.GetModelType())
        {
            case DbModelType.CameraAnimation:
                cameraAnimationChanger.Run(As<CameraAnimationFullInfo>(next), onCompleted);
                break;
            case DbModelType.CameraAnimationTemplate:
                cameraTemplateChanger.Run(As<CameraAnimationTemplate>(next), onCompleted);
                break;
            // The three kinds share one path because they fill the same part of an event:
            // EventChange counts UserSound and ExternalTrack as Song, so a newer one can replace
            // an older one of another kind.
            case DbModelType.Song or DbModelType.UserSound or DbModelType.ExternalTrack:
                ChangeMusic(As<IPlayableMusic>(next), onCompleted);
                break;
            case DbModelType.Vfx:
                ChangeVfx(As<VfxInfo>(next), onCompleted);
                break;
            case DbModelType.VoiceFilter:
                ChangeVoiceFilter(As<VoiceFilterFullInfo>(next), onCompleted);
                break;
            case var type:
                throw Refuse(type);
        }
    }

    public void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationText) =>
        cameraAnimationChanger.Run(next, animationText);

    public void RemoveVfx() => vfxChanger.Remove();

    /// <summary>
    /// A null filter means removal, and variantId is then not read. The callback gets the first
    /// active variant asset, or null when none is active.
    /// </summary>
    public async void ChangeCameraFilter(CameraFilterInfo? cameraFilter, long variantId, Action<IAsset?>? onCompleted = null)
    {
        var isWritten = await (cameraFilter is null ? cameraFilterChanger.Remove() : cameraFilterChanger.Run(cameraFilter, variantId));
        if (isWritten) onCompleted?.Invoke(assetManager.GetActiveAssets<ICameraFilterVariantAsset>().FirstOrDefault());
    }

    public void RemoveCameraFilter(Action? onRemoved = null) => ChangeCameraFilter(null, -1, _ => onRemoved?.Invoke());

    public void SetFilterValue(float value)
    {
        if (Target.GetCameraFilterController() is not { } controller) return;

        // The event stores the value converted by ToHecto, while the asset takes it unconverted.
        // Both are set so that the scene shows what the event holds.
        controller.CameraFilterValue = value.ToHecto();
        assetManager.GetActiveAssets<ICameraFilterVariantAsset>().FirstOrDefault()?.SetIntensity(value);
    }

    /// <summary>
    /// The cast gives null for a missing record and for one of another class, so both end in
    /// ArgumentNullException.
    /// </summary>
    private static TRecord As<TRecord>(IEntity? next) where TRecord : class =>
        next as TRecord ?? throw new ArgumentNullException(nameof(next));

    /// <summary>
    /// Returns the exception so that the throw stands in the switch and closes its case. Outfit
    /// gets an InvalidEnumArgumentException, which a catch for InvalidOperationException does not
    /// cover.
    /// </summary>
    private static Exception Refuse(DbModelType type) => type switch
    {
        DbModelType.BodyAnimation => new InvalidOperationException(UseInstead("body animation", nameof(ChangeBodyAnimation))),
        DbModelType.CharacterSpawnPosition =>
            new InvalidOperationException(UseInstead("spawn position", nameof(ChangeCharacterSpawnPosition))),
        DbModelType.SetLocation => new InvalidOperationException(UseInstead("set location", nameof(ChangeSetLocation))),
        DbModelType.SpawnFormation => new InvalidOperationException(UseInstead("spawn formation", nameof(ApplyCharacterSpawnFormation))),
        DbModelType.Outfit => new InvalidEnumArgumentException(UseInstead("outfit", "ChangeOutfit")),
        DbModelType.CameraFilter or DbModelType.CameraFilterVariant =>
            new InvalidOperationException(UseInstead("camera filter", nameof(ChangeCameraFilter))),
        _ => new ArgumentOutOfRangeException(nameof(type)),
    };

    private static string UseInstead(string kind, string method) =>
        $"Generic method is obsolete and does not support changing {kind}. Please use {method} instead";

    private async void ChangeMusic(IPlayableMusic music, Action<IAsset?>? onCompleted)
    {
        if (await audioChanger.Run(music, _ => { }) is (true, var asset)) onCompleted?.Invoke(asset);
    }

    private async void ChangeVfx(VfxInfo vfx, Action<IAsset?>? onCompleted)
    {
        if (await vfxChanger.Run(vfx)) onCompleted?.Invoke(assetManager.GetActiveAssets<IVfxAsset>().FirstOrDefault());
    }

    private void ChangeVoiceFilter(VoiceFilterFullInfo voiceFilter, Action<IAsset?>? onCompleted)
    {
        // The controllers get the filter right after this call, whether or not it has reported its
        // end. No asset is looked up for a voice filter, so onCompleted gets null.
        voiceFilterController.Change(voiceFilter, () => onCompleted?.Invoke(null), Log.Error);
        foreach (var controller in Target.CharacterController) controller.SetVoiceFilter(voiceFilter);
    }
}
