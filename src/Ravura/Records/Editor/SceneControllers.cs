/*
 * Describes the scene, the music and the visual effect of an event as plain records. They name
 * their assets by id, and most ids have a property for the loaded asset itself. The two are set
 * separately, so code that swaps an asset must update both, or id and object disagree. Nullable
 * ids mark what a record can do without, such as a video or a photo.
 */
#nullable disable
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace Models;

/// <summary>The scene of an event, with the picture or video shown in it.</summary>
public class SetLocationController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public long SetLocationId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public long? TimeOfDay { get; set; }
    public long WeatherId { get; set; }
    public long? TimelapseSpeed { get; set; }
    /// <summary>
    /// Clip, photo and background have an id each, and setting one leaves the others as they are.
    /// </summary>
    public long? VideoClipId { get; set; }
    public long? PhotoId { get; set; }
    public long? SetLocationBackgroundId { get; set; }
    /// <summary>
    /// Null means that no start is given, which differs from 0, the very beginning of the video.
    /// </summary>
    public int? VideoActivationCue { get; set; } // milliseconds into the video
    public int? VideoEndCue { get; set; }
    public int VideoSoundVolume { get; set; } // percent
    public virtual SetLocationFullInfo SetLocation { get; set; }
    public virtual VideoClipFullInfo VideoClip { get; set; }
    public virtual PhotoFullInfo Photo { get; set; }
    public virtual SetLocationBackground SetLocationBackground { get; set; }
    public virtual PictureInPictureSettings PictureInPictureSettings { get; set; }
}

/// <summary>The music of an event: a song, a user's sound or a licensed track.</summary>
public class MusicController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    /// <summary>
    /// Song, user sound and external track are independent properties, so switching from one kind
    /// to another means clearing the old id and object too.
    /// </summary>
    public long? SongId { get; set; }
    public long? ScoreId { get; set; }
    public long? UserSoundId { get; set; }
    public long? ExternalTrackId { get; set; }
    public int ActivationCue { get; set; } // milliseconds into the track
    public int EndCue { get; set; }
    public int LevelSoundVolume { get; set; } // percent
    public virtual SongInfo Song { get; set; }
    public virtual UserSoundFullInfo UserSound { get; set; }
    public virtual ExternalTrackInfo ExternalTrack { get; set; }
}

/// <summary>The visual effect of an event.</summary>
public class VfxController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public long VfxId { get; set; }
    public int AnimationSpeed { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public bool Looping { get; set; }
    public virtual VfxInfo Vfx { get; set; }
}
