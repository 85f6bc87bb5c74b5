/*
 * Gathers the app's fixed values in nested static classes, one for each area. The const values are
 * copied into the code that uses them when it is compiled, so after a change every assembly that
 * uses them must be built again; static readonly values are read at run time. Feedback and Regexes
 * build their texts from OutsideLinks.Current, so using them needs a readable "links.json". The
 * texts in LicensedMusic.Messages are looked up in Terms at each read instead of being kept.
 */
using System.Text.RegularExpressions;
using UIManaging.Localization;

namespace Common;

/// <summary>File names, limits, ids, setting keys and fixed texts that several parts of the app share.</summary>
public static class Constants
{
    public const int FRIENDS_TAB_INDEX = 3;

    /// <summary>The build index of the scene that stays loaded.</summary>
    public const int PERSISTENT_SCENE_INDEX = 1;

    public const int CHARACTERS_IN_EVENT_MAX = 3;
    public const int POPUPS_SORTING_LAYER = 100;
    /// <summary>
    /// Stays above POPUPS_SORTING_LAYER, with room between the two for further layers.
    /// </summary>
    public const int SNACKBAR_SORTING_LAYER = 200;

    /// <summary>The share of a progress bar that capturing the video takes.</summary>
    public const float RESERVED_PROGRESS_BAR_FOR_VIDEO_CAPTURING = 0.5f;

    /// <summary>
    /// Bare names without a folder. FileDefaultPaths joins three of them to its save folder, so
    /// renaming one here also moves the path there.
    /// </summary>
    public static class FileDefaultNames
    {
        public const string VOICE_TRACK_FILE = "UserVoice.wav";
        public const string FACE_ANIMATION_FILE = "FaceAnimation.txt";
        public const string CAMERA_ANIMATION_FILE = "CameraAnimation.txt";
        public const string LEVEL_TEMP_FILE = "LevelTempSave.txt";
    }

    /// <summary>Relative to the persistent-data folder, but for the album of recorded videos.</summary>
    public static class FileDefaultPaths
    {
        public const string SAVE_FOLDER = "Save";
        /// <summary>
        /// Put together at compile time, here to "Save/UserVoice.wav". A new SAVE_FOLDER therefore
        /// moves the voice, face, camera and level paths together.
        /// </summary>
        public const string VOICE_TRACK_PATH = SAVE_FOLDER + "/" + FileDefaultNames.VOICE_TRACK_FILE;
        public const string FACE_ANIMATION_PATH = SAVE_FOLDER + "/" + FileDefaultNames.FACE_ANIMATION_FILE;
        public const string CAMERA_ANIMATIONS_FOLDER = SAVE_FOLDER + "/CameraAnimations";
        public const string LEVEL_TEMP_PATH = SAVE_FOLDER + "/" + FileDefaultNames.LEVEL_TEMP_FILE;
        public const string RECORDED_VIDEOS_FOLDER = "Recordings";
    }

    public static class LevelDefaults
    {
        /// <summary>In seconds.</summary>
        public const float MAX_LEVEL_DURATION = 15f;

        /// <summary>In seconds, for a star creator.</summary>
        public const float MAX_LEVEL_DURATION_STAR = 60f;

        /// <summary>
        /// In milliseconds, unlike the two limits above, which are in seconds. At 500 ms an event,
        /// a level of 15 seconds has room for 30 events and one of 60 seconds for 120.
        /// </summary>
        public const int MIN_EVENT_DURATION_MS = 500;
    }

    /// <summary>
    /// All amounts are in megabytes. The reserves for set locations and characters are for one
    /// piece each: three characters, as many as CHARACTERS_IN_EVENT_MAX allows, come to 300.
    /// </summary>
    public static class Memory
    {
        public const int MIN_DISK_SPACE_REQUIRED_MB = 700;

        public const int RESERVED_MEMORY_PER_SETLOCATION_MB = 150;
        public const int RESERVED_MEMORY_PER_CHARACTER_MB = 100;
        public const int RESERVED_MEMORY_FOR_UMA_BUILD_PROCESS_MB = 100;
        public const int RESERVED_MEMORY_BY_ENGINE_MB = 100;
    }

