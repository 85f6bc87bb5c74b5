using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Reads and keeps outfits.</summary>
public class OutfitStore(Wardrobe wardrobe, Session session)
{
    public OutfitFullInfo Read(long id) => Describe(Get(id));

    public SavedOutfit Get(long id) =>
        session.Record<SavedOutfit>($"select data from outfits where id = {id}") ?? throw Refusal.NotFound("This outfit");

    public void Save(SavedOutfit outfit) =>
        session.Run($"insert into outfits (id, data) values ({outfit.Id}, {outfit}) on conflict do update set data = excluded.data");

    public OutfitFullInfo Describe(SavedOutfit outfit) => new()
    {
        Id = outfit.Id,
        Name = outfit.Name,
        SaveMethod = outfit.SaveMethod,
        Files = outfit.Files,
        Wardrobes = [.. outfit.WardrobeIds.Select(wardrobe.Get)],
        GenderWardrobes = new Dictionary<long, List<long>> { [outfit.GenderId] = outfit.WardrobeIds },
        UmaSharedColors = outfit.Colors,
    };
}
