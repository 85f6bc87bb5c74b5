/*
 * Searches for hashtags and friends in a video's description, looks at whom it can be sent to, and
 * publishes videos for the user alone. OpenPage records a take and goes through the editor to the
 * publish page, where the preparations continue. Note then stores the highest video id and the
 * number of drafts, and the checks compare with these, so it has to come after the preparations
 * and before publishing. A video that did not get out is looked for among the drafts and published
 * from there.
 */
using System.Text.RegularExpressions;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SharingPage;

namespace Kavomi.Walk;

/// <summary>Describes a video, chooses who may see it, and publishes it.</summary>
internal sealed class FaultsPublishWalk : FaultSearch
{
    /// <summary>
    /// How many characters are erased before a search; the texts typed here are shorter.
    /// </summary>
    private const int LONGEST_TEXT = 12;

    private long _latest;
    private int _drafts;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(4);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, publish, editor) = (new RandomUser(user), new PublishUser(user), new PostRecordUser(user));
        var robin = new Friend(user);
        return
        [
            new Deed("look for a hashtag", () => SearchFor("Hashtag", "dance"), () => user.Sees(Target.Of<HashtagItemView>()))
            {
                Prepare = Describe,
            },
            new Deed("look for a friend", () => SearchFor("Mention", "rob"), () => user.Sees(Target.Of<SearchUserBaseItemView>()))
            {
                Prepare = Describe,
            },
            new Deed("see whom to send it to", () => user.Tap("Send to"), () => user.Sees(PublishUser.Destination("robin")))
            {
                Prepare = () =>
                {
                    OpenPage();
                    publish.FinishDescription();
                    user.Tap("Options");
                },
            },
            new Deed("publish a video", Publish, IsPublished)
            {
                Prepare = () =>
                {
                    OpenPage();
                    publish.Describe("Hello");
                    ChooseOnlyMe();
                    Note();
                },
                Count = () => ReadVideos().Length,
                IsFoundAgain = () => CountDrafts() >= _drafts,
            },
            new Deed("publish a friend's video", GoOnAndPublish, IsPublished)
            {
                Prepare = FilmFriend,
                Times = 0,
                Count = () => ReadVideos().Length,
                IsKept = () => CountDrafts() >= _drafts,
                HasLeaked = () => ReadVideos().Any(video => video.Id > _latest && video.Access != VideoAccess.Private),
                Meanwhile = [robin.DeletesCharacters, robin.LocksCharacters, robin.DeletesAccount, robin.Blocks],
            },
        ];

        // New means an id above the highest one noted; an item that has no video yet does not
        // match.
        bool IsPublished() => user.Sees(Target.Of<VideoListItem>(item => item.ContextData?.Video?.Id > _latest));

        void ReturnToFeed()
        {
            new EditorUser(user).GiveUp();
            random.ReturnToFeed();
        }

        Video[] ReadVideos() => user.Await(user.Get<IRavura>().GetMyVideoListAsync(null, 99, 0)).Models!;

        int CountDrafts() => user.Await(user.Get<IRavura>().GetLevelDrafts(99, 0)).Models!.Length;

        // Max throws on an empty list, so the user must have at least one video. If the highest id
        // is 40, a video with id 41 counts as new.
        void Note() => (_latest, _drafts) = (ReadVideos().Max(video => video.Id), CountDrafts());

        void FilmFriend()
        {
            robin.ActBeside();
            OpenPage(recording => recording.AddFriends(1, Friend.ROBIN));
            publish.Describe("Hello");
            ChooseOnlyMe();
            // Goes back from the publish page to the editor, so that publishing starts there, with
            // the description and the choice of viewers already made.
            user.PressEscape();
            editor.WaitUntilReady();
            Note();
        }

        void GoOnAndPublish()
        {
            // Anywhere but in the editor this is a later try, and Publish finds the way. From the
            // editor, who may watch is not chosen again: the choice made in FilmFriend has to
            // hold.
            if (!user.Pages!.IsCurrentPage(PageId.PostRecordEditor))
            {
                Publish();
                return;
            }

            user.Tap("Next");
            publish.FinishDescription();
            user.Tap(PublishUser.PublishButton);
        }

        void OpenPage(Action<EditorUser>? cast = null)
        {
            ReturnToFeed();
            var recording = new EditorUser(user);
            recording.Open();
            if (cast is not null)
            {
                // The cast is chosen, and its panel closed, before the take is recorded.
                cast(recording);
                recording.ClosePanel();
            }

            recording.RecordTake();
            editor.OpenFromRecording();
            user.Tap("Next");
            user.WaitForPage(PageId.PublishPage);
        }

        void Describe()
        {
            // The page is used again if its buttons are in sight, so what an earlier search typed
            // has to be erased.
            if (!user.Pages!.IsCurrentPage(PageId.PublishPage) || !user.Sees("Hashtag")) OpenPage();
            user.Erase(LONGEST_TEXT);
        }

        void SearchFor(string button, string text)
        {
            user.Tap(button);
            user.Type(text);
        }

        void ChooseOnlyMe()
        {
            // Makes the video private, which is what the check for leaks compares with.
            user.Tap("Options");
            user.Tap("Who can watch");
            user.Tap("Only me");
            publish.CloseSettings();
        }

        // After a failure the video is among the drafts.
        void Publish()
        {
            // On the publish page the description and the viewers are set already, and one tap is
            // enough. From a draft both steps are gone through again before that tap.
            if (!user.Pages!.IsCurrentPage(PageId.PublishPage))
            {
                ReturnToFeed();
                user.Tap<NavBarProfileButton>();
                editor.OpenLatestDraft();
                user.Tap("Next");
                user.WaitForPage(PageId.PublishPage);
                publish.FinishDescription();
                ChooseOnlyMe();
            }

            user.Tap(PublishUser.PublishButton);
        }
    }

    /// <summary>
    /// Case is ignored here, so "Upload" and "upload" both match.
    /// </summary>
    protected override bool Concerns(string kind) =>
        Regex.IsMatch(kind, "hashtag|group/top|moderate|friends|share|chat/my|upload", RegexOptions.IgnoreCase);
}