    public static class Onboarding
    {
        public const string SEEN_SEASON_POPUP_IDENTIFIER = "SeenSeasonPopup";
        public const string CONTEXT_LOCAL_FILE_PATH = "Onboarding/Context";
        /// <summary>
        /// Hex digits without a leading "#"; code that needs the sign has to add it.
        /// </summary>
        public const string HIGHLIGHT_COLOR_STRING = "F95CAC";
        public const int MIN_PASSWORD_LENGTH = 8;
    }

    public static class Wardrobes
    {
        public const string HAIR_CATEGORY_NAME = "Hair";
        public const string FACIAL_HAIR_CATEGORY_NAME = "Facial Hair";
        public const string EYE_BROWS_CATEGORY_NAME = "Eyebrows";

        // Negative categories exist in the app only.
        public const long DRESS_UP_CATEGORY_ID = -99999999;
        /// <summary>
        /// The same number as DRESS_UP_CATEGORY_ID. One is the id of a category and the other of a
        /// subcategory, so the two kinds must not share one lookup.
        /// </summary>
        public const long FAVOURITE_OUTFIT_SUBCATEGORY_ID = -99999999;
        public const long RECENT_OUTFIT_SUBCATEGORY_ID = -88888888;
        public const long COLLECTIONS_CATEGORY_ID = -77777777;

        /// <summary>
        /// Type ids are a numbering of their own, apart from the category ids above: dress-up has
        /// the type 4 but the category id -99999999.
        /// </summary>
        public const long BODY_CATEGORY_TYPE_ID = 1;
        public const long CLOTHES_CATEGORY_TYPE_ID = 2;
        public const long MAKEUP_CATEGORY_TYPE_ID = 3;
        public const long DRESS_UP_CATEGORY_TYPE_ID = 4;
    }

    public static class Genres
    {
        public const long NEW_GENRE_ID = 29;
        public const string NEW_GENRE_NAME = "New";
        public const int NEW_GENRE_SORT_ORDER = 5;
    }

    /// <summary>
    /// BadgeColors has seven entries, so a rank used as its index must lie between 0 and 6; any
    /// other throws. Ranks 0 to 3 are white, and the first other colour stands at 4, the same
    /// number as DISPLAY_COMMENT_BADGE_FROM_LEVEL. A new rank needs a new entry at the end.
    /// </summary>
    public static class CreatorScore
    {
        /// <summary>The colour of a user's name by the rank of his badge.</summary>
        public static readonly Color[] BadgeColors =
        [
            Color.WHITE,
            Color.WHITE,
            Color.WHITE,
            Color.WHITE,
            new Color32(107, 177, 250),
            new Color32(181, 137, 255),
            new Color32(198, 68, 134),
        ];

        public const int DISPLAY_COMMENT_BADGE_FROM_LEVEL = 4;
    }

    /// <summary>
    /// BROKEN_CHARACTER is a sentence to show, while the constants named as codes or identifiers
    /// are values to compare, even where one reads like a sentence. Rewording such a value changes
    /// what it matches.
    /// </summary>
    public static class ErrorMessage
    {
        public const string BROKEN_CHARACTER =
            "Something went wrong with the character you are using.\n Please try a different one";

        public const string COPYRIGHT_ERROR_IDENTIFIER = "CopyrightedContent";
        public const string MODERATION_FAILED_ERROR_CODE = "Video content is inappropriate";
        public const string TEMPLATE_MODERATION_FAILED_ERROR_CODE = "TemplateNameModerationNotPassed";
        public const string TEMPLATE_NAME_TAKEN_ERROR_CODE = "TemplateNameNotUnique";
        public const string ASSET_INACCESSIBLE_IDENTIFIER = "Inaccessible";
        public const string SOUND_INACCESSIBLE_IDENTIFIER = "SongNotAvailable";
    }

