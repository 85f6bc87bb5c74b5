using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A row asks for its sound to be selected and played, or stopped when it plays already.</summary>
/// <param name="ActivationCue">In seconds.</param>
public sealed record SongSelectedEvent(IPlayableMusic Playable, float ActivationCue = 0);

/// <summary>A sound of the user has a new name.</summary>
public sealed record UserSoundUpdatedEvent(UserSoundFullInfo UserSoundFullInfo);

public sealed record SoundAddedToFavoritesEvent(FavouriteMusicInfo FavoriteSound);
