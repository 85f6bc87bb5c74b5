/*
 * Builds sample popups and snack bars with invented content, so that they can be looked at without
 * the situations that normally bring them up. Both public methods are iterators: nothing is made
 * until the caller enumerates, and enumerating again makes new objects. The lambdas passed as
 * callbacks are empty, so using a sample sets off no real work through them. StalledRendering
 * supplies the publishing page with a rendering that never ends.
 */
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace Kavomi.Gallery;

/// <summary>The popups and snack bars that all areas use.</summary>
internal sealed class CommonGallerySamples : IGallerySamples
{
    /// <summary>
    /// Used for popups of several kinds, so that their layouts can be compared with the same amount
    /// of text.
    /// </summary>
    private const string TEXT = "Your clips and the music are kept. You can go on later from your profile.";

    public IEnumerable<PopupConfiguration> CreatePopups()
    {
        // These types share one configuration class and differ only in PopupType. Another type
        // that takes the same class and texts can simply join the array.
        foreach (var type in new[]
        {
            PopupType.Dialog, PopupType.DiscardRecordingsPopup, PopupType.UnfinishedVideo, PopupType.NativeGalleryPermission,
        })
            yield return new DialogPopupConfiguration
            {
                PopupType = type,
                Title = "Leave the studio?",
                Description = TEXT,
                YesButtonText = "Leave",
                NoButtonText = "Stay",
            };
        // Only the type is set for these seven. Titles, texts and buttons are left at the
        // configuration's defaults, so the samples show what appears when a caller passes nothing
        // else.
        foreach (var type in new[]
        {
            PopupType.ContactPermission, PopupType.PhoneCallPermissionPopup, PopupType.CameraPermission,
            PopupType.NotificationsPermissionLarge,
            PopupType.NotificationsPermissionSmall, PopupType.UploadVideoToFeedPopup, PopupType.SoundAddedToFavorites,
        })
            yield return new DialogPopupConfiguration { PopupType = type };
        // All six get the red text on the button that confirms, so it can be judged in each of the
        // dark layouts.
        foreach (var type in new[]
        {
            PopupType.DialogDark, PopupType.DialogDarkV2, PopupType.DialogDarkV3, PopupType.DialogDarkV3Vertical,
            PopupType.DialogDarkV3Reversed,
            PopupType.ConfirmCrewBackgroundChange,
        })
            yield return new DialogDarkPopupConfiguration
            {
                PopupType = type,
                Title = "Leave the crew?",
                Description = TEXT,
                YesButtonText = "Leave",
                YesButtonSetTextColorRed = true,
                NoButtonText = "Stay",
            };

        // No PopupType is set here, nor in the other initialisers that leave it out; such a
        // configuration keeps the type it has from its own class.
        yield return new StashEditorChangesPopupConfigs
        {
            Title = "Discard changes?",
            Description = TEXT,
            YesButtonText = "Leave",
            NoButtonText = "Cancel",
        };
        // One initialiser serves all three, so AlertPopup gets a title too. The error handlers set
        // a title only for the other two types.
        foreach (var type in new[] { PopupType.AlertPopup, PopupType.AlertWithTitlePopup, PopupType.FilesInconsistency })
            yield return new AlertPopupConfiguration
            {
                PopupType = type,
                Title = "Not enough space",
                Description = TEXT,
                ConfirmButtonText = "I understand",
            };

        yield return new ServerDownPopupConfiguration { Title = "Selfies are taking a break", Description = TEXT, ConfirmButtonText = "Go back" };
        yield return new AlertPopupConfiguration { PopupType = PopupType.VideoToFeedUnlocked };
        // WarningVariantIndexes counts from zero, so 2 marks the third variant, "Delete". If the
        // variants are reordered, the index has to move along. The null actions leave the variants
        // without anything to run.
        foreach (var type in new[] { PopupType.ActionSheet, PopupType.ActionSheetDark })
            yield return new ActionSheetPopupConfiguration
            {
                PopupType = type,
                Description = "What about this video?",
                Variants = [new("Save as draft", null), new("Start over", null), new("Delete", null)],
                WarningVariantIndexes = [2],
            };

        yield return new QuestionPopupConfiguration
        {
            PopupType = PopupType.Question,
            Title = "Whoops",
            Description = "You haven't chosen a character yet.",
            Answers = [new("Choose one", null), new("Make a new one", null)],
        };
        yield return new InputPopupConfiguration { Title = "Name your template", PlaceholderText = "Dancing on the roof" };
        yield return new PasswordPopupConfiguration { PopupType = PopupType.Password, Password = "secret" };
        yield return new InformationPopupConfiguration
        {
            PopupType = PopupType.FileSizeReachedLimitError,
            Title = "File is too big...",
            Description = "50 MB is the limit.",
        };
        // The short form of an error, the message alone, as GetPopupConfig builds it for whatever
        // is not an exception.
        yield return new ExceptionPopupConfiguration { PopupType = PopupType.Fail, Description = "The figure 12 has no head." };
        // Laid out as GetPopupConfig does it for an exception: message, empty line, stack trace.
        // Environment.StackTrace gives the trace of this very call, so the popup has to cope with
        // real lines of real length.
        yield return new ExceptionPopupConfiguration
        {
            PopupType = PopupType.Exception,
            Description = $"InvalidOperationException: The figure 12 has no head.\n\n{Environment.StackTrace}",
        };
        foreach (var type in new[] { PopupType.InformationMessage, PopupType.UserBlockingSucceed, PopupType.Success })
            yield return new InformationMessageConfiguration
            {
                PopupType = type,
                Description = "You won't see videos by this person any more.",
            };

        yield return new ExitVotingPopupConfiguration();
        yield return new DataPrivacyOverlayConfiguration();
        yield return new CopyrightFailedPopupConfiguration();
        yield return new DirectMessagesLockedPopupConfiguration();
        yield return new ContactSignedPopupConfiguration
        {
            PopupType = PopupType.ContactSignedUp,
            RichTextTitle = "Maya is here!",
            Description = "She is in your contacts. Say hello before the others do.",
        };
        // The same configuration that TellOfSlowConnection shows, so this sample looks like the
        // popup that users get.
        yield return new InformationPopupConfiguration { PopupType = PopupType.SlowConnection };
        yield return new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = "Creating account" };
        yield return new ContentSavingPopupConfiguration
        {
            PopupType = PopupType.ContentSaving,
            Title = "Your video is being saved",
            ProgressMessage = "Saving",
        };
        yield return new LoadingIndicatorPopupConfiguration();
        // The cancel action is an empty lambda and not null, so a request to cancel finds
        // something to call and changes nothing.
        yield return new SimulatedPageLoadingPopupConfiguration("Setting the stage", "Loading") { CancelActionRequested = () => { } };
        // The page gets its state from StalledRendering, which stays at 0.4 and is never finished
        // or cancelled. So it does not complete by itself while somebody looks at it.
        yield return new VideoPublishingLoadingPagePopupConfiguration("Publishing your video", "Saving", new StalledRendering())
        {
            CancelActionRequested = () => { },
        };
        // Only the nickname is filled in; the rest of the profile keeps its defaults.
        yield return new ActionSheetUserConfiguration
        {
            PopupType = PopupType.ActionSheetUser,
            Profile = new Profile { NickName = "maya" },
            Variants = [new("Unfollow", null)],
        };
        yield return new LoginPopupConfiguration(_ => { }, null);
        // Kept in a local variable because the next line needs both the whole list and one item of
        // it.
        CountryCode[] countries = [new("France", "FR", "FRA", 33), new("Sweden", "SE", "SWE", 46), new("Brazil", "BR", "BRA", 55)];
        // The second argument is taken from the same array, index 1 being Sweden, so it is certain
        // to be one of the countries in the list.
        yield return new CountryCodePickerPopupConfiguration(countries, countries[1], _ => { });
        yield return new TaggedUsersPopupConfiguration([new TaggedGroup { GroupId = 1, GroupNickname = "maya" }]);
    }

    /// <summary>
    /// Here the class alone tells one kind from another, so no type has to be set. A new kind of
    /// snack bar needs a line of its own.
    /// </summary>
    public IEnumerable<SnackBarConfiguration> CreateSnackBars()
    {
        // Shared by the two success bars and the one for a published video, so that these differ
        // in their looks and not in their title.
        const string DONE = "Your video is live.";
        yield return new InformationSnackBarConfiguration { Title = "New clothes have arrived." };
        yield return new InformationDarkSnackBarConfiguration { Title = "New clothes have arrived." };
        yield return new InformationShortSnackBarConfiguration { Title = "Copied" };
        yield return new MessagesLockedSnackBarConfiguration { Title = "Only friends can write to each other." };
        yield return new SuccessSnackBarConfiguration { Title = DONE };
        yield return new SuccessDarkSnackBarConfiguration { Title = DONE };
        yield return new FailSnackBarConfiguration { Title = "Couldn't save your video. Try again." };
        yield return new PurchaseSuccessSnackBarConfiguration { Title = "The jacket is yours." };
        yield return new PurchaseFailedSnackBarConfiguration { Title = "The payment didn't go through." };
        yield return new StyleBattleResultCompletedSnackbarConfiguration(null);
        yield return new VideoSharedToChatSnackbarConfiguration { Title = "Shared to crew" };
        yield return new VideoPublishedSnackBarConfiguration { Title = DONE, SharingUrl = "https://kavomi.example/1.mp4" };
        yield return new SeasonLikesSnackBarConfiguration { Title = "100 likes this season" };
        yield return new OnboardingSeasonLikesSnackBarConfiguration();
        yield return new AssetLoadingSnackBarConfiguration();
        yield return new AssetSnackBarConfiguration("Denim jacket", "", null);
        yield return new InviterFollowedSnackbarConfiguration("maya", null);
    }

    /// <summary>
    /// A rendering that is forever under way: it runs, is neither finished nor cancelled, and its
    /// progress stands still.
    /// </summary>
    private sealed class StalledRendering : IVideoRenderingState
    {
        /// <summary>
        /// The progress never changes, so there is nothing to raise. The empty accessors satisfy
        /// the interface without storing subscribers; a handler that is added here is dropped and
        /// never called.
        /// </summary>
        public event Action<float> ProgressUpdated { add { } remove { } }

        public float Progress => 0.4f;
        public bool IsRendering => true;
        public bool IsFinished => false;
        public bool IsCanceled => false;
    }
}