    /// <summary>How large a picked file may be; a megabyte is 1,000,000 bytes.</summary>
    public static class SourceFileSizes
    {
        /// <summary>
        /// From 1,000,000 to 25,000,000 bytes. A tuple cannot be const, hence static readonly.
        /// </summary>
        public static readonly (float Min, float Max) CONVERT_VIDEO_SOURCE_FILE_SIZE_RANGE_MB = (1, 25);
        /// <summary>
        /// The lower end is 0.015 MB, which is 15,000 bytes.
        /// </summary>
        public static readonly (float Min, float Max) CONVERT_IMAGE_SOURCE_FILE_SIZE_RANGE_MB = (0.015f, 7);
        public static readonly (float Min, float Max) CONVERT_AUDIO_SOURCE_FILE_SIZE_RANGE_MB = (0.3f, 25);
    }

    /// <summary>Pictures that the server stores under a key.</summary>
    public static class FileKeys
    {
        public const string LEVEL_CREATION_LOCKED_BG = "popup/level_creation/locked";
        public const string LEVEL_CREATION_UNLOCKED_BG = "popup/level_creation/unlocked";
        public const string CREATE_KAVOMI_CHARACTER_POPUP = "popup/character/force_creation";
    }

    public static class TasksPageTabs
    {
        public const int STYLE_BATTLES = 0;
        public const int IN_VOTING = 1;
    }

    public static class DotIndicators
    {
        public const string Invite = "InviteDotIndicators";
    }

    public static class Templates
    {
        public const int TEMPLATE_PAGE_SIZE = 18;
    }

    public static class Features
    {
        /// <summary>
        /// As it is not const, the compiler does not report the code behind the switch as
        /// unreachable, and other assemblies see a new value without being rebuilt.
        /// </summary>
        public static readonly bool AI_REMIX_ENABLED = false;
        public const string VIDEO_TO_FEED_UNLOCKED_POPUP_DISPLAYED = "VIDEO_TO_FEED_UNLOCKED_POPUP_DISPLAYED";
    }

    public static class ProfileLinks
    {
        public const string LINK_KEY_TIKTOK = "tiktok_link";
        public const string LINK_KEY_INSTAGRAM = "instagram_link";
        public const string LINK_KEY_YOUTUBE = "youtube_link";
    }

    public static class Quests
    {
        public const long LIKE_VIDEOS_QUEST_ID = 2;
        public const long SEASON_QUEST_GROUP_NUMBER = 3;
    }

    public static class LicensedMusic
    {
        public static class Constraints
        {
            public const int LICENSED_SONGS_IN_LEVEL_COUNT_MAX = 4;
            /// <summary>
            /// Times the 4 songs above, this makes 60 seconds, as long as MAX_LEVEL_DURATION_STAR.
            /// </summary>
            public const float LICENSED_SONG_DURATION_USAGE_MAX_SEC = 15f;
        }

        /// <summary>
        /// These are properties, not fields, so each read takes the text from the Terms that are
        /// current then. The text needs "{0}" where the limit belongs: without it the number is
        /// silently left out, and a malformed placeholder throws a FormatException.
        /// </summary>
        public static class Messages
        {
            public static string UNIQUE_MUSIC_PER_LEVEL_LIMIT_REACHED =>
                string.Format(Terms.Current.Get("LICENSED_SONGS_PER_VIDEO_FORMAT"), Constraints.LICENSED_SONGS_IN_LEVEL_COUNT_MAX);

            public static string MAX_DURATION_PER_LEVEL_LIMIT_REACHED =>
                string.Format(Terms.Current.Get("LICENSED_SONG_SECONDS_FORMAT"), Constraints.LICENSED_SONG_DURATION_USAGE_MAX_SEC);
        }
    }

    public static class Crew
    {
        public const string LAST_ANNOUNCEMENT_CLOSED_WEEK = "last_announcement_closed_week";
        /// <summary>
        /// A pattern for string.Format, not a finished key: the id 42 gives
        /// "CrewRequestApproved_42". Used unfilled, it would be one key for all requests.
        /// </summary>
        public const string JOIN_REQUEST_HANDLED_KEY = "CrewRequestApproved_{0}";
    }

