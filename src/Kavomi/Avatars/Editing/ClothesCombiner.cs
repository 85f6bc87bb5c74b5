using Configs;
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

/// <summary>
/// Decides what is worn together. A dress takes the place of top and bottom: whoever takes it off, or puts on something else instead,
/// gets back what fits of them. Who has never been seen without it gets plain clothes.
/// </summary>
public sealed class ClothesCombiner(CharacterManagerConfig config, IWardrobeStore wardrobeStore, IWardrobeRavura ravura)
{
    private readonly Dictionary<(long CharacterId, long DressId), WardrobeFullInfo[]> _replaced = [];

    private readonly Dictionary<long, WardrobeFullInfo[]> _plainClothesByGender = [];

    /// <summary>To be awaited before a dress may go. Fails when they don't come: nobody is to stand there in underwear.</summary>
    public async Task FetchPlainClothes(CharacterFullInfo? character, IEnumerable<WardrobeFullInfo> worn)
    {
        if (character is null || _plainClothesByGender.ContainsKey(character.GenderId) || !worn.Any(IsDress)) return;

        var found = await ravura.GetWardrobeList(character.GenderId, config.PlainClothes);
        if (!found.IsSuccess) throw new IOException($"Plain clothes could not be loaded: {found.ErrorMessage}");

        _plainClothesByGender[character.GenderId] = [.. found.Models.DistinctBy(item => item.GetSlotName())];
    }

    /// <summary>What the character wears after an item was put on.</summary>
    public WardrobeFullInfo[] PutOn(CharacterFullInfo? character, IReadOnlyCollection<WardrobeFullInfo> worn, WardrobeFullInfo item)
    {
        string?[] taken = [.. GetClippedSlots(item), item.GetSlotName()];
        var gone = worn.Where(other => taken.Contains(other.GetSlotName())).ToArray();
        var replaced = gone.SelectMany(other => IsDress(other) ? GetReplaced(character, other) : [other]).ToArray();
        if (IsDress(item)) _replaced[(character?.Id ?? 0, item.Id)] = replaced;
        return [.. worn.Except(gone), .. replaced.Where(other => !taken.Contains(other.GetSlotName())), item];
    }

    /// <summary>What the character wears after an item was taken off.</summary>
    public WardrobeFullInfo[] TakeOff(CharacterFullInfo? character, IReadOnlyCollection<WardrobeFullInfo> worn, WardrobeFullInfo item) =>
        [.. worn.Where(other => other.Id != item.Id), .. IsDress(item) ? GetReplaced(character, item) : []];

    /// <summary>Also an overall or a spacesuit.</summary>
    private static bool IsDress(WardrobeFullInfo item) => item is { OverridesUpperUnderwear: true, OverridesLowerUnderwear: true };

    private static bool CoversSame(WardrobeFullInfo item, WardrobeFullInfo other) =>
        (item.OverridesUpperUnderwear, item.OverridesLowerUnderwear) == (other.OverridesUpperUnderwear, other.OverridesLowerUnderwear);

    /// <summary>
    /// A dress that came with an outfit has replaced the character's own clothes. They also come instead of what is still to be paid for:
    /// a cart must not fill by itself.
    /// </summary>
    private WardrobeFullInfo[] GetReplaced(CharacterFullInfo? character, WardrobeFullInfo dress)
    {
        WardrobeFullInfo[] own =
            [.. character?.Wardrobes?.Where(item => !IsDress(item) && GetClippedSlots(dress).Contains(item.GetSlotName())) ?? []];
        if (own.Length == 0) own = _plainClothesByGender.GetValueOrDefault(character?.GenderId ?? 0, []);
        if (!_replaced.TryGetValue((character?.Id ?? 0, dress.Id), out var known)) return own;

        return [.. known.Select(item => IsPaidFor(item) ? item : Array.Find(own, other => CoversSame(item, other)))
            .OfType<WardrobeFullInfo>().DistinctBy(item => item.Id)];
    }

    private bool IsPaidFor(WardrobeFullInfo item) => wardrobeStore.UserHasFreeAccessToAllAssets || wardrobeStore.IsOwned(item);

    private string[] GetClippedSlots(WardrobeFullInfo item) => config.GetClippingSlots(item.GetSlotName());
}
