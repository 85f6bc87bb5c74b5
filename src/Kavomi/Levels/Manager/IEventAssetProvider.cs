/*
 * Looks up what is loaded or active for the target event. In LevelManager the set location,
 * characters and captions come from its scene, while effect, audio and the active set location are
 * the first active assets found.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What is loaded for the target event.</summary>
public interface IEventAssetProvider
{
    bool IsLoadingAssets();
    bool IsLoadingAssetsOfType(DbModelType assetType);
    bool IsAssetLoaded(IEntity entity);
    ISetLocationAsset? GetTargetEventSetLocationAsset();
    ISetLocationAsset? GetCurrentActiveSetLocationAsset();
    ICameraAnimationAsset? GetCurrentCameraAnimationAsset();
    ICharacterAsset[] GetCurrentCharactersAssets();
    IVfxAsset? GetCurrentVfxAsset();
    IAudioAsset? GetCurrentAudioAsset();
    ICaptionAsset[] GetCurrentCaptionAssets();
}
