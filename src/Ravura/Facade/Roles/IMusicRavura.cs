using Ravura.ClientServer.Assets;
using Ravura.Services._7Digital;
using Ravura.Services.Advertising;

namespace Ravura;

/// <summary>Songs of the catalogue, sounds made by users, and licensed music.</summary>
public interface IMusicRavura : IMusicService, ISongService, IUserSoundsService, IFavouriteMusicService, IExternalMusicRavura;

public interface IExternalMusicRavura : IMusicProviderService, IExternalTrackSearchServiceRavura;

public interface IExternalTrackSearchServiceRavura : IExternalTrackSearchService;

/// <summary>Songs that are advertised.</summary>
public interface IAdsRavura : IAdvertisingService;
