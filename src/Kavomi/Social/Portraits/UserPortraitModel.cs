/*
 * Describes whose portrait to load and in which size. The factories fill it from a profile or from
 * a video's owner, and UserPortrait turns it back into a CharacterInfo for the download.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace UIManaging.Common.Portraits;

/// <summary>Whose portrait is shown: that of the user's main character.</summary>
public sealed class UserPortraitModel
{
    public enum State
    {
        Available = 0,
        Blocked = 1,
        Missing = 2,
    }

    /// <summary>
    /// Stays Available unless set, that being the zero value; Of relies on this.
    /// </summary>
    public State UserState;
    public long UserGroupId;
    public long UserMainCharacterId;

    /// <summary>Null when they have to be looked up.</summary>
    public List<FileInfo>? MainCharacterThumbnail;

    /// <summary>
    /// When null, as OwnerOf leaves it, UserPortrait falls back to 128x128.
    /// </summary>
    public Resolution? Resolution;

    public static UserPortraitModel Of(Profile profile, Resolution resolution) => new()
    {
        Resolution = resolution,
        UserGroupId = profile.MainGroupId,
        UserMainCharacterId = profile.MainCharacter.Id,
        MainCharacterThumbnail = profile.MainCharacter.Files,
    };

    /// <summary>
    /// An owner without a main character gives Missing and character id 0, so check the state
    /// before using the id.
    /// </summary>
    public static UserPortraitModel OwnerOf(Video video) => new()
    {
        UserState = video.Owner.MainCharacterId is null ? State.Missing : State.Available,
        UserGroupId = video.GroupId,
        UserMainCharacterId = video.Owner.MainCharacterId ?? 0,
        MainCharacterThumbnail = video.Owner.MainCharacterFiles,
    };

    public override string ToString() => $"UserGroupId: {UserGroupId}";

    internal CharacterInfo ToCharacter() => new() { Id = UserMainCharacterId, Files = MainCharacterThumbnail };
}
