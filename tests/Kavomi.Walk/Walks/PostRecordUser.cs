/*
 * Wraps the taps and waits of the post-record editor, so that walks can open it, select a clip and
 * apply an asset in one call. Nearly every action ends in WaitUntilReady, which is what allows the
 * next one to begin. Nothing is stored here: the level and the event are asked for anew each time,
 * so conditions that are polled see the current clip.
 */
using Extensions;
using Models;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.PostRecordEditor;
using UIManaging.Pages.PostRecordEditor.AssetButtons;

namespace Kavomi.Walk;

/// <summary>What a user does again and again in the post-record editor.</summary>
internal sealed class PostRecordUser(User user)
{
    public ILevelManager Levels => user.Get<ILevelManager>();

    public Event Event => Levels.GetRequiredTargetEvent();

    /// <summary>
    /// Matches by the clip's sequence number in the level, not by its position in the list; a view
    /// without data never matches.
    /// </summary>
    public static Target Clip(int number) =>
        Target.Of<EventTimelinePostRecordingItemView>(clip => clip.ContextData?.Event.LevelSequence == number);

    public void OpenFromRecording()
    {
        user.Tap("Next");
        WaitUntilReady();
    }

    /// <summary>The selected clip stands frozen, and a finger gets to the buttons.</summary>
    public void WaitUntilReady()
    {
        user.WaitForPage(PageId.PostRecordEditor);
        user.WaitUntilGone(Target.Of<EditingPageLoading>());
        // Finding the button after the loading screen has gone shows that nothing covers the page
        // any more.
        user.Locate(Target.Named("Preview"));
        user.WaitUntil(() => Levels.GetActiveCamera() is { Enabled: false }
            && Event.HasActualThumbnail, "a frozen clip with its thumbnail");
    }

    /// <summary>From the own profile.</summary>
    public void OpenDrafts()
    {
        user.WaitForPage(PageId.UserProfile);
        user.Tap<ProfileVideoListItem>(item => item.ContextData?.ShowDrafts == true);
        user.WaitForPage(PageId.DraftsPage);
    }

    /// <summary>
    /// Asks the server for a single draft and takes its id, so at least one draft has to exist.
    /// </summary>
    public void OpenLatestDraft() => OpenDraft(() => user.Await(user.Get<IRavura>().GetLevelDrafts(1, 0)).Models![0].Id);

    /// <param name="choose">Once the list is there.</param>
    public void OpenDraft(Func<long> choose)
    {
        OpenDrafts();
        // Runs only now, with the drafts page open, so the caller can look at the list or the
        // server at that moment.
        var id = choose();
        user.Tap<DraftItem>(item => item.Id == id);
        user.Tap<LevelEditButton>();
        WaitUntilReady();
    }

    public void WriteCaption(string text)
    {
        user.Tap<CaptionAssetButton>();
        user.Type(text);
        user.Tap("Done");
        WaitUntilReady();
    }

    public void Select(int number)
    {
        user.Tap(Clip(number));
        // The event changes first and the timeline may still be scrolling. A tap during that
        // movement could miss its clip, hence the second wait.
        user.WaitUntil(() => Event.LevelSequence == number, $"clip {number}");
        user.WaitUntil(() => !Target.All<RecyclingScroller>().Any(list => list.IsTweening), "a timeline at rest");
        WaitUntilReady();
    }

    public void Choose(string button, Target cell, Func<Event, bool> isApplied)
    {
        // The panel stays open after the choice, so it takes the back key to return to the buttons
        // that WaitUntilReady looks for.
        ChooseInPanel(button, cell, isApplied);
        user.PressEscape();
        WaitUntilReady();
    }

    /// <summary>Leaves the panel open.</summary>
    public void ChooseInPanel(string button, Target cell, Func<Event, bool> isApplied)
    {
        user.Tap(Target.Named(button));
        user.Tap(cell);
        // The condition of the caller alone isn't enough: the event can already name the asset
        // while it is still loading.
        user.WaitUntil(() => isApplied(Event) && !Levels.IsLoadingAssets()
            && !Levels.IsChangingAsset, $"the choice of {button} in the clip");
        // Choose presses Escape right after this method, and the key needs an active handler to
        // have an effect.
        user.WaitUntil(() => user.Get<UserSystemInputEventHandler>().IsActive, "the back key");
        user.TakePictureNow(button.ToLowerInvariant());
    }
}
