using LocalServer.Catalogue;
using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.World;

namespace LocalServer.Characters;

/// <summary>
/// Outfits that the sample user has put together, and those that others wear in their videos. Whoever the sample world dresses owns what
/// he wears.
/// </summary>
public class SampleOutfits(WorldTables tables, Wardrobe wardrobe, Shop shop, Session session) : ISamples
{
    public void Add()
    {
        foreach (var outfit in tables.All<SavedOutfit>("wardrobe/outfits"))
        {
            if (outfit.OwnerId == 0) outfit.OwnerId = WorldSeed.SAMPLE_USER;
            outfit.GenderIds = wardrobe.GendersFor(outfit.WardrobeIds);
            session.Run($"insert or ignore into outfits (id, data) values ({outfit.Id}, {outfit})");
            shop.GiveClothes(outfit.OwnerId, outfit.WardrobeIds);
        }

        foreach (var look in tables.ReadPlain<SampleLook>("people/looks"))
        {
            var owner = session.Value<long?>($"select owner from characters where id = {look.CharacterId}");
            if (owner is not null) shop.GiveClothes(owner.Value, look.WornIds);
        }
    }
}
