/*
 * Turns a choice of animation ids per character into animations that are ready to be written,
 * without touching the event. The records come first, then their assets load side by side, and
 * last each performer with a choice is paired with its record and asset. Load throws when the
 * records cannot be had, while a failed asset just leaves its performers out.
 */
using Models;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.ClientServer.Assets;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>Fetches the animations that characters get when they move. One that cannot be had leaves its character as it is.</summary>
internal sealed class BodyAnimationForSpawnPositionLoader(BodyAnimationModelsLoader modelsLoader)
{
    public async Task<PreparedAnimation[]> Load(EventChange change, Event ev, SelectedAnimations? selected)
    {
        if (selected is not { CharacterToBodyAnimation: { Count: > 0 } choices }) return [];

        // Characters with the same choice share one load: choices 7, 7 and 9 ask for two records
        // and two assets.
        var models = await modelsLoader.Load([.. choices.Values.Distinct()], change.Token);
        var loaded = await Task.WhenAll(models.Select(async model => (Model: model, Asset: await TryLoad(change, model))));
        return
        [
            .. from performer in ev.CharacterController
               where choices.ContainsKey(performer.CharacterId)
               let choice = loaded.First(each => each.Model.Id == choices[performer.CharacterId])
               where choice.Asset is not null
               select new PreparedAnimation(performer, choice.Model, choice.Asset),
        ];
    }

    private static async Task<IAsset?> TryLoad(EventChange change, BodyAnimationInfo model)
    {
        try
        {
            return await change.Load(model, new BodyAnimationLoadArgs());
        }
        catch (InvalidOperationException exception)
        {
            Log.Error($"Failed to load {model.Name} body animation. Reason: {exception.Message}");
            return null;
        }
    }
}
