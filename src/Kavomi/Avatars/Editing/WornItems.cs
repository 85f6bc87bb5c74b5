/*
 * Keeps two records of what is worn: a list of applied accessories and shapes, and a map from slot
 * to garment, which knows no shapes. Add and Remove change both, but Add does not take the former
 * item of the slot off the list, so the slot has to be freed first.
 */
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

/// <summary>What the edited character wears: the items that count as applied, and the clothes in each slot of its recipe.</summary>
internal sealed class WornItems(ClothesCabinet clothesCabinet)
{
    private readonly Dictionary<string, WardrobeFullInfo> _bySlot = [];
    private readonly List<WardrobeItem> _applied = [];

    public IReadOnlyList<WardrobeItem> Applied => _applied;

    public AccessoryItem[] Accessories => [.. _applied.OfType<AccessoryItem>()];

    public WardrobeFullInfo[] Wardrobes => [.. _bySlot.Values];

    public void Add(AccessoryItem item)
    {
        _bySlot[item.Slot] = item.Wardrobe!;
        _applied.Add(item);
    }

    public void Remove(AccessoryItem item)
    {
        _bySlot.Remove(item.Slot);
        _applied.Remove(item);
    }

    /// <summary>Takes items off and puts others on; an empty one only frees its slot.</summary>
    public void Replace(IEnumerable<AccessoryItem> toRemove, IEnumerable<AccessoryItem> toAdd)
    {
        // Before the additions, because Remove frees a slot whatever is in it: taking A off after
        // B went into the same slot would lose B from the map.
        foreach (var item in toRemove) Remove(item);
        foreach (var item in toAdd)
        {
            if (item.IsEmpty) _bySlot.Remove(item.Slot);
            else Add(item);
        }
    }

    public void ReplacePreset(PresetItem? former, PresetItem? next)
    {
        if (former is not null) _applied.Remove(former);
        if (next is null) return;

        // One shape per category, also when the caller names no former one.
        _applied.RemoveAll(item => item is PresetItem preset && preset.PresetCategory == next.PresetCategory);
        _applied.Add(next);
    }

    public void Clear()
    {
        _applied.Clear();
        _bySlot.Clear();
    }

    /// <summary>Starts over with the clothes of another character.</summary>
    public void Reset(IEnumerable<WardrobeFullInfo>? wardrobes)
    {
        Clear();
        foreach (var item in ItemsOf(wardrobes))
        {
            if (item is not AccessoryItem accessory) _applied.Add(item);
            else if (!_bySlot.ContainsKey(accessory.Slot)) Add(accessory);
            else
            {
                Log.Warning($"2 or more {accessory.Slot}'s added to character");
                // The later garment gets the slot, but the list keeps the first: with A, then B,
                // Applied has A and Wardrobes has B.
                _bySlot[accessory.Slot] = accessory.Wardrobe!;
            }
        }
    }

    public void AddAll(IEnumerable<WardrobeFullInfo>? wardrobes)
    {
        foreach (var item in ItemsOf(wardrobes).OfType<AccessoryItem>()) Add(item);
    }

    /// <summary>
    /// A null list counts as empty, and garments the cabinet does not know are dropped.
    /// </summary>
    private IEnumerable<WardrobeItem> ItemsOf(IEnumerable<WardrobeFullInfo>? wardrobes) =>
        (wardrobes ?? []).Select(wardrobe => clothesCabinet.GetWardrobeItem(wardrobe.Id)).OfType<WardrobeItem>();
}
