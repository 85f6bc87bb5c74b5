/*
 * Keeps each outfit as one JSON document in the outfits table and turns it into the models the
 * client gets. Changes go through GetOwn, which demands that the caller owns the outfit, while
 * Read takes any id and leaves that check to its caller. Deleting only sets a flag, so a deleted
 * outfit drops out of Own but can still be read.
 */
using LocalServer.Catalogue;
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Reads and keeps outfits. Who saves one buys what they don't own yet.</summary>
public class OutfitStore(
    Wardrobe wardrobe, WardrobeItems items, Shop shop, RecordFiles files, WorldFiles worldFiles, Session session, Caller caller)
{
    private static readonly AssetKind KIND = AssetKind.Named("Outfit");

    public OutfitFullInfo Read(long id) => Describe(Get(id));

    /// <summary>
    /// Newest first. A null method or gender switches its filter off; a gender matches when it is
    /// among the outfit's GenderIds.
    /// </summary>
    public List<OutfitShortInfo> Own(int take, int skip, SaveOutfitMethod? method, long? gender) =>
    [
        .. session.Records<SavedOutfit>(
                $"""
                select data from outfits where owner = {caller.Id} and not is_deleted and ({method} is null or data ->> '$.SaveMethod' = {method})
                    and ({gender} is null or exists (select 1 from json_each(data, '$.GenderIds') where value = {gender}))
                order by id desc {Page.Rows(take, skip)}
                """)
            .Select(outfit => new OutfitShortInfo { Id = outfit.Id, Name = outfit.Name, SaveMethod = outfit.SaveMethod,
                Files = outfit.Files ?? worldFiles.Of(KIND, outfit.Id) }),
    ];

    public OutfitFullInfo Save(OutfitSaveModel model)
    {
        // An id above 0 must be an outfit of the caller's; otherwise a new one begins. Its id is
        // drawn now because the files are saved under it before the row exists.
        var outfit = model.Id > 0 ? GetOwn(model.Id) : new SavedOutfit { Id = session.NewId(), OwnerId = caller.Id };
        TextLength.Require(model.Name, TextLength.NAME);
        // Comes before the outfit is stored, so a purchase that throws leaves the saved outfit as
        // it was.
        shop.BuyClothes(model.WardrobeIds.Required());
        outfit.Name = model.Name;
        outfit.SaveMethod = model.SaveMethod;
        outfit.WardrobeIds = [.. model.WardrobeIds.Distinct()];
        // Whoever wears it can wear it again, whatever its items were made for.
        long[] wearers = model.GenderId > 0 ? [model.GenderId] : [.. outfit.GenderIds];
        // If the clothes suit gender 3 and the outfit already lists 1, saving with GenderId 2
        // gives 3 and 2, while saving with 0 gives 3 and 1.
        outfit.GenderIds = [.. wardrobe.GendersFor(model.WardrobeIds).Union(wearers)];
        outfit.Colors = model.UmaSharedColors;
        outfit.Files = files.Save(KIND, outfit.Id, model.Files);
        Save(outfit);
        return Describe(outfit);
    }

    public void Delete(long id)
    {
        // Called only for its refusal; the outfit it returns is not needed.
        GetOwn(id);
        session.Run($"update outfits set is_deleted = true where id = {id}");
    }

    /// <summary>
    /// On a known id only data is replaced, so is_deleted keeps its value.
    /// </summary>
    public void Save(SavedOutfit outfit) =>
        session.Run($"insert into outfits (id, data) values ({outfit.Id}, {outfit}) on conflict do update set data = excluded.data");

    /// <summary>A deleted outfit still clothes those who wear it in a video.</summary>
    private SavedOutfit Get(long id) =>
        session.Record<SavedOutfit>($"select data from outfits where id = {id}") ?? throw NotFound();

    /// <summary>
    /// Somebody else's outfit is refused just like a missing one, so the caller can't tell the two
    /// apart.
    /// </summary>
    private SavedOutfit GetOwn(long id) => Get(id) is { } outfit && outfit.OwnerId == caller.Id ? outfit : throw NotFound();

    private static Refusal NotFound() => Refusal.NotFound("This outfit");

    /// <summary>
    /// Each gender is given the same item ids. ToDictionary throws on a repeated key, so GenderIds
    /// must hold no duplicates; the Union in Save sees to that.
    /// </summary>
    private OutfitFullInfo Describe(SavedOutfit outfit) => new()
    {
        Id = outfit.Id,
        Name = outfit.Name,
        SaveMethod = outfit.SaveMethod,
        Files = outfit.Files ?? worldFiles.Of(KIND, outfit.Id),
        Wardrobes = items.Find(outfit.WardrobeIds),
        GenderWardrobes = outfit.GenderIds.ToDictionary(gender => gender, _ => items.Find(outfit.WardrobeIds).ConvertAll(item => item.Id)),
        UmaSharedColors = outfit.Colors,
    };
}
