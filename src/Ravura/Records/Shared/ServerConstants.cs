namespace Ravura.Models;

/// <summary>Ids and names that the app and the server agree on.</summary>
public static class ServerConstants
{
    public static class LevelType
    {
        public const long STANDARD = 1;
        public const long VIDEO_MESSAGE = 2;
    }

    public static class VideoPublishingType
    {
        public const long STANDARD = 1;
        public const long VIDEO_MESSAGE = 2;
    }

    public static class MetaData
    {
        public const long LOCOMOTION_MOVEMENT_TYPE_ID = 1;
        public const long SITTING_MOVEMENT_TYPE_ID = 2;
        public const long STANDING_MOVEMENT_TYPE_ID = 3;
    }

    /// <summary>Where on a character a visual effect can be placed; the root is the character itself, not a bone.</summary>
    public static class VfxAnchorNames
    {
        public const string RIGHT_HAND = "right_hand";
        public const string LEFT_HAND = "left_hand";
        public const string SPINE = "spine";
        public const string HEAD = "head";
        public const string MOUTH = "mouth";
        public const string ROOT = "root";
    }

    public static class Wardrobes
    {
        public const long HAIR_CATEGORY_ID = 5;
    }
}
