using Extensions;
using Models;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Makes the unsaved outfit records that dressing a character leads to. A record that was worn is never changed.</summary>
internal static class OutfitDrafts
{
    public static OutfitFullInfo Empty() => new()
    {
        Id = LocalStorageManager.GetNextLocalId(nameof(OutfitFullInfo)),
        SaveMethod = SaveOutfitMethod.Automatic,
        Files = new CharacterOutfitDefaultDataProvider().GetDefaultFiles(),
        GenderWardrobes = [],
    };

    /// <summary>What the character wears now: its outfit, or its own clothes.</summary>
    public static OutfitFullInfo CopyOfWorn(CharacterController actor) => Of(actor, actor.GetUsedWardrobes());

    /// <summary>Takes the item off when it is worn; else puts it on.</summary>
    public static OutfitFullInfo WithItemSwitched(CharacterController actor, WardrobeFullInfo item, ClothesCombiner clothesCombiner)
    {
        var worn = actor.GetUsedWardrobes();
        return Of(actor, worn.Any(other => other.Id == item.Id)
            ? clothesCombiner.TakeOff(actor.Character, worn, item) : clothesCombiner.PutOn(actor.Character, worn, item));
    }

    private static OutfitFullInfo Of(CharacterController actor, WardrobeFullInfo[] wardrobes)
    {
        var draft = Empty();
        draft.Wardrobes.AddRange(wardrobes);
        draft.GenderWardrobes[actor.Character.GenderId] = [.. wardrobes.Select(item => item.Id)];
        draft.Name = actor.Outfit?.Name;
        draft.UmaSharedColors = actor.Outfit?.UmaSharedColors?.ToList();
        return draft;
    }
}
