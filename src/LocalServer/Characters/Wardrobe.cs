using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>The clothes, hair and make-up of the sample world.</summary>
public class Wardrobe(WorldTables tables)
{
    private const string TABLE = "wardrobe/items";

    public WardrobeFullInfo Get(long id) => tables.Get<WardrobeFullInfo>(TABLE, id);
}
