namespace Models;

/// <summary>Where a link on a published video leads; the video names its links by this in lower case.</summary>
public enum ExternalLinkType
{
    Discord = 0,
    OtherLink = 1,
    Invalid = 2,
}
