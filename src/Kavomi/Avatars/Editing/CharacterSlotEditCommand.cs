using Common.UndoRedo;
using Engine.Avatars;
using Extensions;
using Modules.WardrobeManaging;

namespace Modules.KavomiUMA;

/// <summary>A colour to give to what shares it.</summary>
public sealed record ColorData(string ColorName, Color32 Color32);

/// <summary>
/// Changes what is worn in one slot. What cannot be worn together with it goes, and comes back when the edit is undone; what it makes
/// room for comes, and goes then. The events come when the avatar is done, also after a failure.
/// </summary>
public sealed class CharacterSlotEditCommand(
    Avatar avatar, string slot, AccessoryItem startValue, AccessoryItem finalValue, IReadOnlyCollection<AccessoryItem> initialItems,
    ColorData? colorData, AccessoryItem[] clearedItems, AccessoryItem[] returningItems, AvatarHelper avatarHelper) : UserCommand
{
    private Color32? _coveredColor;

    /// <summary>The avatar could not be changed, and the slot is as it was.</summary>
    public event Action? Failed;

    public string Slot { get; } = slot;

    public AccessoryItem StartValue { get; } = startValue;

    public AccessoryItem FinalValue { get; } = finalValue;

    public AccessoryItem[] ClearedItems => [.. clearedItems];

    public override void ExecuteCommand() => Run(() => Exchange(FinalValue, clearedItems, returningItems), RaiseCommandExecuted);

    public override void CancelCommand() => Run(() => Exchange(StartValue, returningItems, clearedItems), RaiseCommandCanceled);

    public override void Dispose()
    {
        base.Dispose();
        Failed = null;
    }

    private async void Run(Func<Task> change, Action report)
    {
        var outcome = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Outcome = outcome.Task;
        try
        {
            await change();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            outcome.SetResult(false);
            Failed?.Invoke();
            return;
        }

        outcome.SetResult(true);
        report();
    }

    /// <summary>All comes back or nothing: the avatar shows the items only with the last one.</summary>
    private async Task Exchange(AccessoryItem final, IReadOnlyCollection<AccessoryItem> toRemove, IReadOnlyCollection<AccessoryItem> toReturn)
    {
        var returned = new List<AccessoryItem>();
        try
        {
            foreach (var item in toReturn)
            {
                if (!await avatarHelper.SetSlot(avatar, item)) throw new InvalidOperationException($"{item.AssetName} cannot be worn.");
                returned.Add(item);
            }

            await SetAccessory(final, toRemove, [.. initialItems.Union(toReturn)]);
        }
        catch
        {
            foreach (var item in returned) avatar.ClearSlot(item.Slot);
            throw;
        }
    }

    private async Task SetAccessory(
        AccessoryItem item, IReadOnlyCollection<AccessoryItem> itemsToRemove, IReadOnlyCollection<AccessoryItem> worn)
    {
        avatarHelper.UnloadSlotBundle(Slot, item.Wardrobe?.UmaBundle.GetBundleWithDependencies());
        SwapColor();
        try
        {
            var others = worn.Except(itemsToRemove).Where(other => other.Slot != Slot).Select(other => other.Wardrobe!);
            if (item.IsEmpty) await avatarHelper.ClearSlot(avatar, Slot, [.. others], itemsToRemove);
            else await avatarHelper.ApplySlot(avatar, item, itemsToRemove, worn);
        }
        catch
        {
            SwapColor();
            throw;
        }
    }

    /// <summary>Every other call brings back the colour from before the edit.</summary>
    private void SwapColor()
    {
        if (colorData is null) return;

        var color = _coveredColor ?? colorData.Color32;
        _coveredColor = avatar.SharedColors.GetValueOrDefault(colorData.ColorName, color);
        avatar.SetColor(colorData.ColorName, color);
    }

    public sealed class Factory(AvatarHelper avatarHelper)
    {
        public CharacterSlotEditCommand Create(
            Avatar avatar, string slot, AccessoryItem startValue, AccessoryItem finalValue,
            IReadOnlyCollection<AccessoryItem> initialItems, ColorData? colorData,
            AccessoryItem[] clearedItems, AccessoryItem[] returningItems) =>
            new(avatar, slot, startValue, finalValue, initialItems, colorData, clearedItems, returningItems, avatarHelper);
    }
}
