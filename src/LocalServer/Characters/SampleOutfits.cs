using LocalServer.Catalogue;
using LocalServer.Storage;
using LocalServer.World;

namespace LocalServer.Characters;

/// <summary>Outfits that the sample user has put together, and those that others wear in their videos.</summary>
public class SampleOutfits(WorldTables tables, Wardrobe wardrobe, Session session) : ISamples
{
    public void Add()
    {
        foreach (var outfit in tables.All<SavedOutfit>("wardrobe/outfits"))
        {
            if (outfit.OwnerId == 0) outfit.OwnerId = WorldSeed.SAMPLE_USER;
            outfit.GenderIds = wardrobe.GendersFor(outfit.WardrobeIds);
            session.Run($"insert or ignore into outfits (id, data) values ({outfit.Id}, {outfit})");
        }
    }
}