    public static class Feedback
    {
        /// <summary>
        /// The subject is part of an address, so its spaces are written as "%20"; a new subject
        /// must be escaped likewise.
        /// </summary>
        public static readonly string FEEDBACK_EMAIL =
            $"mailto:{OutsideLinks.Current.FeedbackAddress}?subject=Kavomi%20app%20feedback";
    }

    public static class VideoMessage
    {
        public const float SCALE_MIN = 0.3f;
        public const float SCALE_MAX = 3f;
        public const int BACKGROUNDS_PAGE_SIZE = 20;
        public const int BACKGROUNDS_CACHE_CAPACITY = 5;
    }

    public static class VideoRenderingResolution
    {
        public static readonly Vector2Int PORTRAIT_720 = new(720, 1280);
        public static readonly Vector2Int PORTRAIT_1080 = new(1080, 1920);
        /// <summary>
        /// The cast comes before the division, since whole numbers would give 0 instead of 0.5625.
        /// Static fields are set in the order they are written, so PORTRAIT_1080 must stay above
        /// this line. PORTRAIT_720 has the same aspect.
        /// </summary>
        public static readonly float PORTRAIT_ASPECT = (float)PORTRAIT_1080.X / PORTRAIT_1080.Y;
        public static readonly Vector2Int LANDSCAPE_1080 = new(1920, 1080);
        public static readonly Vector2Int LANDSCAPE_2160 = new(3840, 2160);
        public static readonly Vector2Int LANDSCAPE_720 = new(1280, 720);
    }

    public static class ThumbnailSettings
    {
        public const float CHARACTER_PHOTO_BOOTH_RENDER_SCALE = 2f;
        public const float PROFILE_PHOTO_BOOTH_RENDER_SCALE = 2f;
    }

    public static class Captions
    {
        /// <summary>
        /// Has to stay between FONT_SIZE_MIN and FONT_SIZE_MAX, now 30 and 160.
        /// </summary>
        public const int DEFAULT_FONT_SIZE = 80;

        /// <summary>A position is stored as a whole number: the normalized position times this.</summary>
        public const float INT_POS_MULTIPLIER = 10000f;

        public const int POS_MIN = 0;
        /// <summary>
        /// The normalized position 1 times INT_POS_MULTIPLIER, so both must change together; 0.25
        /// is stored as 2500. Another multiplier would also shift positions that are already
        /// stored.
        /// </summary>
        public const int POS_MAX = 10000;
        public const int CAPTIONS_PER_EVENT_MAX = 16;
        public const float FONT_SIZE_MIN = 30f;
        public const float FONT_SIZE_MAX = 160f;
    }

    public static class Feed
    {
        public const int LIKES_GIVEN_TO_RECOMMEND_FOLLOWING = 3;
    }

    public static class HomePage
    {
        public const string ANDROID_BT_HEADSET_WARNING_DISPLAYED = "AndroidBtHeadsetWarningPopupDisplayed";
    }

    /// <summary>
    /// The host is escaped so that its dots match only dots. The pattern covers the whole address:
    /// a path of "/video/a_Xy12" gives the groups "a" and "Xy12", while anything after the id, such
    /// as a query, prevents a match.
    /// </summary>
    public static class Regexes
    {
        /// <summary>A shared video's address: group 1 is one letter, group 2 the video's id text.</summary>
        public static readonly string VIDEO_LINK =
            $"^https://{Regex.Escape(OutsideLinks.Current.SharedVideoHost)}/video/([a-z])_([a-zA-Z0-9]+)$";
    }

    public static class Binding
    {
        public const string WATERMARK_ANIMATION = "Watermark Animation";
    }

    public static class RaceIds
    {
        public const long KAVOMI = 1;
    }

    public static class Notifications
    {
        /// <summary>Notifications no further apart than this are grouped.</summary>
        public static readonly TimeSpan GROUP_NOTIFICATIONS_THRESHOLD = TimeSpan.FromMinutes(10);

        /// <summary>
        /// Two notifications stay single however close they are; it takes a third to make a group.
        /// </summary>
        public const int GROUP_SIZE_MIN = 3;
    }
}
