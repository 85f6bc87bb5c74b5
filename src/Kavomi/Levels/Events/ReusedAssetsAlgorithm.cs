/*
 * Matches what events refer to against the loaded assets. FindAssets yields one candidate per
 * reference, null where nothing is loaded, and the public method removes the nulls and repeats. An
 * asset kind that is not looked up here does not count as reused, so a new kind must be added to
 * FindAssets.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Tells which of the loaded assets some events will use, so that those are neither unloaded nor loaded again.</summary>
public sealed class ReusedAssetsAlgorithm(IAssetManager assetManager)
{
    /// <summary>Voice tracks are never among them.</summary>
    public IAsset[] GetAlreadyLoadedAssetsUsedBy(params Event[] events)
    {
        var loaded = assetManager.GetAllLoadedAssets();
        // Two events with the same set location find the same instance, which must be listed once.
        // Comparing by reference keeps different instances apart even if they count as equal.
        return [.. events.SelectMany(ev => FindAssets(ev, loaded)).OfType<IAsset>().Distinct<IAsset>(ReferenceEqualityComparer.Instance)];
    }

    private static IEnumerable<IAsset?> FindAssets(Event ev, IAsset[] loaded)
    {
        foreach (var controller in ev.CharacterController)
        {
            // The outfit must match too: character 7 loaded in outfit 2 does not serve a
            // controller that wants 7 in outfit 3.
            yield return loaded.OfType<ICharacterAsset>()
                .FirstOrDefault(character => character.Id == controller.CharacterId && character.OutfitId == controller.OutfitId);
            yield return Find(DbModelType.FaceAnimation, controller.GetFaceAnimation()?.Id);
            yield return Find(DbModelType.BodyAnimation, controller.GetBodyAnimation()?.Id);
        }

        var setLocation = ev.GetSetLocationController();
        yield return Find(DbModelType.Vfx, ev.GetVfx()?.Id);
        yield return Find(DbModelType.CameraAnimation, ev.GetCameraAnimation()?.Id);
        yield return Find(DbModelType.SetLocation, setLocation?.SetLocation?.Id);
        yield return Find(DbModelType.VideoClip, setLocation?.VideoClip?.Id);
        yield return Find(DbModelType.UserPhoto, setLocation?.Photo?.Id);
        yield return Find(DbModelType.SetLocationBackground, setLocation?.SetLocationBackground?.Id);
        yield return Find(DbModelType.CameraFilterVariant, ev.GetCameraFilterVariant()?.Id);
        // Music can be of several kinds, so the type comes from the model itself.
        if (ev.GetMusic() is { } music) yield return Find(music.GetModelType(), music.Id);

        foreach (var caption in ev.Caption ?? []) yield return loaded.FirstOrDefault(asset => asset.Entity.Compare(caption));

        // The type is compared because ids are only unique within a kind: a song and an effect may
        // both be 5. A null id, from an event without that part, finds no asset that has one.
        IAsset? Find(DbModelType type, long? id) => loaded.FirstOrDefault(asset => asset.AssetType == type && asset.Id == id);
    }
}
