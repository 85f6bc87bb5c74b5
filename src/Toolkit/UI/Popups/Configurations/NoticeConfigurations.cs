/*
 * Carries the texts and callbacks of several notices to the popups that show them. Constructors
 * fix the PopupType where a notice has its own. ContactSignedPopupConfiguration sets none, so
 * whoever creates it has to.
 */
namespace UIManaging.PopupSystem.Configurations;

public class ContactSignedPopupConfiguration : InformationPopupConfiguration
{
    /// <summary>
    /// Runs on a tap without closing the popup.
    /// </summary>
    public Action? OnCheckItOut { get; set; }

    public string? RichTextTitle { get; set; }
}

public class ExitVotingPopupConfiguration : PopupConfiguration
{
    public ExitVotingPopupConfiguration() => PopupType = PopupType.ExitVotingFeedPopup;

    /// <summary>
    /// Called only on confirming, after the popup has been told to hide; OnClose gets null for
    /// either button.
    /// </summary>
    public Action? ExitConfirmed { get; set; }
}

public class CopyrightFailedPopupConfiguration() : PopupConfiguration(PopupType.CopyrightFailedPopup, null, "");

public class DirectMessagesLockedPopupConfiguration : PopupConfiguration
{
    public DirectMessagesLockedPopupConfiguration() => PopupType = PopupType.DirectMessagesLocked;
}

/// <summary>A service that the page depends on gives no answer.</summary>
public class ServerDownPopupConfiguration : AlertPopupConfiguration
{
    public ServerDownPopupConfiguration() => PopupType = PopupType.ServerDown;
}

/// <summary>Asks before the changes of an editor are lost.</summary>
public class StashEditorChangesPopupConfigs : DialogDarkPopupConfiguration
{
    /// <summary>
    /// Opaque violet, which DialogDarkPopup puts in place of the body's own colour.
    /// </summary>
    private static readonly Color32 BACKGROUND_COLOR = new(98, 42, 205, 255);

    public StashEditorChangesPopupConfigs() =>
        (PopupType, CustomBackgroundColor) = (PopupType.StashChangesBeforeExitEditorPopup, BACKGROUND_COLOR);
}
