/*
 * Loads characters, exchanges their bodies and unloads them, all through one
 * CharacterViewContainer that the profile hands to each worker. CharacterLoader gets a view and
 * wraps it in a new CharacterAsset. For an asset that exists already, CharacterDependenciesLoader
 * decides whether the outfit asks for another view and passes it to ChangeView. CharacterUnloader
 * takes down the asset together with the views that the container holds for it.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.Loaders.DependencyLoading;
using Modules.AssetsManaging.Unloaders;
using Modules.FaceAndVoice.Face.Core;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class CharacterLoadProfile(CharacterViewContainer characterViewContainer, FaceBlendShapeMap faceBlendShapeMap)
    : AssetLoadProfile<CharacterFullInfo, CharacterLoadArgs>
{
    public override AssetLoader<CharacterFullInfo, CharacterLoadArgs> GetAssetLoader() =>
        new CharacterLoader(characterViewContainer, faceBlendShapeMap);

    public override AssetUnloader GetUnloader() => new CharacterUnloader(characterViewContainer);

    public override DependencyLoader<CharacterFullInfo, CharacterLoadArgs> GetDependencyLoader() =>
        new CharacterDependenciesLoader(characterViewContainer);
}

/// <summary>A character needs no file of its own: the container builds its body.</summary>
public sealed class CharacterLoader(CharacterViewContainer characterViewContainer, FaceBlendShapeMap faceBlendShapeMap)
    : AssetLoader<CharacterFullInfo, CharacterLoadArgs>
{
    private CharacterView _characterView = null!;

    protected override async Task LoadAsset(CharacterLoadArgs args)
    {
        characterViewContainer.SetOptimizeMemory(args.OptimizeMemory);
        var view = await characterViewContainer.GetView(Model, args.Outfit, args.CancellationToken);
        // The view can arrive after the load was cancelled. No asset will own it then, so it is
        // released here.
        if (IsCancellationRequested)
        {
            view.Release();
            OnCancelled();
            return;
        }

        // Stored before Complete, because InitAsset builds the asset from this field.
        _characterView = view;
        Complete();
    }

    protected override void InitAsset()
    {
        var asset = new CharacterAsset();
        asset.Init(Model, _characterView, faceBlendShapeMap);
        if (LoadArgs.Layer is { } layer) asset.SetLayer(layer);
        MoveCharacterToMainScene(asset);
        Asset = asset;
    }

    private static void MoveCharacterToMainScene(ICharacterAsset asset) =>
        asset.SceneObject.MoveTo(World.Current.Scenes.All.First(scene => scene.BuildIndex == Common.Constants.PERSISTENT_SCENE_INDEX));
}

/// <summary>Another outfit is another body.</summary>
public sealed class CharacterDependenciesLoader(CharacterViewContainer characterViewContainer)
    : DependencyLoader<CharacterFullInfo, CharacterLoadArgs>
{
    /// <summary>
    /// HasView is asked first because a character without a view also has a null OutfitId, which
    /// would pass for a match when no outfit is wanted. A view with outfit 5 and arguments without
    /// an outfit does need another body.
    /// </summary>
    public override bool HasDependenciesToLoad(IAsset asset, CharacterLoadArgs args) =>
        asset is ICharacterAsset character && (!character.HasView || character.OutfitId != args.Outfit?.Id);

    protected override async Task<LoadResult> LoadDependencies(CharacterFullInfo entity, CharacterLoadArgs args, IAsset asset)
    {
        var character = (ICharacterAsset)asset;
        var view = await characterViewContainer.GetView(entity, args.Outfit, args.CancellationToken);
        // The character may have been removed while the view was on its way, which counts as a
        // cancellation, and the unused view is released.
        if (args.CancellationToken.IsCancellationRequested || character.SceneObject == null)
        {
            view.Release();
            return new LoadResult(IsSuccess: false, IsCancelled: true);
        }

        character.ChangeView(view);
        return new LoadResult(IsSuccess: true);
    }
}

public sealed class CharacterUnloader(CharacterViewContainer viewContainer) : AssetUnloader
{
    public override void Unload(IAsset asset, Action? onSuccess)
    {
        // CleanUp goes first, while the face visualizer whose handlers it takes off still exists.
        // The holder is destroyed after the views, and the callback comes last.
        asset.CleanUp();
        viewContainer.UnloadAllCharacterViews(asset.Id);
        ((ICharacterAsset)asset).SceneObject.Destroy();
        onSuccess?.Invoke();
    }
}
