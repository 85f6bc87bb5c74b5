/*
 * Holds the face animations, voices, expressions and captions that events use.
 * CharacterControllerFaceVoice brings the first three together for one character, each by an
 * optional key, whereas a Caption hangs from the event directly. Times of a FaceAnimation are in
 * milliseconds: a Duration of 15000 is 15 seconds, and a MusicStartCue of 30000 means that the
 * recording began half a minute into the music. Expressions are grouped in bundles, and bundles in
 * categories. The classes only store values, so units, ranges and matching keys are kept by the
 * code that fills them.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A recorded face animation.</summary>
public class FaceAnimation : IAsset, IMainFileContainable, ITaggable
{
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long FaceAnimationCategoryId { get; set; }
    public long? Size { get; set; }
    /// <summary>In milliseconds.</summary>
    public int? Duration { get; set; }
    /// <summary>
    /// Null when the rate is not known, so check it before dividing by it or multiplying with it.
    /// </summary>
    public int? FrameRate { get; set; }
    /// <summary>Where in the music the recording started, in milliseconds.</summary>
    public int? MusicStartCue { get; set; }
    public long UploaderUserId { get; set; }
    /// <summary>
    /// Null until assigned; unlike the sets below it does not start out empty.
    /// </summary>
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public FaceAnimationCategory FaceAnimationCategory { get; set; }
    public Group Group { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// The dancers refer back through FaceAnimationNavigation, since their FaceAnimation property
    /// is the key.
    /// </summary>
    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancer { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public List<FileInfo> Files { get; set; }
}

public class FaceAnimationCategory : IEntity, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Gives categories their order explicitly; the Id should not be used for sorting in its place.
    /// </summary>
    public int SortOrder { get; set; }
    public ICollection<FaceAnimation> FaceAnimation { get; set; } = new HashSet<FaceAnimation>();
}

/// <summary>A recorded voice.</summary>
public class VoiceTrack : IMainFileContainable, IGroupAccessible, ITimeChangesTrackable
{
    /// <summary>
    /// Null until assigned, and independent of the FilesInfo text below: filling one does not fill
    /// the other.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long LanguageId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long? Size { get; set; }
    /// <summary>
    /// Channels, SamplingSize and SamplingFrequency are each null when not known, so a calculation
    /// from them has to cover a missing value.
    /// </summary>
    public int? Channels { get; set; }
    public int? SamplingSize { get; set; }
    /// <summary>
    /// Not nullable, unlike the Duration of a face animation: an unset length reads 0 and cannot be
    /// told from an empty recording.
    /// </summary>
    public int Duration { get; set; }
    public int? SamplingFrequency { get; set; }
    public string FilesInfo { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Language Language { get; set; }

    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
}

/// <summary>One expression of a bundle.</summary>
public class ExtremeExpression
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long ExtremeExpressionBundleId { get; set; }
    /// <summary>
    /// The place of the expression within its bundle has to come from here, because the bundle
    /// keeps its expressions in a set without a dependable order.
    /// </summary>
    public int ExtremeExpressionIndex { get; set; }
    public long ReadinessId { get; set; }

    public ExtremeExpressionBundle ExtremeExpressionBundle { get; set; }
    public Readiness Readiness { get; set; }

    /// <summary>
    /// Face controllers point to a single expression and not to the bundle; from a controller, the
    /// bundle is reached through ExtremeExpression and then ExtremeExpressionBundle.
    /// </summary>
    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
}

public class ExtremeExpressionBundle
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public string DisplayName { get; set; }
    /// <summary>
    /// The category belongs to the bundle, so an expression has none of its own and takes it from
    /// its bundle.
    /// </summary>
    public long ExtremeExpressionBundleCategoryId { get; set; }
    public long? Size { get; set; }
    public long UploaderUserId { get; set; }

    public ExtremeExpressionBundleCategory ExtremeExpressionBundleCategory { get; set; }
    public Group Group { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<ExtremeExpression> ExtremeExpression { get; set; } = new HashSet<ExtremeExpression>();
}

/// <summary>A category of expression bundles.</summary>
public class ExtremeExpressionBundleCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<ExtremeExpressionBundle> ExtremeExpressionBundle { get; set; } = new HashSet<ExtremeExpressionBundle>();
}

/// <summary>A text on an event.</summary>
public class Caption : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    /// <summary>
    /// Numbers the captions of an event, as in the controllers. A caption has no cues, so the class
    /// gives no start or end within the event.
    /// </summary>
    public int ControllerSequenceNumber { get; set; }
    public int PositionX { get; set; }
    public int PositionY { get; set; }
    /// <summary>
    /// Stored as given and not reduced to one turn: 370 and 10 are the same angle but compare as
    /// different values.
    /// </summary>
    public int RotationDegrees { get; set; }
    public long FontId { get; set; }
    public int FontSize { get; set; }
    /// <summary>
    /// May be null as well as empty, since nullable checks are off and the property has no initial
    /// value.
    /// </summary>
    public string Text { get; set; }
    public int TextColor { get; set; }
    public int BackgroundColor { get; set; }

    public Event Event { get; set; }
    public Font Font { get; set; }
}

/// <summary>A font of captions and stickers.</summary>
public class Font
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Caption> Caption { get; set; }
    /// <summary>
    /// Stickers reach their font through the controller that places them, so the font is set for
    /// each use and not for the sticker itself.
    /// </summary>
    public ICollection<StickerController> StickerController { get; set; } = new HashSet<StickerController>();
}
