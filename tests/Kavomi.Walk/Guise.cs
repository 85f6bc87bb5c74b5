/*
 * Gives an account a main character of the kind that an environment variable names, together with
 * the outfits listed for that kind. PutOnAsync looks the name up in KINDS, copies a ready-made
 * look into a character of the account, makes it the main one and saves the outfits. An account
 * that already has such a character is left as it is, so the call can be repeated at each visit.
 */
using Common.Backend;
using Engine.Files;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;

namespace Kavomi.Walk;

/// <summary>Lets the one who acts have another character than usual, with clothes of its own.</summary>
internal static class Guise
{
    /// <summary>Such as "pebble", for any walk.</summary>
    private const string CHOICE = "AS";

    /// <summary>
    /// The size of the one page that is asked for. A character or look beyond the first 50 isn't
    /// found.
    /// </summary>
    private const int MANY = 50;

    /// <summary>
    /// Names are matched with their case: "pebble" gives gender 4 in universe 2, but "Pebble" is
    /// refused. The numbers in an outfit are wardrobe ids.
    /// </summary>
    private static readonly Dictionary<string, Kind> KINDS = new()
    {
        ["masculine"] = new Kind(GenderId: 1, UniverseId: 1)
        {
            Outfits = { ["Camp"] = [5103, 11105, 12104, 14101], ["Puddle jumper"] = [5102, 11141, 12101, 14103] },
        },
        ["pebble"] = new Kind(GenderId: 4, UniverseId: 2)
        {
            Outfits = { ["Camp"] = [5402, 11402, 12401, 14401], ["Puddle jumper"] = [5403, 10401, 14401] },
        },
    };

    /// <summary>The first look of its kind that the sign-up offers is the main character then. The former one stays, as in older drafts.</summary>
    public static async Task PutOnAsync(IRavura account)
    {
        if (Environment.GetEnvironmentVariable(CHOICE) is not { Length: > 0 } choice) return;

        Walk.Expect(KINDS.TryGetValue(choice, out var kind), $"{CHOICE} to be one of these: {string.Join(", ", KINDS.Keys)}");
        var former = await Persistently.Ask(() => account.GetMyCharacters(null, MANY, 0, kind!.UniverseId));
        if (former.Models.Any(kind!.Includes)) return; // since an earlier visit

        var looks = await Persistently.Ask(() => account.GetStyleCharacters(null, MANY, 0, kind.UniverseId));
        // The list serves only to find the id; recipe, wardrobe and pictures are taken from the
        // full character.
        var look = (await Persistently.Ask(() => account.GetCharacter(looks.Models.First(kind.Includes).Id))).Model;
        var own = await account.SaveCharacter(new CharacterSaveModel
        {
            Name = "", GenderId = kind.GenderId, UniverseId = kind.UniverseId, CharacterStyleId = look.Id, UmaRecipe = look.UmaRecipe,
            WardrobeIds = look.Wardrobes.ConvertAll(item => item.Id), Files = TakePictures(),
        });
        // Checked before going on, because the next call needs the id of the new character.
        Walk.Expect(own.IsSuccess, $"a character: {own.ErrorMessage}");
        await account.UpdateUserMainCharacter(own.Model.Id, kind.UniverseId);
        foreach (var (name, items) in kind.Outfits)
        {
            await account.SaveOutfitAsync(
                new OutfitSaveModel { Name = name, GenderId = kind.GenderId, WardrobeIds = [.. items], Files = TakePictures() });
        }

        // The outfits get the pictures of the look too, not pictures of their own clothes. Each
        // call builds a new list.
        List<FileInfo> TakePictures() => look.Files.ConvertAll(picture => new FileInfo(
            ContentFolder.PathOf($"files/Character/{look.Id}/Thumbnail{picture.Resolution}.jpg"), FileType.Thumbnail, FileExtension.Jpg)
        {
            Resolution = picture.Resolution,
        });
    }

    private sealed record Kind(long GenderId, long UniverseId)
    {
        public Dictionary<string, long[]> Outfits { get; } = [];

        /// <summary>
        /// Compares the gender alone, since both lists were already asked for by universe.
        /// </summary>
        public bool Includes(CharacterInfo character) => character.GenderId == GenderId;
    }
}
