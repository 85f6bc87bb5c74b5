/*
 * Plans deeds on the user's drafts: opening their page, deleting, editing one, and editing one
 * that was filmed with a friend. ChooseDraft stores in _draft the id that a deed is about, and
 * Draft turns it into the row that Select taps and the delete check looks for. Ids and counts come
 * from the server, taps go to the page. The acts skip steps already done, so they can start from a
 * page or selection that is already open.
 */
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Pages.DraftsPage;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Deletes drafts, and edits the one that stays.</summary>
internal sealed class FaultsDraftsWalk : FaultSearch
{
    private const int DRAFTS_TO_DELETE = 4;

    private long _draft;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, editor, robin) = (new RandomUser(user), new PostRecordUser(user), new Friend(user));
        return
        [
            new Deed("open the drafts", OpenDrafts, () => user.Pages!.IsCurrentPage(PageId.DraftsPage) && user.Sees(Target.Of<DraftItem>()))
            {
                Prepare = ReturnToFeed,
            },
            new Deed("delete a draft", Delete, () => !user.Sees(Draft()) && !user.Sees(Target.Of<BasePopup>()))
            {
                // Deleting takes the first draft and editing the last, so the two meet on the same
                // one only when a single draft is left.
                Prepare = () => ChooseDraft(drafts => drafts[0]),
                Count = () => ReadDrafts(user).Length,
                Growth = -1,
                Times = DRAFTS_TO_DELETE,
            },
            new Deed("edit a draft", Edit, () => user.Pages!.IsCurrentPage(PageId.PostRecordEditor) && user.Sees("Next"))
            {
                Prepare = () => ChooseDraft(drafts => drafts[^1]),
            },
            new Deed("edit a draft with a friend", Edit, () => user.Pages!.IsCurrentPage(PageId.PostRecordEditor) && user.Sees("Next"))
            {
                Prepare = FilmFriend,
                Times = 0,
                IsKept = () => false, // a draft that can't be opened is lost
                Meanwhile = [robin.DeletesCharacters, robin.LocksCharacters, robin.DeletesAccount, robin.Blocks],
            },
        ];

        // Records a take with robin in it, leaves the editor by keeping the draft, and then
        // chooses drafts[0]. That relies on the server listing the newest draft first.
        void FilmFriend()
        {
            robin.ActBeside();
            ReturnToFeed();
            var recording = new EditorUser(user);
            recording.Open();
            recording.AddFriends(1, Friend.ROBIN);
            recording.ClosePanel();
            recording.RecordTake();
            user.Tap(Target.Named("Exit"));
            user.Tap(Target.Containing("draft"));
            // The list is read only once the editor has closed; before that the new draft could
            // still be missing from it.
            user.WaitUntil(() => !user.Pages!.IsCurrentPage(PageId.LevelEditor), "the end of the editor");
            ChooseDraft(drafts => drafts[0]);
        }

        void ReturnToFeed()
        {
            new EditorUser(user).GiveUp();
            random.ReturnToFeed();
        }

        // Goes from the feed to the profile and on to the drafts, each only if needed, so it does
        // nothing when the drafts are already shown.
        void OpenDrafts()
        {
            if (user.Pages!.IsCurrentPage(PageId.Feed)) user.Tap<NavBarProfileButton>();
            if (!user.Pages.IsCurrentPage(PageId.DraftsPage)) editor.OpenDrafts();
        }

        // Hands the ids to choose in the server's order. An empty list makes the index in choose
        // throw.
        void ChooseDraft(Func<long[], long> choose)
        {
            if (!user.Pages!.IsCurrentPage(PageId.DraftsPage))
            {
                ReturnToFeed();
                OpenDrafts();
            }

            _draft = choose(ReadDrafts(user));
        }

        void Delete()
        {
            Select();
            user.Tap(Target.Named("DeleteDraft"));
            user.Tap(((Target)"Delete").Inside(Target.Of<BasePopup>()));
        }

        // If the editor is already open, there is nothing to select and only the wait remains.
        void Edit()
        {
            if (user.Pages!.IsCurrentPage(PageId.DraftsPage))
            {
                Select();
                user.Tap<LevelEditButton>();
            }

            editor.WaitUntilReady();
        }

        void Select()
        {
            // A visible edit button is taken as the sign that the draft is already selected, which
            // spares a second tap on it.
            if (!user.Sees(Target.Of<LevelEditButton>())) user.Tap(Draft());
        }
    }

    /// <summary>
    /// Matches upper and lower case exactly, so "level" in small letters doesn't count.
    /// </summary>
    protected override bool Concerns(string kind) => kind.Contains("Level") || kind.Contains("Outfit");

    /// <summary>
    /// Asks for 50 drafts at most, so the count for deleting shows a change only up to that number.
    /// </summary>
    private static long[] ReadDrafts(User user) =>
        [.. user.Await(user.Get<IRavura>().GetLevelDrafts(50, 0)).Models!.Select(draft => draft.Id)];

    private Target Draft() => Target.Of<DraftItem>(item => item.Id == _draft);
}
