/*
 * Opens another user's profile, follows, unfollows, blocks and unblocks its owner, and edits the
 * user's own bio and links. Each Prepare first brings about the opposite state, so that the action
 * has something to change. The server is read through a second device, while following and the
 * list of blocked users also live in managers of the user's own app; after a block is changed from
 * the other device, that list has to be loaded again. Bio and Link share the counter _edits.
 */
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.BlockedAccounts;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Walk;

/// <summary>Looks at a profile, follows and blocks its owner, and edits one's own.</summary>
internal sealed class FaultsProfileWalk : FaultSearch
{
    /// <summary>
    /// Must belong to the same account as OTHER_NAME, since the profile is opened with both.
    /// </summary>
    private const long OTHER = 4;
    private const string OTHER_NAME = "mila.moves";

    private int _edits;

    /// <summary>
    /// Bio and Link change with _edits, so a text saved by an earlier run is not taken for the new
    /// one.
    /// </summary>
    private string Bio => $"Bio number {_edits}";

    private string Link => $"https://www.youtube.com/@sunny{_edits}";

    protected override Deed[] PlanDeeds(User user)
    {
        var (server, other) = (OpenOtherDevice(user, "sunny"), new Friend(user, OTHER_NAME));
        return
        [
            new Deed("open a profile", OpenOther, () => user.Sees(OTHER_NAME) && user.Sees(Target.Of<VideoListItem>()))
            {
                Prepare = ReturnToFeed, Meanwhile = [other.Blocks, other.DeletesAccount],
            },
            new Deed("unfollow", Unfollow, () => user.Sees(FollowButton))
            {
                Prepare = () => ShowFollow(isFollowing: true), Count = () => IsFollowed() ? 1 : 0, Growth = -1,
            },
            new Deed("follow", () => user.Tap(FollowButton), () => !user.Sees(FollowButton))
            {
                Prepare = () => ShowFollow(isFollowing: false), Count = () => IsFollowed() ? 1 : 0,
                Meanwhile = [other.Blocks, other.DeletesAccount],
            },
            // One leaves the profile at once, whatever comes of it.
            new Deed("block", Block,
                () => user.Pages!.IsCurrentPage(PageId.Feed) && user.Get<IBlockedAccountsManager>().IsUserBlocked(OTHER))
            {
                Prepare = () =>
                {
                    // A profile that cannot be read is treated like a blocked one, and unblocking
                    // is tried in both cases.
                    if (user.Await(server.GetProfile(OTHER)).IsSuccess is false || IsBlocked()) user.Await(server.UnBlockUser(OTHER));
                    user.Await(Initialize());
                    ReturnToFeed();
                    OpenOther();
                    user.WaitFor(OTHER_NAME);
                },
                Count = () => IsBlocked() ? 1 : 0,
            },
            new Deed("unblock", () => user.Tap(((Target)"Unblock").Inside(Blocked)), () => user.Sees(((Target)"Block").Inside(Blocked)))
            {
                // The block is set from the other device and the list loaded again before the page
                // opens, so that the row to unblock is there.
                Prepare = () =>
                {
                    if (!IsBlocked()) user.Await(server.BlockUser(OTHER));
                    user.Await(Initialize());
                    ReturnToFeed();
                    user.Pages!.MoveNext(new BlockedAccountsPageArgs());
                    user.WaitFor(Blocked);
                },
                Count = () => IsBlocked() ? 1 : 0, Growth = -1,
            },
            new Deed("write a bio", () => Write("About you", PageId.EditBio, Bio),
                () => user.Pages!.IsCurrentPage(PageId.EditProfile) && user.Sees(Bio))
            {
                Prepare = EditProfile, Count = () => user.Await(server.GetMyProfile()).Profile.Bio == Bio ? 1 : 0,
            },
            new Deed("name a link", () => Write("Links", PageId.EditBioLinks, Link), () => user.Pages!.IsCurrentPage(PageId.EditProfile))
            {
                Prepare = EditProfile,
                Count = () => user.Await(server.GetMyProfile()).Profile.BioLinks?.ContainsValue(Link) == true ? 1 : 0,
            },
        ];

        void ReturnToFeed() => new RandomUser(user).ReturnToFeed();

        void OpenOther()
        {
            // Does nothing on a profile page, so it can be the action itself or a step of another
            // one.
            if (!user.Pages!.IsCurrentPage(PageId.UserProfile)) user.Pages.MoveNext(new UserProfileArgs(OTHER, OTHER_NAME));
        }

        // A missing profile counts as not followed.
        bool IsFollowed() => user.Await(server.GetProfile(OTHER)).Profile?.YouFollowUser == true;

        bool IsBlocked() => user.Await(server.GetBlockedProfiles()).Profiles.Any(profile => profile.MainGroupId == OTHER);

        async Task<bool> Initialize()
        {
            // The value returned has no meaning; it only gives the task a result for user.Await.
            await user.Get<IBlockedAccountsManager>().Initialize();
            return true;
        }

        void ShowFollow(bool isFollowing)
        {
            // Changes the state only if it differs. The profile is then left and opened again, and
            // the wait ends when the button agrees: hidden if followed, shown if not.
            if (IsFollowed() != isFollowing) user.Await(ChangeFollow(isFollowing));
            ReturnToFeed();
            OpenOther();
            user.WaitUntil(() => user.Sees(FollowButton) != isFollowing, "the true state");
        }

        Task<bool> ChangeFollow(bool isFollowing)
        {
            // Turns the two callbacks into one task: true for the first, false for the second.
            // SetResult throws on a task already completed, so just one of them may be called, and
            // once.
            var answered = new TaskCompletionSource<bool>();
            var followers = user.Get<FollowersManager>();
            if (isFollowing) followers.FollowUser(OTHER, () => answered.SetResult(true), () => answered.SetResult(false));
            else followers.UnfollowUser(OTHER, () => answered.SetResult(true), () => answered.SetResult(false));
            return answered.Task;
        }

        void Unfollow()
        {
            // Unfollowing takes two taps: the first on the follow button, which now reads
            // "Friends", the second on the option.
            user.Tap(((Target)"Friends").Inside(Target.Of<FollowUserButton>()));
            user.Tap("Unfollow");
        }

        void Block()
        {
            // Blocking leads away to the feed, so another try has to open the profile again.
            if (!user.Pages!.IsCurrentPage(PageId.UserProfile)) OpenOther();
            user.Tap<MoreOptionsMenu>();
            user.Tap("Block");
        }

        void EditProfile()
        {
            // Raised even if the page is open already, because the text must be new each time; the
            // count then goes from 0 to 1.
            _edits++;
            if (user.Pages!.IsCurrentPage(PageId.EditProfile)) return;

            ReturnToFeed();
            user.Pages.MoveNext(new EditProfilePageArgs());
            user.WaitForPage(PageId.EditProfile);
        }

        void Write(string row, PageId page, string text)
        {
            // With the text page still open from an earlier try, the row is out of reach, and
            // filling in starts at once.
            if (!user.Pages!.IsCurrentPage(page))
            {
                user.Tap(row);
                user.WaitForPage(page);
            }

            user.Fill(Target.Of<InputField>(), text);
            user.Tap("Save");
        }
    }

    /// <summary>
    /// The same row serves before and after: its button turns from "Unblock" to "Block".
    /// </summary>
    private static Target Blocked => Target.Of<BlockedAccountView>(row => row.ContextData?.MainGroupId == OTHER);

    /// <summary>
    /// Compares the whole label, so a button that reads "Friends" is not taken for one that offers
    /// to follow.
    /// </summary>
    private static Target FollowButton =>
        Target.Of<Label>(label => label.ShownText is "Follow" or "Follow back").Inside(Target.Of<FollowUserButton>());
}
