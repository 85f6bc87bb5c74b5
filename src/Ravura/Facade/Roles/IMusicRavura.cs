using Ravura.ClientServer.Assets;

namespace Ravura;

/// <summary>Songs of the catalogue and sounds made by users.</summary>
public interface IMusicRavura : IMusicService, ISongService, IFavouriteMusicService;
