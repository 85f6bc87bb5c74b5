using Configs;
using Extensions;
using Models;
using Modules.CharacterManagement;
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
    public static OutfitFullInfo CopyOfWorn(CharacterController actor)
    {
        var draft = Empty();
        foreach (var item in actor.GetUsedWardrobes()) draft.PutOn(item, actor.Character.GenderId);
        draft.Name = actor.Outfit?.Name;
        draft.UmaSharedColors = actor.Outfit?.UmaSharedColors?.ToList();
        return draft;
    }

    /// <summary>Takes the item off when it is worn; else puts it on in place of those that it clips.</summary>
    public static OutfitFullInfo WithItemSwitched(CharacterController actor, WardrobeFullInfo item, CharacterManagerConfig config)
    {
        var draft = CopyOfWorn(actor);
        if (draft.Wardrobes.Exists(worn => worn.Id == item.Id))
        {
            draft.TakeOff(worn => worn.Id == item.Id);
            return draft;
        }

        var slot = item.GetSlotName();
        string?[] clipped = [.. Array.Find(config.SlotsClippingMatrix, row => row.Slot == slot)?.ClippingSlots ?? [], slot];
        draft.TakeOff(worn => clipped.Contains(worn.GetSlotName()));
        draft.PutOn(item, actor.Character.GenderId);
        return draft;
    }

    private static void PutOn(this OutfitFullInfo draft, WardrobeFullInfo item, long genderId)
    {
        draft.Wardrobes.Add(item);
        draft.GenderWardrobes.TryAdd(genderId, []);
        draft.GenderWardrobes[genderId].Add(item.Id);
    }

    private static void TakeOff(this OutfitFullInfo draft, Predicate<WardrobeFullInfo> shouldGo)
    {
        draft.Wardrobes.RemoveAll(shouldGo);
        foreach (var ids in draft.GenderWardrobes.Values) ids.RemoveAll(id => !draft.Wardrobes.Exists(item => item.Id == id));
    }
}
