using Common.UndoRedo;
using Configs;
using Engine.Avatars;
using Extensions;
using Modules.WardrobeManaging;

namespace Modules.KavomiUMA;

/// <summary>A colour to give to what shares it.</summary>
public sealed record ColorData(string ColorName, Color32 Color32);

/// <summary>
/// Changes what is worn in one slot. What cannot be worn together with it goes, and comes back when the edit is undone. The
/// events come when the avatar is done, also after a failure.
/// </summary>
public sealed class CharacterSlotEditCommand(
    Avatar avatar, string slot, AccessoryItem startValue, AccessoryItem finalValue, IReadOnlyCollection<AccessoryItem> initialItems, ColorData? colorData,
    AvatarHelper avatarHelper, CharacterManagerConfig characterManagerConfig, ClothesCabinet clothesCabinet) : UserCommand
{
    private readonly List<AccessoryItem> _clearedItems = [];

    /// <summary>The avatar could not be changed, and the slot is as it was.</summary>
    public event Action? Failed;

    public string Slot { get; } = slot;

    public AccessoryItem StartValue { get; } = startValue;

    public AccessoryItem FinalValue { get; } = finalValue;

    public AccessoryItem[] ClearedItems => [.. _clearedItems];

    public override async void ExecuteCommand()
    {
        try
        {
            CollectClippingItems();
            await SetAccessory(FinalValue, _clearedItems);
        }
        catch (Exception exception)
        {
            Fail(exception);
            return;
        }

        base.ExecuteCommand();
    }

    public override async void CancelCommand()
    {
        try
        {
            foreach (var item in _clearedItems) await avatarHelper.SetSlot(avatar, item);
            await SetAccessory(StartValue, []);
        }
        catch (Exception exception)
        {
            Fail(exception);
            return;
        }

        base.CancelCommand();
    }

    public override void Dispose()
    {
        base.Dispose();
        Failed = null;
    }

    private void Fail(Exception exception)
    {
        Log.Exception(exception);
        Failed?.Invoke();
    }

    private void CollectClippingItems()
    {
        var clipping = Array.Find(characterManagerConfig.SlotsClippingMatrix, row => row.Slot == Slot);
        foreach (var slot in clipping?.ClippingSlots ?? [])
        {
            if (avatar.Wardrobe.TryGetValue(slot, out var worn) && clothesCabinet.GetAccessoryItemByAssetName(worn.Name) is { } item
                && !_clearedItems.Contains(item))
                _clearedItems.Add(item);
        }
    }

    private async Task SetAccessory(AccessoryItem item, IReadOnlyCollection<AccessoryItem> itemsToRemove)
    {
        avatarHelper.UnloadSlotBundle(Slot, item.Wardrobe?.UmaBundle.GetBundleWithDependencies());
        if (colorData is not null) avatar.SetColor(colorData.ColorName, colorData.Color32);
        if (item.IsEmpty) await avatarHelper.ClearSlot(avatar, Slot, [.. initialItems.Where(other => other.Slot != Slot).Select(other => other.Wardrobe!)]);
        else await avatarHelper.ApplySlot(avatar, item, itemsToRemove, initialItems);
    }

    public sealed class Factory(AvatarHelper avatarHelper, CharacterManagerConfig characterManagerConfig, ClothesCabinet clothesCabinet)
    {
        public CharacterSlotEditCommand Create(
            Avatar avatar, string slot, AccessoryItem startValue, AccessoryItem finalValue,
            IReadOnlyCollection<AccessoryItem> initialItems, ColorData? colorData) => new(
            avatar, slot, startValue, finalValue, initialItems, colorData, avatarHelper, characterManagerConfig, clothesCabinet);
    }
}
