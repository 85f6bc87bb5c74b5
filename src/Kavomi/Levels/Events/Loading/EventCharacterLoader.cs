using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Takes the characters whose bodies stand ready at once, and has the others built one after another.</summary>
internal sealed class EventCharacterLoader(IAssetManager assetManager, AvatarHelper avatarHelper)
    : LoaderBase<CharacterFullInfo, CharacterLoadArgs>(assetManager)
{
    public override async Task RunAsync(EventLoad load)
    {
        var byReadiness = load.Events
            .SelectMany(ev => ev.CharacterController)
            .GetCharacterAndOutfitDataUnique()
            .Where(pair => !AssetManager.IsCharacterLoaded(pair.Character.Id, pair.Outfit?.Id))
            .ToLookup(CanLoadImmediate);

        await Task.WhenAll(byReadiness[true].Select(pair => LoadCharacterAsync(load, pair)));
        foreach (var pair in byReadiness[false].TakeWhile(_ => !load.IsStopped))
        {
            if (!OptimizeMemory) await avatarHelper.PrepareBundlesForCharacterList([pair], load.Cancellation);
            if (!load.IsStopped) await LoadCharacterAsync(load, pair);
        }
    }

    private bool CanLoadImmediate(CharacterAndOutfit pair) => AssetManager.IsCharacterMeshReady(pair.Character.Id, pair.Outfit?.Id);

    private Task<IAsset?> LoadCharacterAsync(EventLoad load, CharacterAndOutfit pair)
    {
        // A change of outfit that arrived late would dress and hide a character that a newer event is showing.
        var isChangeOfOutfit = AssetManager.IsAssetLoaded(pair.Character);
        return LoadAssetAsync(load, pair.Character, new CharacterLoadArgs
        {
            DeactivateOnLoad = true,
            Outfit = pair.Outfit,
            OptimizeMemory = OptimizeMemory,
            CancellationToken = isChangeOfOutfit ? load.Abandonment : load.Cancellation,
        });
    }
}
